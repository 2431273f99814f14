// Visitors may change the size of all text at any time, and browsers don't tell. A hidden line of text changes with it.

/** Calls back when the line has another size than before. */
export function watchTextSize(document: Document, onChange: () => void): void {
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
