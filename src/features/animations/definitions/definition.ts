// The type of named animations: their parameters, and the movements that they consist of.
import type { Track } from '../tracks'

export interface Rule {
  type: 'string' | 'number' | 'integer' | 'numberLike' | 'boolean' | 'object' | 'array' | 'element'
  min?: number
  max?: number
  enum?: readonly (string | number)[]
  pattern?: string
  properties?: Schema
  default?: unknown
  step?: number
}
export type Schema = Readonly<Record<string, Rule>>

export interface Measures {
  height?: number
  top?: number
}
export interface AnimationProperties {
  groups?: readonly string[]
  schema?: Schema
  /** Whether the component is hidden until the animation starts. */
  hideOnStart?: boolean
  /** The share of the component that must be visible before the animation starts. */
  viewportThreshold?: number
  modeChange?: boolean
  /** The default duration of a page transition, in seconds. */
  defaultDuration?: number
  /** The number of pixels that must be scrolled for the whole animation. */
  getMaxTravel?(measures: Measures, screenHeight: number, siteHeight: number): number
}

export type Movement = Omit<Track, 'element'> & { element?: Element }
export interface Stage {
  element: HTMLElement
  duration: number
  delay: number
  /** The parameters, with the schema's defaults for missing ones. */
  params: Record<string, any>
}
export interface Definition {
  properties: AnimationProperties
  /** The movements of one element. */
  movements(stage: Stage): readonly Movement[]
}

const time: Rule = { type: 'number', min: 0, default: 0 }
export const timed = (own: Schema = {}): Schema => ({ duration: time, delay: time, ...own })
export const choice = (allowed: string, preset: string): Rule => ({
  type: 'string',
  enum: allowed.split(', '),
  default: preset,
})
export const atLeast = (min: number, preset?: number): Rule => ({
  type: 'number',
  min,
  ...(preset !== undefined && { default: preset }),
})

/** Adds the defaults of parameters that are missing. Page documents may hold `null` in their place. */
export const withDefaults = (schema: Schema = {}, params?: Record<string, unknown> | null): Record<string, any> => ({
  ...Object.fromEntries(
    Object.entries(schema).flatMap(([key, rule]) => ('default' in rule ? [[key, rule.default]] : [])),
  ),
  ...Object.fromEntries(Object.entries(params ?? {}).filter(([, value]) => value !== undefined && value !== null)),
})
