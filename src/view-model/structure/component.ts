// Reads the data items, the layout and the style of one component.
import { shortenStyleId } from '../../helpers/look/styleId'
import { type Collection, mapValues, type Read } from '../../model-runtime'
import type { ComponentLayout, DataItem, StructureNode } from '../../page/records'
import { data, itemOf } from '../data/data'
import { input } from '../input/inputModel'
import { structure } from './structure'

/**
 * Callers that have the component's node pass it: looking it up for each prop of thousands of components would take
 * time.
 */
export type Of<T> = (id: string, $: Read, node?: StructureNode) => T

export const compData: Of<DataItem | null> = (id, $, node = $(structure, id)) =>
  itemOf($, 'document_data', node?.dataQuery)
export const compDesign: Of<DataItem | null> = (id, $, node = $(structure, id)) =>
  itemOf($, 'design_data', node?.designQuery)

const noProperties: Partial<DataItem> = {}
export const compProp: Of<Partial<DataItem>> = (id, $, node = $(structure, id)) =>
  itemOf($, 'component_properties', node?.propertyQuery) ?? noProperties
/** Whether the component is neither hidden nor collapsed. A hidden one keeps its room on the page. */
export const isShown: Of<boolean> = (id, $, node) => {
  const { isHidden, isCollapsed } = compProp(id, $, node)
  return !isHidden && !isCollapsed
}

/** The connections of a component to site code and controllers. Site code knows it by the first role in them. */
export const compConnections: Of<readonly DataItem[]> = (id, $) =>
  itemOf($, 'connections_data', $(structure, id)?.connectionQuery)?.['items'] ?? []
export const codeConnections: Of<readonly DataItem[]> = (id, $) =>
  compConnections(id, $).filter(({ type }) => type === 'QuvCodeConnectionItem')

/** The layout item that the node names, or else the layout in the node itself. */
export const layoutOf = (node: StructureNode | undefined, $: Read): ComponentLayout | undefined =>
  (itemOf($, 'layout_data', node?.layoutQuery) as ComponentLayout | null) ?? node?.layout
export const compLayout: Of<ComponentLayout | undefined> = (id, $, node = $(structure, id)) => layoutOf(node, $)

/** The layouts of a component's children, in their order. */
export const childrenLayout: Collection<Record<string, ComponentLayout>> = mapValues(
  structure,
  (node, _, $) =>
    Object.fromEntries(
      (node.components ?? []).flatMap((child): [string, ComponentLayout][] => {
        const layout = compLayout(child, $)
        return layout ? [[child, layout]] : []
      }),
    ),
  {},
)

export const styleIdOf = (node: StructureNode | undefined): string | undefined =>
  node?.styleId || (node?.skin && shortenStyleId(node.skin))

/** The skin that a style item names. A style that varies by breakpoint or variant names it in its first entry. */
function skinOfStyle(style: DataItem | undefined): string | undefined {
  if (style?.type !== 'RefArray') return style?.['skin']
  const [first] = style['values'] ?? []
  const target = first?.type === 'BreakpointRelation' ? first.ref : first?.type === 'VariantRelation' ? first.to : first
  return target?.skin
}

export const compSkin: Of<string | undefined> = (id, $, node = $(structure, id)) =>
  skinOfStyle($(data.theme_data, styleIdOf(node))) || node?.skin

export const compTheme: Of<DataItem | null> = (id, $, node = $(structure, id)) => itemOf($, 'theme_data', node?.styleId)

/** The id of the component's page, or null if that page isn't in the structure. */
export const compRootId: Of<string | null> = (id, $, node = $(structure, id)) => {
  const pageId = node?.metaData?.pageId
  return pageId && $(structure, pageId) ? pageId : null
}

const measureMap = input('LayoutAspect/measureMap')
const measuredFields = {
  relativeToContainerTop: 'top',
  relativeToContainerBottom: 'bottom',
  relativeToContainerLeft: 'left',
  width: 'width',
  height: 'height',
  absoluteY: 'absoluteTop',
  absoluteTop: 'absoluteTop',
  absoluteLeft: 'absoluteLeft',
  custom: 'custom',
  innerHeight: 'innerHeight',
  innerWidth: 'innerWidth',
}
/** The place and size of each component in the last layout run, or null before the first. */
export const compMeasures = mapValues(structure, (_, id, $) => {
  const map = $(measureMap) as Record<string, Record<string, unknown> | undefined> | undefined
  return map
    ? Object.fromEntries(Object.entries(measuredFields).map(([field, measured]) => [field, map[measured]?.[id]]))
    : null
})
