// Writes the result of a layout run: the places of components on the whole page, and their styles.
import { dictionary } from '../model-runtime/kernel/dictionary'
import { type ComponentInLayout, type Layouter, type LayoutSite, setStyle } from './layouter'
import { type MeasureMap, setAnswer } from './measures'
import { isDockedVertically, isStretchedToScreen, isStretchedVertically } from './place'

/** Computes the places on the whole page. The page comes last, because it is inside the master page. */
export function setAbsolutePlaces(roots: readonly string[], measures: MeasureMap, site: LayoutSite): void {
  Object.assign(measures, { absoluteTop: dictionary(), absoluteLeft: dictionary() })
  const walk = (id: string, top: number, left: number, isInFixed: boolean): void => {
    const node = site.node(id)
    if (!node) return
    if (measures.height[id] !== undefined) {
      const ownTop = measures.top[id] ?? 0
      const ownLeft = measures.offsetLeft[id] ?? 0
      const isFixed = Boolean(measures.fixed[id])
      top = isFixed ? ownTop : top + ownTop
      left = isFixed ? ownLeft : left + ownLeft
      isInFixed ||= isFixed
      measures.absoluteTop[id] = top
      measures.absoluteLeft[id] = left
      setAnswer(measures.shownInFixed, id, isInFixed)
    }
    for (const child of node.components ?? []) walk(child, top, left, isInFixed)
  }
  for (const root of roots) if (root !== site.primaryPageId) walk(root, 0, 0, false)
  if (roots.includes(site.primaryPageId)) {
    walk(site.primaryPageId, measures.absoluteTop['SITE_PAGES'] ?? 0, measures.absoluteLeft['SITE_PAGES'] ?? 0, false)
  }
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
