/** Whether the visitor has pinched the page larger. Before that, a phone shows the page's whole width. */
export const isPageEnlarged = ({ document, visualViewport }: Window): boolean =>
  document.documentElement.clientWidth > 1.02 * (visualViewport?.width ?? Infinity)
