// The render tree: the class, the props and the children of every component. The binding draws it.
import type { VNode } from 'preact'
import {
  type Collection,
  componentElement,
  Latecomer,
  lookUp,
  type Read,
  type RenderRecord,
  value,
} from '../model-runtime'
import type { StructureNode } from '../page/records'
import { effect, input, items } from './input/inputModel'
import { drawnInFull, propValue } from './props'
import { classPropKeysByName, compClasses } from './structure/classes'
import { renderableIds, rootCompIds, rootStyleIds, structure } from './structure/structure'
import { fontRulersContainer, uploadedFontsStyleNode } from './styles/fonts'
import { stylesContainerElement } from './styles/styles'

const undrawn = items('NavigationBaseAspect/undrawn')
/**
 * Whether a part of a new page waits until the window is drawn. An empty element keeps its room. Only the page's own
 * children can wait, so nobody else needs to ask.
 */
const isToCome = (id: string, node: StructureNode | undefined, $: Read): boolean =>
  node?.parent !== undefined && node.parent === node.metaData?.pageId && $(undrawn, id) === true

interface Drawn {
  type: RenderRecord['type']
  /** `children` is null if there can't be any. */
  props: Record<string, unknown>
}
const drawnWith = (id: string, node: StructureNode, $: Read): Drawn | undefined =>
  isToCome(id, node, $)
    ? { type: Latecomer, props: { id, style: propValue($, 'Component.style', id), children: null } }
    : drawnInFull(id, node, $)

/**
 * How many levels of a new record are compared with the old one: the record, its props, and their fields. Unchanged
 * ones keep their identity. One step computes it all: separate steps for props, styles and children took longer for a
 * thousand components.
 */
const RECORD_PROPS_AND_FIELDS = 3
export const render: Collection<RenderRecord | undefined> = lookUp(
  renderableIds,
  (id, $) => {
    const node = $(structure, id)
    const record = node && drawnWith(id, node, $)
    if (!record || record.props['children'] === null) return record
    // Some components have another id in the page than in the model.
    record.props['id'] ??= id
    record.props['children'] = node.components?.flatMap(child => elementOf(child, $)) ?? null
    return record
  },
  RECORD_PROPS_AND_FIELDS,
)

/** The element of a child, as a list. It is empty if the component has no class yet. */
function elementOf(id: string, $: Read): VNode[] {
  const node = $(structure, id)
  const type = node?.componentType
  const component = isToCome(id, node, $) ? Latecomer : $(compClasses, type)
  if (!component) return []
  const key = $(classPropKeysByName, type)?.['key']
  return [$(componentElement)(id, component, key && (propValue($, key, id) as string))]
}

/** The elements at the top of the page, in their order: fonts, the theme, style roots, style sheets, and the site. */
export const content = value(
  $ =>
    [
      $(uploadedFontsStyleNode),
      ...elementOf('theme_renderer', $),
      ...$(rootStyleIds).flatMap(id => elementOf(id, $)),
      $(stylesContainerElement),
      ...$(rootCompIds).flatMap(id => elementOf(id, $)),
      $(fontRulersContainer),
    ].filter(element => element !== undefined),
  $ => $(rootCompIds).flatMap(id => elementOf(id, $)),
)

const layoutCounter = input('LayoutAspect/layoutCounter')
/** After each layout run components are told, so that they can react to their new size. */
const componentDidLayout = effect('triggerComponentDidLayout', $ => ($(layoutCounter) ?? 0) > 0 && [$(layoutCounter)])

export const effects = [componentDidLayout]
