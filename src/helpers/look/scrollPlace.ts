import { unseenAbove } from '../visitor/enlarged'

/** Which place the visitor sees. On phones, an open popup fixes the page, and a margin keeps its place. */
export function scrollPlaceOf(window: Window): number {
  const margin = parseFloat(window.document.getElementById('SITE_CONTAINER')?.style.marginTop ?? '')
  return (margin < 0 ? Math.floor(-margin) : window.scrollY) + unseenAbove(window)
}

/** Shows him such a place again, at once. */
export const returnTo = (window: Window, place: number): void =>
  window.scrollTo({ top: place - unseenAbove(window), behavior: 'instant' })
