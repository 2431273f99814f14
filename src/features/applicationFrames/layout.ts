// Frames are as high as their content, and what is below them makes room. Widgets glued to the window keep to its edges.

import { layers } from '../../helpers/look/layers'
import { type ComponentInLayout, type Layouter, setStyle } from '../../layout/layouter'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { sectionTypes } from './sections'

const pixels = (text: string): number => Number.parseInt(text, 10) || 0

/**
 * The height that the application wants stands in the element's smallest height. Its real one may be larger, because
 * something beside the frame has stretched it.
 */
const frameLayout: Layouter = {
  types: [`${FRAMES}.TPAWidget`, ...sectionTypes],
  width: 'larger',
  height: 'larger',
  parts: ['iframe'],
  keeps: ({ node }) => (node.dataset['fullScreen'] ? 'top' : undefined),
  measure({ id, node, layout, measures, site }) {
    const own = site.mechanism === 'mesh' ? 0 : pixels(node.style.minHeight)
    if (!own) return
    const height = node.dataset['ignoreAnchors'] === 'true' ? (layout.height ?? own) : own
    measures.height[id] = measures.minHeight[id] = height
  },
}

/** The page of an application can fill the window, below the banner of free sites. */
const fullPageLayout: Layouter<number | undefined> = {
  types: sectionTypes,
  measure({ node, site, measures }) {
    if (!node.dataset['fullPage'] || (site.mechanism === 'mesh' && !site.isMobileView)) return undefined
    return site.isMobileView ? measures.siteOffsetTop : site.bannerHeight
  },
  patch({ node, site }, top) {
    if (top === undefined) return
    // In the editor, the view for phones is a narrow part of the window.
    const isNarrow = site.isMobileView && node.dataset['fullPage'] === 'preview'
    const across = isNarrow ? {} : { left: 0, right: 0, width: 'auto', minWidth: 0 }
    const down = { top, bottom: 0, height: 'auto', minHeight: 0 }
    setStyle(node, { position: 'fixed', margin: 0, zIndex: layers.fullPages, ...across, ...down })
  },
}

/** What lies between the middle of an edge and its ends, in pixels. */
const UNITS = { horizontal: 300, vertical: 120 }
/** A margin from -2 to 2 moves a widget from one end of an edge to the other. */
function along(screen: number, size: number, margin: number, unit: number): number {
  if (margin > 1) return screen - Math.floor((2 - margin) * unit) - size
  if (margin < -1) return (2 + margin) * unit
  return (screen - size) / 2 + margin * ((screen - 2 * unit) / 2 - size / 2)
}
export const marginOf = (given: unknown): number => {
  const margin = Number.parseFloat(String(given))
  return margin >= -2 && margin <= 2 ? margin : 0
}

export type Edges = Record<'top' | 'right' | 'bottom' | 'left', number | 'auto'>
interface Glued {
  placement: string | undefined
  horizontalMargin: number
  verticalMargin: number
  width: number
  height: number
}

/** Where a widget is in the window. Without a known placement it is at the bottom right. */
export function gluedPlace(widget: Glued, screen: { width: number; height: number }, marginBottom = 0): Edges {
  const { placement = '', width, height, horizontalMargin, verticalMargin } = widget
  const [vertical = '', horizontal = ''] = /^(TOP|CENTER|BOTTOM)_(LEFT|CENTER|RIGHT)$/.exec(placement)?.slice(1) ?? []
  const place: Edges = { top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' }
  if (vertical === 'TOP') place.top = 0
  else if (vertical === 'CENTER' && horizontal !== 'CENTER')
    place.top = along(screen.height, height, verticalMargin, UNITS.vertical)
  else place.bottom = marginBottom
  if (horizontal === 'LEFT') place.left = 0
  else if (horizontal === 'CENTER' && vertical !== 'CENTER')
    place.left = along(screen.width, width, horizontalMargin, UNITS.horizontal)
  else place.right = 0
  return place
}

function placeOf({ node, measures, site }: ComponentInLayout): Edges {
  const { placement, horizontalMargin, verticalMargin } = node.dataset
  const [width, height] = [node.offsetWidth, node.offsetHeight]
  const margins = { horizontalMargin: marginOf(horizontalMargin), verticalMargin: marginOf(verticalMargin) }
  const screen = { width: measures.width['screen'] ?? 0, height: measures.height['screen'] ?? 0 }
  const place = gluedPlace({ placement, ...margins, width, height }, screen, measures.siteMarginBottom)
  // The banner of free sites is above everything.
  return typeof place.top === 'number' ? { ...place, top: Math.max(place.top, site.bannerHeight) } : place
}

const gluedLayout: Layouter<Edges | undefined> = {
  types: [`${FRAMES}.TPAGluedWidget`],
  width: 'element',
  height: 'element',
  // Its application can hide it with a height of 0.
  keeps: () => 'both',
  // The mobile view has no room for them beside the page.
  measure: component => (component.site.isMobileView ? undefined : placeOf(component)),
  // A margin holds what is on the master page in the site's column.
  patch: ({ node }, place) =>
    place && setStyle(node, { zIndex: layers.gluedWidgets, position: 'fixed', margin: 0, ...place }),
}

export const frameLayouts: readonly Layouter[] = [frameLayout, fullPageLayout, gluedLayout]
