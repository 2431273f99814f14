// Writes the result of a layout run: the places of components on the whole page, and their styles.
import { dictionary } from '../model-runtime/kernel/dictionary'
import { type ComponentInLayout, type Layouter, type LayoutSite, setStyle } from './layouter'
import { type MeasureMap, setAnswer } from './measures'
import { isDockedVertically, isStretchedToScreen, isStretchedVertically } from './place'

/** Where a component stands on the whole page, and whether it stays there while the page scrolls. */
interface Place {
  top: number
  left: number
  isInFixed: boolean
}

/** Computes the places on the whole page. The page comes last, because it is inside the master page. */
export function setAbsolutePlaces(roots: readonly string[], measures: MeasureMap, site: LayoutSite): void {
  Object.assign(measures, { absoluteTop: dictionary(), absoluteLeft: dictionary() })
  const start = { top: 0, left: 0, isInFixed: false }
  for (const root of roots) if (root !== site.primaryPageId) setPlace(root, start, measures, site)
  if (roots.includes(site.primaryPageId)) {
    const { absoluteTop, absoluteLeft } = measures
    const top = absoluteTop['SITE_PAGES'] ?? 0
    setPlace(site.primaryPageId, { ...start, top, left: absoluteLeft['SITE_PAGES'] ?? 0 }, measures, site)
  }
}

function setPlace(id: string, parent: Place, measures: MeasureMap, site: LayoutSite): void {
  const node = site.node(id)
  if (!node) return
  const place = measures.height[id] === undefined ? parent : placeIn(parent, id, measures)
  if (place !== parent) {
    measures.absoluteTop[id] = place.top
    measures.absoluteLeft[id] = place.left
    setAnswer(measures.shownInFixed, id, place.isInFixed)
  }
  for (const child of node.components ?? []) setPlace(child, place, measures, site)
}

function placeIn(parent: Place, id: string, { top, offsetLeft, fixed }: MeasureMap): Place {
  const [ownTop, ownLeft] = [top[id] ?? 0, offsetLeft[id] ?? 0]
  if (fixed[id]) return { top: ownTop, left: ownLeft, isInFixed: true }
  return { top: parent.top + ownTop, left: parent.left + ownLeft, isInFixed: parent.isInFixed }
}

/**
 * Writes top and height, unless the browser keeps them itself because the component is docked or stretched. Who was only
 * pushed by others keeps its height: its own layouter may have written another one than it has measured.
 */
export function placeComponent(
  component: ComponentInLayout,
  layouters: readonly Layouter[],
  isOnlyPushed: boolean,
): void {
  const { id, node, layout, structure, measures } = component
  // A component without a designed layout is placed by its own layouter, or by the browser.
  if (!structure.layout || measures.collapsed[id]) return
  const kept = layouters.map(layouter => layouter.keeps?.(component))
  const keeps = (side: 'top' | 'height'): boolean => kept.includes(side) || kept.includes('both')
  const [top, height] = [measures.top[id], measures.height[id]]
  const isToScreen = isStretchedToScreen(layout)
  const keepsTop = (isDockedVertically(layout) && !isToScreen) || keeps('top')
  const keepsHeight = isOnlyPushed || (isStretchedVertically(layout) && !isToScreen) || keeps('height')
  if (!keepsTop && top !== undefined) setStyle(node, { top })
  if (!keepsHeight && structure.layout.height !== undefined) setStyle(node, { height })
}
