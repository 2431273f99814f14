// The CSS for variants on sites that aren't responsive: rules that move, rotate or hide components, and other styles
// while the pointer is over them or over another component.
import { originalIdOf } from '../../helpers/copyIds'
import { cssName, cssNumber, cssText } from '../../helpers/look/css'
import { own } from '../../helpers/records'
import { mapValues, pickItems, type Read, record, value } from '../../model-runtime'
import { Z_LAYER_VALUE_MAP } from '../../model-runtime/constants'
import type { DataItem } from '../../page/records'
import { itemOf, mergedData } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { input, isMobileView } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { isResponsive } from '../../view-model/site/site'
import { compLayout } from '../../view-model/structure/component'
import { neighbour } from '../../view-model/structure/neighbours'
import { templateChildrenToInflatedRefIds } from '../../view-model/structure/pageStructure'
import { templateIdOf, templatesToDisplayedOnly } from '../../view-model/structure/repeaters'
import { structure } from '../../view-model/structure/structure'

interface Pair<T> {
  x?: T
  y?: T
}
interface Length {
  value: number
  type: string
}
type Given<T> = { readonly [K in keyof T]?: T[K] | null }
export type Transformation = Given<{
  zLayer: string
  hidden: boolean
  origin: Pair<Length>
  filter: { blur?: number; opacity?: number; grayscale?: number }
  scale: Pair<number>
  rotate: number
  translate: Pair<Length>
  skew: Pair<number>
}>
type Transition = Given<{ property: string; timingFunction: string; duration: number; delay: number }>

const length = (given: Length | undefined): string =>
  given ? `${cssNumber(given.value)}${given.type === 'percentage' ? '%' : cssText(given.type)}` : '0'

/** Writes a CSS function for each axis that has a value. */
const axes = <T>(name: string, given: Pair<T> | null | undefined, write: (value: T) => string): string[] =>
  (['x', 'y'] as const).flatMap(axis => (given?.[axis] ? [`${name}${axis.toUpperCase()}(${write(given[axis]!)})`] : []))
const degrees = (angle: number): string => `${cssNumber(angle)}deg`

function transformOf({ translate, scale, rotate, skew }: Transformation, ownAngle: number): string {
  // Without a transformation, the component's layout sets its own angle.
  if ([translate, scale, rotate, skew].every(part => part === undefined || part === null)) return ''
  const angle = cssNumber(rotate) + ownAngle
  const isTurned = Boolean(rotate || ownAngle)
  return [
    ...axes('translate', translate, length),
    ...axes('scale', scale, factor => `${cssNumber(factor, 1)}`),
    ...(isTurned ? [`rotate(${degrees(angle)})`] : []),
    ...axes('skew', skew, degrees),
  ].join(' ')
}

export function transformationCss(given: Transformation, ownAngle = 0): string {
  const { zLayer, hidden, origin, filter } = given
  const layer = own<number>(Z_LAYER_VALUE_MAP, zLayer)
  const transform = transformOf(given, ownAngle)
  const declarations = [
    layer !== undefined && `z-index: ${layer}`,
    typeof hidden === 'boolean' && `opacity: ${hidden ? 0 : 1}; visibility: ${hidden ? 'hidden' : 'visible'}`,
    origin && `transform-origin: ${length(origin.x)} ${length(origin.y)}`,
    filter &&
      `filter: opacity(${cssNumber(filter.opacity, 100)}%) ` +
        `grayscale(${cssNumber(filter.grayscale)}%) blur(${cssNumber(filter.blur)}px)`,
    transform && `transform: ${transform}`,
  ].filter(Boolean)
  return declarations.length ? `{ ${declarations.join('; ')} }` : ''
}

export const transitionCss = ({ property, timingFunction, duration, delay }: Transition): string =>
  `{ transition: ${cssText(property ?? 'all')} ${cssNumber(duration)}s ${cssText(timingFunction ?? 'ease')} ${cssNumber(delay)}s }`

/** The condition of a rule: the pointer is over a component, or the component has a class, which the editor sets. */
interface Variant {
  id: string
  type: 'Hover' | 'Class'
  componentId: string
}
const conditions: Record<Variant['type'], (id: string) => string> = {
  Hover: () => ':hover',
  Class: id => `.${cssName(id)}`,
}

/** The conditions of a rule. Undefined if one of them is unknown, because the rule would always apply without it. */
function variantsOf(references: readonly string[], $: Read): Variant[] | undefined {
  const variants = references.map(
    reference => $(mergedData.variants_data, removeHash(reference)) as unknown as Variant | undefined,
  )
  return variants.length && variants.every(variant => variant?.componentId && own(conditions, variant.type))
    ? (variants as Variant[])
    : undefined
}

type Name = (id: string, $: Read) => string
/** Writes a selector such as "#parent:hover #component". */
function selectorOf(variants: readonly Variant[], compId: string, name: Name, $: Read): string {
  let [selector, last] = ['', '']
  for (const { id, type, componentId } of variants) {
    const owner = name(neighbour(componentId, compId, $), $)
    if (owner !== last) selector += `${selector && ' '}${owner}`
    selector += conditions[type](id)
    last = owner
  }
  const own = name(compId, $)
  return last === own ? selector : `${selector} ${own}`
}

