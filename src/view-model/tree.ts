// The render tree: for every component its class, its props, and the elements of its children.
import type { VNode } from 'preact'
import { componentElement, lookUp, value, type Collection, type Read, type RenderRecord } from '../model-runtime'
import { effect, input } from './input/inputModel'
import { drawnWith, propValue } from './props'
import { classPropKeysByName, compClasses } from './structure/classes'
import { renderableIds, rootCompIds, rootStyleIds, structure } from './structure/structure'
import { fontRulersContainer, uploadedFontsStyleNode } from './styles/fonts'
import { stylesContainerElement } from './styles/styles'

/** Equal props, styles and children keep their identity: a thousand components share one step each instead of three. */
const RECORD_PROPS_AND_FIELDS = 3
export const render: Collection<RenderRecord | undefined> = lookUp(
  renderableIds,
  (id, $) => {
    const node = $(structure, id)
    const record = node && drawnWith(id, node, $)
    if (!record) return undefined
    // Some are known on the page by another id than in the model.
    record.props['id'] ??= id
    record.props['children'] = node.components?.flatMap(child => elementOf(child, $)) ?? null
    return record
  },
  RECORD_PROPS_AND_FIELDS,
)

/** None for a component that isn't there. */
function elementOf(id: string, $: Read): VNode[] {
  const type = $(structure, id)?.componentType
  const component = $(compClasses, type)
  if (!component) return []
  const key = $(classPropKeysByName, type)?.['key']
  return [$(componentElement)(id, component, key && (propValue($, key, id) as string))]
}

/** Everything at the top, in its order: fonts, the theme, style roots, style sheets, and the site. */
export const content = value($ => [
  $(uploadedFontsStyleNode),
  ...elementOf('theme_renderer', $),
  ...$(rootStyleIds).flatMap(id => elementOf(id, $)),
  $(stylesContainerElement),
  ...$(rootCompIds).flatMap(id => elementOf(id, $)),
  $(fontRulersContainer),
].filter(element => element !== undefined), $ => $(rootCompIds).flatMap(id => elementOf(id, $)))

const layoutCounter = input('LayoutAspect/layoutCounter')
/** After each layout run every component may look at its new size. */
export const componentDidLayout = effect('triggerComponentDidLayout', $ => ($(layoutCounter) ?? 0) > 0 && [$(layoutCounter)])
