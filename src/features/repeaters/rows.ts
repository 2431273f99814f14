// The places of repeater items on pages that are laid out by anchors: in rows, each as wide as the repeater.
import { pickItems, type Read, record } from '../../model-runtime'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { ComponentLayout, DataItem, StructureNode } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { screenWidth } from '../../view-model/site/screen'
import { siteWidth } from '../../view-model/site/site'
import type { AddedComponents } from '../../view-model/structure/addedComponents'
import { originalStructure } from '../../view-model/structure/structure'

interface Properties {
  direction?: string
  alignment?: string
  gap?: { horizontal?: number; vertical?: number }
}
interface Rows {
  repeaterWidth: number
  numOfItems: number
  templateLayout: ComponentLayout
  itemsLayoutProps: Properties | null
}

interface Distances {
  alignment: string
  horizontal: number
  vertical: number
}
/** The gaps between items. Justified rows have none: their free width is shared out instead. */
export function distancesOf(properties: DataItem | Properties | null): Distances {
  const { alignment: stored = '', gap = {} } = (properties ?? {}) as Properties
  const alignment = stored.toUpperCase()
  return { alignment, horizontal: alignment === 'JUSTIFY' ? 0 : (gap.horizontal ?? 0), vertical: gap.vertical ?? 0 }
}
export const itemsPerRow = (room: number, width: number, distance: number): number =>
  room < width ? 1 : Math.floor((room - width) / Math.max(width + distance, 1)) + 1

export function getRepeaterItemLayout(
  { itemsLayoutProps, templateLayout, repeaterWidth, numOfItems }: Rows,
  position: number,
): ComponentLayout {
  const { width = 0, height = 0 } = templateLayout
  const { alignment, horizontal: distance, vertical } = distancesOf(itemsLayoutProps)
  const perRow = itemsPerRow(repeaterWidth, width, distance)
  const inFullRow = Math.min(perRow, numOfItems)
  const free = repeaterWidth - distance * (inFullRow - 1) - width * inFullRow
  const column = position % perRow
  const shared = (free / Math.max(inFullRow - 1, 1)) * column
  const offsets: Record<string, number> = { RIGHT: free, CENTER: free / 2, JUSTIFY: shared }
  const left = column * (width + distance) + (offsets[alignment] ?? 0)
  return {
    ...templateLayout,
    x: itemsLayoutProps?.direction === 'rtl' ? repeaterWidth - width - left : left,
    y: (vertical + height) * Math.floor(position / perRow),
  }
}

/** A repeater that is docked to both sides is as wide as the window allows, but never narrower than the site. */
export function widthOfRepeater({ docked, width = 0 }: ComponentLayout, $: Read): number {
  if (!docked?.left || !docked.right) return width
  const { px: left = 0, vw = 0 } = docked.left
  const screen = $(screenWidth)
  return Math.max(screen - left - (docked.right.px ?? 0) - (screen / 100) * vw * 2, $(siteWidth))
}

const itemsOf = (node: StructureNode, $: Read): AddedComponents => {
  const { components = [] } = node
  const templateLayout = $(originalStructure, components[0])?.layout
  if (!templateLayout) return {}
  const rows = {
    templateLayout,
    numOfItems: components.length,
    repeaterWidth: widthOfRepeater(node.layout ?? {}, $),
    itemsLayoutProps: itemOf($, 'component_properties', node.propertyQuery) as Properties | null,
  }
  return Object.fromEntries(
    components.flatMap((item, position) => {
      const structure = $(originalStructure, item)
      return structure ? [[item, { structure: { ...structure, layout: getRepeaterItemLayout(rows, position) } }]] : []
    }),
  )
}
const shownRepeaters = record($ => pickItems($(originalStructure), node => node.componentType === REPEATER_COMP_TYPE))

/** The repeater items with their places. Pages with grids need none. */
export const addedComponents = record(
  ($): AddedComponents =>
    $(layoutMechanism) === 'mesh'
      ? {}
      : Object.assign({}, ...Object.values($(shownRepeaters)).map(node => itemsOf(node, $))),
)
