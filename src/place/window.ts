// Where the window stands on the page, and the one way to move it.
import { unseenAbove } from '../helpers/visitor/enlarged'

/**
 * Which place the visitor has left, if something covers the page. On phones, an open popup fixes the page, and a margin
 * keeps its place. An open chat hides the page, and says where it was.
 */
export function coveredPlaceOf(window: Window): number | undefined {
  const { document } = window
  const hidden = document.querySelector('[data-full-screen]')?.getAttribute('data-full-screen')
  if (hidden) return Number(hidden)
  const margin = parseFloat(document.getElementById('SITE_CONTAINER')?.style.marginTop ?? '')
  return margin < 0 ? Math.floor(-margin) + unseenAbove(window) : undefined
}

/** Which place the visitor sees. */
export const scrollPlaceOf = (window: Window): number => coveredPlaceOf(window) ?? window.scrollY + unseenAbove(window)

/** The place to which the visitor comes back, and where the window stands while the page is too short for it. */
export const returns = new WeakMap<Window, { place: number; stands: number }>()
/** Called when the window stands as near to that place as it can. */
export const awaitPlace = (window: Window, place: number): void =>
  void returns.set(window, { place, stands: coveredPlaceOf(window) ?? window.scrollY })

/**
 * Shows the visitor another place, at once unless `behavior` says otherwise. The event tells what keeps his place
 * (`reader.ts`), where a step of its own would end a glide.
 */
export function moveWindow(window: Window, to: ScrollToOptions): void {
  returns.delete(window)
  const unseen = unseenAbove(window)
  const { top = window.scrollY + unseen, behavior = 'instant' } = to
  // Only this brings the part that he sees of an enlarged page up to the page's top.
  if (unseen && unseen > top) window.document.documentElement.scrollIntoView({ behavior, inline: 'nearest' })
  else window.scrollTo({ ...to, top: top - unseen, behavior })
  window.dispatchEvent(new CustomEvent('pageglide', { detail: behavior }))
}
