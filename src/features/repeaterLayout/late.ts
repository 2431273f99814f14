// Where the items of a repeater stand on pages that are laid out by anchors: in rows, each as wide as the repeater.
import { pickItems, record } from '../../model-runtime'
import { REPEATER_COMP_TYPE } from '../../model-runtime/constants'
import type { ComponentLayout } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { screenWidth } from '../../view-model/site/screen'
import { siteWidth } from '../../view-model/site/site'
import type { AddedComponents } from '../../view-model/structure/addedComponents'
import { originalStructure } from '../../view-model/structure/structure'

interface Rows {
  repeaterWidth: number
  numOfItems: number
  templateLayout: ComponentLayout
  /** The repeater's properties. */
  itemsLayoutProps: { direction?: string; alignment?: string; gap?: { horizontal?: number; vertical?: number } } | null
}

export function getRepeaterItemLayout(
  { itemsLayoutProps, templateLayout, repeaterWidth, numOfItems }: Rows, position: number,
): ComponentLayout {
  const { direction, alignment: stored = '', gap = {} } = itemsLayoutProps ?? {}
  const { width = 0, height = 0 } = templateLayout
  const alignment = stored.toUpperCase()
  const distance = alignment === 'JUSTIFY' ? 0 : (gap.horizontal ?? 0)
  const perRow = repeaterWidth < width ? 1 : Math.floor((repeaterWidth - width) / Math.max(width + distance, 1)) + 1
  const inFullRow = Math.min(perRow, numOfItems)
  const free = repeaterWidth - distance * (inFullRow - 1) - width * inFullRow
  const column = position % perRow
  const offsets: Record<string, number> = { RIGHT: free, CENTER: free / 2, JUSTIFY: (free / Math.max(inFullRow - 1, 1)) * column }
  const left = column * (width + distance) + (offsets[alignment] ?? 0)
  return {
    ...templateLayout,
    x: direction === 'rtl' ? repeaterWidth - width - left : left,
    y: ((gap.vertical ?? 0) + height) * Math.floor(position / perRow),
  }
}

/** Docked to both sides it is as wide as the window allows, but never narrower than the site. */
function widthOf({ docked, width = 0 }: ComponentLayout, screen: number, site: number): number {
  if (!docked?.left || !docked.right) return width
  const { px: left = 0, vw = 0 } = docked.left
  return Math.max(screen - left - (docked.right.px ?? 0) - (screen / 100) * vw * 2, site)
}

export const addedComponents = record($ => {
  const entries: AddedComponents = {}
  const nodes = $(originalStructure)
  for (
    const { layout = {}, components = [], propertyQuery } of Object.values(
      pickItems(nodes, node => node.componentType === REPEATER_COMP_TYPE),
    )
  ) {
    const templateLayout = nodes[components[0] ?? '']?.layout
    if (!templateLayout) continue
    const rows = {
      templateLayout, numOfItems: components.length,
      repeaterWidth: widthOf(layout, $(screenWidth), $(siteWidth)),
      itemsLayoutProps: itemOf($, 'component_properties', propertyQuery) as Rows['itemsLayoutProps'],
    }
    components.forEach((id, position) => {
      if (nodes[id]) entries[id] = { structure: { ...nodes[id], layout: getRepeaterItemLayout(rows, position) } }
    })
  }
  return entries
})
