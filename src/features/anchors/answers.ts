// Scrolls to an anchor.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { scrollTargetOf } from '../../view-model/structure/places'
import type { ScrollCallbacks } from '../scrolling'
import { restingTargetOf } from './restingPlace'
import { anchorCompId } from './target'

let presses = 0

/**
 * Scrolls to an anchor and moves the focus there, for keyboard and screen reader users. A new page opens at the anchor,
 * or at its top if the anchor no longer exists.
 */
export function scrollToAnchor(this: ViewerSite, anchor: string | { id: string }, isNewPage = false): void {
  const compId = anchorCompId(this.$read, typeof anchor === 'string' ? anchor : anchor.id)
  const aim = () => restingTargetOf(this.$read, compId)
  const target = scrollTargetOf(this.$read, compId) ?? (isNewPage && { y: 0 })
  if (!target) return
  const window = this.$read(windowObject)
  const focused = window?.document.activeElement
  const press = ++presses
  // Some browsers don't tell when the glide has ended. By then, the visitor may have chosen another place, or a field.
  const onComplete = () => {
    if (press === presses && window?.document.activeElement === focused)
      this.$call('focusElement', window, { preventScroll: true }, compId)
  }
  this.$call('animatedScrollTo', target, { aim, onComplete, isAtOnce: isNewPage })
}

/** Scrolls to a component, for site code and applications. If it isn't on the page yet, this waits for it. */
export function setCompToScrollTo(this: ViewerSite, compId: string, callbacks?: ScrollCallbacks): void {
  const before = this.$model.CompScrollHandlerAspect.scrollToCompCallback
  this.$runInBatch(() => {
    this.setScrollToCompCallback(callbacks)
    this.setCompIdToScrollTo(compId)
  })
  // A new request replaces one that still waits, whose callback is called now.
  before?.onComplete?.()
}
