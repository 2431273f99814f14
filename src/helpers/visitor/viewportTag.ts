// How wide the browser takes the page to be.

const MOBILE_WIDTH = 320

export interface ShownSite {
  /** Its layout for phones. */
  isMobileView: boolean
  /** A phone or tablet: it shows a page as small as it must to show all of it. */
  isTouchDevice: boolean
  isResponsive?: boolean
  siteWidth?: number | undefined
}
export function viewportContent({ isMobileView, isTouchDevice, isResponsive = false, siteWidth = 980 }: ShownSite): string {
  if (isResponsive || (!isMobileView && !isTouchDevice)) return 'width=device-width, initial-scale=1'
  return `width=${isMobileView ? MOBILE_WIDTH : siteWidth}, user-scalable=yes`
}
