// Picture filters as SVG markup: changed and tinted colours, and blur.
import { type Color, parseColor } from '../look/colors'
import { own } from '../records'

/** Values go from -100 to 100. `hue` is in degrees, `blur` in pixels. */
interface Adjustments {
  brightness?: number
  contrast?: number
  saturation?: number
  hue?: number
  blur?: number
}
/** Two colours that replace all others. */
interface Duotone {
  duotone: { dark: string; light: string }
}
type Preset = readonly (Adjustments | Duotone)[]

const presets: Readonly<Record<string, Preset>> = {
  custom: [],
  blackAndWhite: [{ saturation: -100 }],
  highContrast: [{ saturation: -100, contrast: 35 }],
  faded: [{ contrast: -25, brightness: 12, saturation: -20 }],
  vivid: [{ contrast: 12, saturation: 35 }],
  warm: [{ hue: -10, saturation: 15 }],
  cool: [{ hue: 12, saturation: -10 }],
  dim: [{ brightness: -30 }],
  blurred: [{ blur: 8 }],
  duotone: [{ duotone: { dark: '#1c2b4a', light: '#f4ead9' } }],
}
export const isFilterExists = (name: string): boolean => own(presets, name) !== undefined
export const getProperties = (name: string): Preset => own(presets, name) ?? []

export type FilterParams = Readonly<Record<string, unknown>>

/** The filter's markup, for the `defs` of a drawing. The params win over the values of the preset. */
export function getFilter(id: string, name: string, params: FilterParams = {}): string {
  const values: FilterParams = Object.assign({}, ...getProperties(name).map(asParams), params)
  return filter(id, stepNames.flatMap(step => steps[step](values) ?? []).join('') || '<feOffset dx="0" dy="0"/>')
}

const asParams = (step: Preset[number]): FilterParams =>
  'duotone' in step ? { duotoneDark: step.duotone.dark, duotoneLight: step.duotone.light } : { ...step }
export const numberIn = (values: FilterParams, name: string): number => Number(values[name]) || 0
export const colorIn = (values: FilterParams, name: string): Color | undefined => {
  const text = values[name]
  return typeof text === 'string' ? parseColor(/^[\da-f]{6}$/i.test(text) ? `#${text}` : text) : undefined
}
const channels = (attributes: (channel: 'red' | 'green' | 'blue') => string): string =>
  `<feComponentTransfer>
<feFuncR ${attributes('red')}/><feFuncG ${attributes('green')}/><feFuncB ${attributes('blue')}/>
</feComponentTransfer>`
const GREY = '<feColorMatrix type="saturate" values="0"/>'

/**
 * The steps of a filter, in the order in which they are applied. Only numbers and valid colours get into the markup.
 */
const steps = {
  contrast: (values: FilterParams) => {
    const slope = 1 + numberIn(values, 'contrast') / 100
    return slope === 1 ? undefined : channels(() => `type="linear" slope="${slope}" intercept="${(1 - slope) / 2}"`)
  },
  brightness: (values: FilterParams) => {
    const slope = 1 + numberIn(values, 'brightness') / 100
    return slope === 1 ? undefined : channels(() => `type="linear" slope="${slope}"`)
  },
  duotone: (values: FilterParams) => {
    const [dark, light] = [colorIn(values, 'duotoneDark'), colorIn(values, 'duotoneLight')]
    return (
      dark && light && GREY + channels(name => `type="table" tableValues="${dark[name] / 255} ${light[name] / 255}"`)
    )
  },
  saturation: (values: FilterParams) => {
    const saturation = 1 + numberIn(values, 'saturation') / 100
    return saturation === 1 ? undefined : `<feColorMatrix type="saturate" values="${saturation}"/>`
  },
  hue: (values: FilterParams) => {
    const hue = numberIn(values, 'hue')
    return hue ? `<feColorMatrix type="hueRotate" values="${hue}"/>` : undefined
  },
  blur: (values: FilterParams) => {
    const blur = numberIn(values, 'blur')
    return blur > 0 ? `<feGaussianBlur stdDeviation="${blur}" edgeMode="duplicate"/>` : undefined
  },
}
const stepNames = Object.keys(steps) as (keyof typeof steps)[]

const attribute = (text: string): string => text.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`)
/** A filter element. `sRGB` makes it compute with the colours as they are written, which is not the default. */
export const filter = (id: string, content: string): string =>
  `<filter id="${attribute(id)}" color-interpolation-filters="sRGB">${content}</filter>`
