// Lets the window scroll the page, whatever the owner's styles say.

/**
 * Owners often hide what is too wide with `html, body { overflow-x: hidden }`. The browser applies only the outer one to
 * the window. The body, which is as high as the window, then scrolls by itself: the next page would begin where the
 * visitor left the last one, and no link could lead to a place on the page. Without the outer one, the body's is applied
 * to the window, so what is too wide stays hidden.
 */
export function letWindowScroll(document: Document): void {
  const { documentElement, body, head, defaultView } = document
  const scrolls = (element: Element): boolean => !/visible|clip/.test(getComputedStyle(element).overflowY)
  if (!scrolls(documentElement) || !scrolls(body)) return
  const top = body.scrollTop
  const style = document.createElement('style')
  style.textContent = ':root:root { overflow: visible !important }'
  head.append(style)
  if (top) defaultView?.scrollTo({ top, behavior: 'instant' })
}
