// Leads the visitor to an anchor.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { scrollTargetOf } from '../../view-model/structure/places'
import { anchorCompId } from './target'

/**
 * The focus goes along: who uses the keyboard or a screen reader goes on from there. A page that has just appeared
 * opens at the place, or at its top where it has no such anchor any more.
 */
export function scrollToAnchor(this: ViewerSite, anchor: string | { id: string }, isNewPage = false): void {
  const compId = anchorCompId(this.$read, typeof anchor === 'string' ? anchor : anchor.id)
  const target = scrollTargetOf(this.$read, compId) ?? (isNewPage && { y: 0 })
  if (!target) return
  const onComplete = () => this.$call('focusElement', this.$read(windowObject), { preventScroll: true }, compId)
  this.$call('animatedScrollTo', target, { onComplete, isAtOnce: isNewPage })
}
