// A component that flies in from the side would make the page wider, and the browser would show a scroll bar meanwhile.

let moving = 0

/** Clips the page at its sides until the returned function is called. Pages wider than the window stay as they are. */
export function clipSides(): () => void {
  const page = document.getElementById('SITE_CONTAINER')
  if (!page || (!moving && page.scrollWidth > page.clientWidth)) return () => {}
  moving++
  page.style.overflowX = 'clip'
  return () => {
    moving--
    if (!moving) page.style.removeProperty('overflow-x')
  }
}
