// Lets the browser show the place that an address names below the banner of free sites and a header that stays. Until the
// viewer knows better, it would begin behind them, and move as soon as the viewer is there.

const pixels = (length: string): number => Number.parseFloat(length) || 0

export function placeRoomStyles(page: HTMLElement): string {
  // In a grid, only the element that keeps the header's room says how high it is.
  const header =
    page.querySelector<HTMLElement>('#SITE_HEADER-placeholder') ??
    page.querySelector<HTMLElement>('#SITE_HEADER[data-state~="fixedPosition"]')
  // Landing pages hide it. Where it is collapsed, only the style sheet closes its room.
  const isShown = header && header.style.display !== 'none' && !page.querySelector('#SITE_HEADER[data-collapsed]')
  // The site begins below the banner.
  const banner = pixels(page.querySelector<HTMLElement>('#SITE_ROOT')?.style.top ?? '')
  const room = banner + (isShown ? pixels(header.style.top) + pixels(header.style.height) : 0)
  return room ? `:target{scroll-margin-top:${room}px}` : ''
}
