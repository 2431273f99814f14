// Fields for the parameters of an animation.
import { createElement, type VNode } from 'preact'
import type { Rule, Schema } from '../../src/features/animations/definitions/definition'

const h = createElement as (type: any, props?: object | null, ...children: unknown[]) => VNode
export type Params = Record<string, unknown>

/** Parameters that have no field, because the viewer measures them. */
const measured = new Set(['viewPortHeight', 'viewportHeight', 'componentHeight', 'width', 'height'])

/**
 * An enum wins over the type, so a string with fixed choices becomes a list. A rule with neither
 * an enum nor one of the three types gets no field.
 */
function control(rule: Rule, value: unknown, change: (value: unknown) => void): VNode | undefined {
  // Takes a reader for the kind of input and returns the listener that passes on what it reads.
  const onInput = (read: (target: HTMLInputElement) => unknown) => (event: Event) =>
    change(read(event.target as HTMLInputElement))
  if (rule.enum) {
    const options = rule.enum.map(choice => h('option', { selected: choice === value }, choice))
    return h('select', { onInput: onInput(target => target.value) }, options)
  }
  // Without a step of its own, a field accepts any decimals. An emptied number field reads as NaN,
  // which becomes 0.
  const { min, max, step = 'any' } = rule
  if (rule.type === 'number')
    return h('input', { type: 'number', min, max, step, value, onInput: onInput(target => target.valueAsNumber || 0) })
  if (rule.type === 'boolean')
    return h('input', { type: 'checkbox', checked: value, onInput: onInput(target => target.checked) })
  return rule.type === 'string' ? h('input', { value, onInput: onInput(target => target.value) }) : undefined
}

interface FieldsProps {
  schema: Schema
  params: Params
  onChange(params: Params): void
}
export const Fields = ({ schema, params, onChange }: FieldsProps): VNode =>
  h(
    'fieldset',
    {},
    Object.entries(schema).map(([key, rule]) => {
      // A change hands over a copy with one value replaced, so the parameters without a field are
      // kept.
      const input = measured.has(key)
        ? undefined
        : control(rule, params[key], value => onChange({ ...params, [key]: value }))
      return input && h('label', { key }, key, input)
    }),
  )
