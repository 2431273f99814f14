/** Remembers the last click, so that the viewer can answer one that came before it. */
export function keepClick(window: Window): void {
  const { document, performance } = window
  document.addEventListener('click', ({ target }) => (window.lastClick = { target, time: performance.now() }), true)
}
