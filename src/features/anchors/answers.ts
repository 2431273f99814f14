// Scrolls to an anchor.
import { isWriting } from '../../helpers/visitor/writing'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { primaryPageId } from '../../view-model/site/site'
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
  // Some browsers don't tell when the glide has ended. By then, the visitor may have chosen another place, or a field. He
  // may have begun to write while a new page was still coming.
  const onComplete = () => {
    const isElsewhere = window?.document.activeElement !== focused || (isNewPage && isWriting(window!.document))
    if (press === presses && !isElsewhere)
      this.$call('focusElement', window, { preventScroll: true }, readingStart(this, compId) ?? compId)
  }
  this.$call('animatedScrollTo', target, { aim, onComplete, isAtOnce: isNewPage })
}

const texts = 'h1, h2, h3, h4, h5, h6, p'
/** In pixels: so far above its anchor a text may begin. */
const NEAR = 5
/**
 * Reading and the Tab key go on from what has the focus. The editor stores an anchor after all that its page had before,
 * so the footer may follow it in the document. This is the text that then gets the focus: the first that stands there.
 */
function readingStart(site: ViewerSite, anchorId: string): HTMLElement | undefined {
  const page = document.getElementById(site.$read(primaryPageId) ?? '')
  const anchor = document.getElementById(anchorId)
  if (!anchor || !page?.contains(anchor) || anchor.textContent?.trim()) return undefined
  const { top } = anchor.getBoundingClientRect()
  const all = [...page.querySelectorAll<HTMLElement>(texts)].filter(
    text => text.textContent?.trim() && text.getClientRects().length,
  )
  const here = all.filter(text => {
    const way = text.getBoundingClientRect().top - top
    return way > -NEAR && way < innerHeight / 2
  })
  const next = all.find(text => anchor.compareDocumentPosition(text) & Node.DOCUMENT_POSITION_FOLLOWING)
  // A title that has yet to fade in can't get the focus.
  return here[0] === next ? undefined : here.find(text => text.checkVisibility?.({ visibilityProperty: true }))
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
