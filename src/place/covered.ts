/**
 * How much of the window the banner of free sites covers, below which the site begins, or a header that stays. On
 * responsive sites, only the page's style sheet tells whether one does.
 */
export function coveredHeight(window: Window): number {
  const { document } = window
  const banner = Number.parseFloat(document.getElementById('SITE_ROOT')?.style.top ?? '') || 0
  const ends = [...document.querySelectorAll<HTMLElement>('#SITE_CONTAINER header')].map(header => {
    const { position, top } = window.getComputedStyle(header)
    if (position === 'fixed') return header.offsetTop + header.offsetHeight
    return position === 'sticky' ? Number.parseFloat(top) + header.clientHeight : 0
  })
  // Below a header as high as the window, nobody would see the place. A menu at the side covers no lines.
  return Math.max(banner, ...ends.filter(end => end < window.innerHeight / 2))
}
