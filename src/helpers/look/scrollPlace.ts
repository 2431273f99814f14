import { unseenAbove } from '../visitor/enlarged'

/**
 * Which place the visitor sees. On phones, an open popup fixes the page, and a margin keeps its place. An open chat hides
 * the page, and says where it was.
 */
export function scrollPlaceOf(window: Window): number {
  const { document } = window
  const covered = document.querySelector('[data-full-screen]')?.getAttribute('data-full-screen')
  if (covered) return Number(covered)
  const margin = parseFloat(document.getElementById('SITE_CONTAINER')?.style.marginTop ?? '')
  return (margin < 0 ? Math.floor(-margin) : window.scrollY) + unseenAbove(window)
}

/** Shows him such a place again, at once. */
export const returnTo = (window: Window, place: number): void =>
  window.scrollTo({ top: place - unseenAbove(window), behavior: 'instant' })
