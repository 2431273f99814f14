// The late code: finds the anchor that the visitor has reached, and scrolls to requested components.

import { TOP } from '../../helpers/look/belowWindow'
import { type Read, value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { type Anchor, pageAnchors } from '../../view-model/structure/anchors'
import { scrollTargetOf } from '../../view-model/structure/places'
import { restingTargetOf } from './restingPlace'

const mounted = items('ComponentsRenderAspect/compRefs')
/** The anchors that are on the page, from top to bottom. */
export const positionedAnchors = value($ =>
  $(pageAnchors)
    .flatMap(anchor => {
      const target = $(mounted, anchor.compId) ? scrollTargetOf($, anchor.compId) : undefined
      return target ? [{ ...anchor, y: target.y }] : []
    })
    .sort((one, other) => one.y - other.y),
)
export type PositionedAnchor = Anchor & { y: number }

const scrollPosition = input('WindowScrollAspect/position')
/** Whether the page is scrolled to its end. The last part may be too short to reach the top of the window. */
const isAtBottom = ($: Read): boolean => {
  const window = $(windowObject)
  return (
    window !== undefined && $(scrollPosition).y + window.innerHeight >= window.document.documentElement.scrollHeight - 1
  )
}
/** Whether the visitor has reached the anchor. Scroll positions can be fractions, so they are rounded up. */
export const isReached = ($: Read, { y }: PositionedAnchor): boolean =>
  y <= Math.ceil($(scrollPosition).y) || ($(scrollPosition).y > 0 && isAtBottom($))

export const activeAnchorId = value($ => {
  const anchors = $(positionedAnchors)
  return (isAtBottom($) ? anchors.at(-1) : anchors.findLast(anchor => isReached($, anchor)))?.id ?? TOP
})
const activeAnchorNotice = effect('setActiveAnchor', $ => [$(activeAnchorId)])

/** Tells menus that adapt to their background after each scroll, and when the colour of a background is known. */
const colorNotice = effect(tellColorObservers, $ => {
  const { autoColorObservers, colorInfo } = $(input('VerticalAnchorsMenuAspect'))
  return autoColorObservers.length > 0 && [colorInfo, $(scrollPosition)]
})
function tellColorObservers(this: ViewerSite): void {
  for (const observer of this.$model.VerticalAnchorsMenuAspect.autoColorObservers) setTimeout(observer)
}

const isDuringTransition = input('NavigationBaseAspect/isduringTransition')
const requestedCompScroll = effect(scrollToComp, $ => {
  const id = $(input('CompScrollHandlerAspect/compIdToScrollTo'))
  return Boolean(id && !$(isDuringTransition) && $(mounted, id)) && [id]
})
async function scrollToComp(this: ViewerSite, id: string): Promise<void> {
  const callbacks = this.$read(input('CompScrollHandlerAspect/scrollToCompCallback'))
  this.setScrollToCompCallback(undefined)
  this.setCompIdToScrollTo(undefined)
  // A new page first scrolls to its own anchor.
  await undefined
  const aim = () => restingTargetOf(this.$read, id)
  const target = scrollTargetOf(this.$read, id)
  if (target) this.$call('animatedScrollTo', target, { ...callbacks, aim })
  // The component draws nothing, so there is nothing to scroll to. The callback is still called.
  else callbacks?.onComplete?.()
}

export default part({ effects: [activeAnchorNotice, colorNotice, requestedCompScroll] })