/** The selectors of a rule. In the editor, a class can also show the hover state. */
function selectorsOf(variants: readonly Variant[], compId: string, name: Name, $: Read): string[] {
  const shown = $(input('isDS')) ? variants.filter(({ type }) => type === 'Hover') : []
  return [variants, ...shown.map(variant => [{ ...variant, type: 'Class' as const }])].map(each =>
    selectorOf(each, compId, name, $),
  )
}

// Transformations and transitions: rules of one component

type Entry = Transformation & Transition & { type?: string; variants?: readonly string[] }
const entriesOf = (item: DataItem | null): Entry[] =>
  ((item?.['values'] ?? []) as DataItem[]).flatMap((value): Entry[] => {
    if (value?.type !== 'VariantRelation') return value ? [value as Entry] : []
    return value['to'] ? [{ ...value['to'], variants: value['variants'] ?? [] }] : []
  })

const byId: Name = id => `#${cssName(id)}`

function ruleOf(
  { variants: references, ...entry }: Entry,
  id: string,
  block: string,
  below: string,
  $: Read,
): string[] {
  // Phones have no hover states and no transitions.
  if ($(isMobileView) && (references || entry.type !== 'TransformData')) return []
  const variants = references && variantsOf(references, $)
  if (!block || (references && !variants)) return []
  const selectors = variants ? selectorsOf(variants, id, byId, $) : [byId(id, $)]
  return [`${selectors.flatMap(selector => [selector, ...(below ? [selector + below] : [])]).join(', ')} ${block}`]
}

/** Whether the page is open for editing. Transitions are off then. */
const isOnCanvas = value($ => Boolean($(input('isDS'))) && $(effectiveRenderFlags).componentViewMode !== 'preview')

/**
 * The components with transformations or transitions. Templates of repeaters are left out, because only their copies
 * are drawn.
 */
const moved = record($ => {
  const nodes = $(isResponsive) ? {} : pickItems($(structure), node => node.transformationQuery || node.transitionQuery)
  return pickItems(nodes, (_, id) => !$(templatesToDisplayedOnly, id)?.length)
})
/** The CSS rules of each component's transformations and transitions. */
export const effectsCss = mapValues(moved, (node, id, $) => {
  const transformations = itemOf($, 'transformations_data', node.transformationQuery)
  const transitions = $(isOnCanvas) ? null : itemOf($, 'transitions_data', node.transitionQuery)
  const angle = cssNumber(compLayout(id, $)?.rotationInDegrees)
  const below = node.type === 'Component' ? ' *' : ' > *'
  const sheets = [
    [
      transformations?.id,
      entriesOf(transformations).flatMap(entry => ruleOf(entry, id, transformationCss(entry, angle), '', $)),
    ],
    [transitions?.id, entriesOf(transitions).flatMap(entry => ruleOf(entry, id, transitionCss(entry), below, $))],
  ] as const
  return Object.fromEntries(
    sheets.flatMap(([key, rules]) => (key && rules.length ? [[key, rules.join('\n')]] : [])),
  ) as Record<string, string>
})

// Styles: a style may have rules of its own for each variant

/** A selector for the component and all its copies: "block_r_original", "original__item" or "block_r_original__item". */
const byTemplate: Name = (id, $) => {
  const original = originalIdOf(id)
  const isRepeated = $(templatesToDisplayedOnly, templateIdOf(id))?.length
  const isInBlocks = $(templateChildrenToInflatedRefIds, original)?.length
  if (isRepeated) return `[id${isInBlocks ? '*' : '^'}="${cssName(original)}__"]`
  return `[id${isInBlocks ? '$' : ''}="${cssName(original)}"]`
}

/** Matches complete keyframes, the start of any other block, or a single rule. */
const pieces = /(@[^{}]*keyframes[^{}]*\{(?:[^{}]*\{[^{}]*\})*[^{}]*\}|@[^{}]*\{)|([^{}@\s][^{}@]*)(\{[^{}]*\})/g

/** The rules of a variant's style, limited to its component and its conditions. */
export function variantStyleCss(write: () => string, references: readonly string[], compId: string, $: Read): string {
  const variants = $(isMobileView) ? undefined : variantsOf(references, $)
  if (!variants) return ''
  const conditions = selectorsOf(variants, compId, byTemplate, $)
  const narrowed = (selector: string): string[] =>
    conditions.flatMap(condition => [
      ...(/^[.:#[]/.test(selector) ? [condition + selector] : []),
      `${condition} ${selector}`,
    ])
  return write().replace(pieces, (whole, block: string | undefined, selectors: string, declarations: string) =>
    block
      ? whole
      : `${selectors
          .split(',')
          .flatMap(selector => narrowed(selector.trim()))
          .join(', ')} ${declarations}`,
  )
}

export default part({ effectsCss, variantStyleCss })
