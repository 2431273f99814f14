// A script of its own in pages that the server has drawn with entrances. It starts them as soon as the browser has
// read the page. If they waited for the viewer, so would the title of many pages.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import { Animator } from './animator'
import { Entrances } from './entering'

declare global {
  interface Window {
    /** The viewer goes on with these. */
    feskEntrances?: Entrances
  }
}

/**
 * All others come in small, large or turned. They wait for the viewer: menus and widgets measure themselves when it
 * arrives, and would keep a wrong size.
 */
const KEEPS_SIZE = /^(?:FadeIn|FloatIn|FlyIn|GlideIn|Reveal|SlideIn)$/
const { animationData = {}, layoutData } = window.warmupData ?? {}
const entering = Object.entries(animationData).flatMap(([id, { screenIn }]) => {
  const wishes = screenIn as readonly object[] as readonly AnimationBehavior[]
  const isInFrame = Boolean(screenIn[0]?.['persistOnNav'])
  return wishes.every(({ name }) => KEEPS_SIZE.test(name)) ? [{ id, wishes, isInFrame, isShown: true }] : []
})
const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches
// With a viewer that was faster, they have begun.
if (!isCalm && !window.feskInstance && 'animate' in document.documentElement) {
  window.feskEntrances = new Entrances()
  window.feskEntrances.update(entering, new Animator(Boolean(layoutData?.isMobileView)))
}
