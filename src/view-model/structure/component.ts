// What belongs to one component: its node, its items in the data maps, its layout, its style.
import { shortenStyleId } from '../../helpers/look/styleId'
import { mapValues, type Collection, type Read } from '../../model-runtime'
import type { ComponentLayout, DataItem, StructureNode } from '../../page/records'
import { data, itemOf } from '../data/data'
import { input } from '../input/inputModel'
import { compClasses } from './classes'
import { structure } from './structure'

/** Who has the component's node at hand gives it along: thousands of them needn't look it up for each prop. */
export type Of<T> = (id: string, $: Read, node?: StructureNode) => T

export const compData: Of<DataItem | null> = (id, $, node = $(structure, id)) => itemOf($, 'document_data', node?.dataQuery)
export const compDesign: Of<DataItem | null> = (id, $, node = $(structure, id)) => itemOf($, 'design_data', node?.designQuery)

const noProperties: Partial<DataItem> = {}
export const compProp: Of<Partial<DataItem>> = (id, $, node = $(structure, id)) =>
  itemOf($, 'component_properties', node?.propertyQuery) ?? noProperties

/** The browser reports hidden components, too. */
export const isIntersectingVisibleComp = ({ id, isIntersecting }: { id: string; isIntersecting: boolean }, $: Read): boolean =>
  isIntersecting && !compProp(id, $)['isHidden'] && !compProp(id, $)['isCollapsed']

/** What connects it to site code and controllers. Its first role is its name there. */
export const compConnections: Of<readonly DataItem[]> = (id, $) => itemOf(
  $, 'connections_data', $(structure, id)?.connectionQuery,
)?.['items'] ?? []
export const codeConnections: Of<readonly DataItem[]> = (id, $) =>
  compConnections(id, $).filter(({ type }) => type === 'QuvCodeConnectionItem')

/** What its class tells site code about it. A class that fails to tell has nothing to say. */
export const compPublicState: Of<unknown> = (id, $) => {
  const node = $(structure, id)
  try {
    const props = itemOf($, 'component_properties', node?.propertyQuery)
    return $(compClasses, node?.componentType)?.['publicState']?.(null, { props, data: compData(id, $) }) ?? null
  } catch {
    return null
  }
}

/** The layout item that the node names, where there is one, else the node's own layout. */
export const layoutOf = (node: StructureNode | undefined, $: Read): ComponentLayout | undefined =>
  (itemOf($, 'layout_data', node?.layoutQuery) as ComponentLayout | null) ?? node?.layout
export const compLayout: Of<ComponentLayout | undefined> = (id, $, node = $(structure, id)) => layoutOf(node, $)

/** Children that have a layout, in their order. */
export const childrenLayout: Collection<Record<string, ComponentLayout>> = mapValues(structure, (node, _, $) =>
  Object.fromEntries(
    (node.components ?? []).flatMap((child): [string, ComponentLayout][] => {
      const layout = compLayout(child, $)
      return layout ? [[child, layout]] : []
    }),
  ),
  {},
)

export const styleIdOf = (node: StructureNode | undefined): string | undefined => node?.styleId || (node?.skin && shortenStyleId(node.skin))

/** The skin that a style item names. One that varies by breakpoint names it in its first entry. */
function skinOfStyle(style: DataItem | undefined): string | undefined {
  if (style?.type !== 'RefArray') return style?.['skin']
  const [first] = style['values'] ?? []
  const target = first?.type === 'BreakpointRelation' ? first.ref : first?.type === 'VariantRelation' ? first.to : first
  return target?.skin
}

export const compSkin: Of<string | undefined> = (id, $, node = $(structure, id)) =>
  skinOfStyle($(data.theme_data, styleIdOf(node))) || node?.skin

export const compTheme: Of<DataItem | null> = (id, $, node = $(structure, id)) => itemOf($, 'theme_data', node?.styleId)

/** The page that holds it, as long as that page is on the page. */
export const compRootId: Of<string | null> = (id, $, node = $(structure, id)) => {
  const pageId = node?.metaData?.pageId
  return pageId && $(structure, pageId) ? pageId : null
}

const measureMap = input('LayoutAspect/measureMap')
const measuredFields = {
  relativeToContainerTop: 'top', relativeToContainerBottom: 'bottom', relativeToContainerLeft: 'left', width: 'width', height: 'height',
  absoluteY: 'absoluteTop', absoluteTop: 'absoluteTop', absoluteLeft: 'absoluteLeft', custom: 'custom',
  innerHeight: 'innerHeight', innerWidth: 'innerWidth',
}
/** Where the last layout run found it. Nothing before the first. */
export const compMeasures = mapValues(structure, (_, id, $) => {
  const map = $(measureMap) as Record<string, Record<string, unknown> | undefined> | undefined
  return map ? Object.fromEntries(Object.entries(measuredFields).map(([field, measured]) => [field, map[measured]?.[id]])) : null
})
