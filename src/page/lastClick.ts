/** Remembers the last click, so that the viewer can answer one that came before it. */
export function keepClick(window: Window): void {
  const { document, performance } = window
  document.addEventListener('click', event => (window.lastClick = { event, time: performance.now() }), true)
}
