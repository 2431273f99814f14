// A script of its own in pages that the server has drawn with entrances. It starts them as soon as the browser has read the
// page. If they waited for the viewer, so would the title of many pages.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import { Animator } from './animator'
import { Entrances } from './entering'

declare global {
  interface Window {
    /** The viewer goes on with these. */
    entrances?: Entrances
  }
}

const { animationData = {}, layoutData } = window.warmupData ?? {}
const entering = Object.entries(animationData).map(([id, { screenIn }]) => ({
  id,
  wishes: screenIn as readonly object[] as readonly AnimationBehavior[],
  isInFrame: Boolean(screenIn[0]?.['persistOnNav']),
  isShown: true,
}))
const isCalm = matchMedia('(prefers-reduced-motion: reduce)').matches
// With a viewer that was faster, they have begun.
if (!isCalm && !window.feskInstance && 'animate' in document.documentElement) {
  window.entrances = new Entrances()
  window.entrances.update(entering, new Animator(Boolean(layoutData?.isMobileView)))
}
