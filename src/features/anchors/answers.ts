// Scrolls to an anchor.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { scrollTargetOf } from '../../view-model/structure/places'
import { anchorCompId } from './target'

/**
 * Scrolls to an anchor and moves the focus there, for keyboard and screen reader users. A new page opens at the anchor,
 * or at its top if the anchor no longer exists.
 */
export function scrollToAnchor(this: ViewerSite, anchor: string | { id: string }, isNewPage = false): void {
  const compId = anchorCompId(this.$read, typeof anchor === 'string' ? anchor : anchor.id)
  const target = scrollTargetOf(this.$read, compId) ?? (isNewPage && { y: 0 })
  if (!target) return
  const onComplete = () => this.$call('focusElement', this.$read(windowObject), { preventScroll: true }, compId)
  this.$call('animatedScrollTo', target, { onComplete, isAtOnce: isNewPage })
}
