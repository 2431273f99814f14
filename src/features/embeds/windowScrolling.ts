// Lets the window scroll the page, whatever the owner's styles say.
import { addSheet } from '../../helpers/look/addSheet'
import { moveWindow } from '../../place/window'

const SHEET = 'window-scrolling'

/**
 * Owners often hide what is too wide with `html, body { overflow-x: hidden }`, and their own windows lock the page with
 * `overflow: hidden` on both. The browser applies only the outer one to the window. The body, which is as high as the
 * window, then scrolls by itself: the page would jump to its top, the next one would begin where the visitor left the
 * last one, and no link could lead to a place on the page. Without the outer one, the body's is applied to the window, so
 * what is too wide stays hidden, and a locked page stays locked. `lastPlace` is where the window stood before.
 */
export function letWindowScroll(document: Document, lastPlace = 0): void {
  const { documentElement, body, defaultView } = document
  const sheet = document.getElementById(SHEET)
  const scrolls = (element: Element): boolean => !/visible|clip/.test(getComputedStyle(element).overflowY)
  // From then on, the root's own style may lock the page alone.
  if (!scrolls(body)) return sheet?.remove()
  if (sheet || !scrolls(documentElement)) return
  const top = body.scrollTop || lastPlace
  addSheet(document, ':root:root { overflow: visible !important }', { id: SHEET })
  if (top && defaultView) moveWindow(defaultView, { top })
}

/** The owner's own windows lock the page while they are open. */
export function followLocks(document: Document, lastPlace: () => number): void {
  const locks = new MutationObserver(() => letWindowScroll(document, lastPlace()))
  for (const element of [document.documentElement, document.body])
    locks.observe(element, { attributeFilter: ['class', 'style'] })
}
