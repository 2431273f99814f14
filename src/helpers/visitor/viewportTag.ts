// The content of the page's viewport tag, which tells browsers how wide the page is.

const MOBILE_WIDTH = 320

interface ShownSite {
  /** Whether the layout for phones is shown. */
  isMobileView: boolean
  /** Whether the device is a phone or tablet. These zoom out until the whole width of the page is visible. */
  isTouchDevice: boolean
  isResponsive?: boolean
  siteWidth?: number | undefined
}
export function viewportContent({
  isMobileView,
  isTouchDevice,
  isResponsive = false,
  siteWidth = 980,
}: ShownSite): string {
  if (isResponsive || (!isMobileView && !isTouchDevice)) return 'width=device-width, initial-scale=1'
  return `width=${isMobileView ? MOBILE_WIDTH : siteWidth}, user-scalable=yes`
}
