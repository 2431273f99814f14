// Notices when the visitor changes the browser's text size, by a hidden line of text.

/** Calls `onChange` when the line's size has changed. */
export function watchTextSize(document: Document, onChange: () => void): void {
  if (!('ResizeObserver' in window)) return
  const ruler = document.createElement('div')
  ruler.setAttribute('aria-hidden', 'true')
  ruler.style.cssText =
    'position:absolute;top:0;visibility:hidden;pointer-events:none;white-space:nowrap;font:16px/1.5 sans-serif'
  ruler.textContent = 'Text'
  document.body.append(ruler)
  let before = ''
  new ResizeObserver(() => {
    const size = `${ruler.offsetWidth} ${ruler.offsetHeight}`
    if (before && size !== before) onChange()
    before = size
  }).observe(ruler)
}
