// A component that flies in from the side would make the page wider, and the browser would show a scroll bar meanwhile.

let moving = 0

/**
 * Clips the page at its sides until the returned function is called. This element is as wide as the site, also in a
 * narrower window. Where something of the owner is beside the site, that can still be seen.
 */
export function clipSides(): () => void {
  const page = document.getElementById('SITE_ROOT')
  if (!page || (!moving && page.scrollWidth > page.clientWidth)) return () => {}
  moving++
  page.style.overflowX = 'clip'
  return () => {
    moving--
    if (!moving) page.style.removeProperty('overflow-x')
  }
}
