// Where the window stands on the page, and the one way to move it.
import { unseenAbove } from '../helpers/visitor/enlarged'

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

/**
 * Shows the visitor another place, at once unless `behavior` says otherwise. The event tells what keeps his place
 * (`reader.ts`), where a step of its own would end a glide.
 */
export function moveWindow(window: Window, { top, behavior = 'instant', ...rest }: ScrollToOptions): void {
  const unseen = top === undefined ? 0 : unseenAbove(window)
  // Only this brings the part that he sees of an enlarged page up to the page's top.
  if (unseen > Math.max(0, top!)) window.document.documentElement.scrollIntoView({ behavior, inline: 'nearest' })
  else window.scrollTo({ ...rest, behavior, ...(top !== undefined && { top: top - unseen }) })
  window.dispatchEvent(new CustomEvent('pageglide', { detail: behavior }))
}

/** Moves the window so far down, and what the visitor sees up. */
export const moveWindowBy = (window: Window, way: number): void =>
  moveWindow(window, { top: window.scrollY + unseenAbove(window) + way })
