/**
 * How much of the window the banner of free sites covers, below which the site begins, or a header that stays. On
 * responsive sites, only the page's style sheet tells whether one does.
 */
export function coveredHeight({ document, innerHeight }: Window, banner = heightOfBanner(document)): number {
  const ends = [...document.querySelectorAll<HTMLElement>('#SITE_CONTAINER header')].map(header => {
    const { position, top, marginTop } = getComputedStyle(header)
    return /fixed|sticky/.test(position) ? parseFloat(top) + parseFloat(marginTop) + header.offsetHeight : 0
  })
  // Below a header as high as the window, nobody would see the place. A menu at the side covers no lines.
  return Math.max(banner, ...ends.filter(end => end < innerHeight / 2))
}

const heightOfBanner = (document: Document): number =>
  parseFloat(document.getElementById('SITE_ROOT')?.style.top ?? '') || 0
