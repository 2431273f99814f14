/** Whether the visitor has pinched the page larger. Before that, a phone shows the page's whole width. */
export const isPageEnlarged = ({ document, visualViewport }: Window): boolean =>
  document.documentElement.clientWidth > 1.02 * (visualViewport?.width ?? Infinity)

/**
 * How much of the window lies above what the visitor sees. Who has pinched the page larger sees only a part, and most
 * browsers leave that part where it is when the window scrolls.
 */
export const unseenAbove = (window: Window): number =>
  isPageEnlarged(window) ? Math.max(0, window.visualViewport!.pageTop - window.scrollY) : 0
