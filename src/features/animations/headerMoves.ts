// When headers disappear and return while the visitor scrolls. The viewer and the handlers for external packages share
// these values.

/** How far down the visitor scrolls before the header disappears, in pixels, and how many seconds that takes. */
export const headerMoves = {
  HeaderFadeOut: { distance: 200, duration: 0.5 },
  HeaderHideToTop: { distance: 400, duration: 0.25 },
}
/** How far up he scrolls before it returns. */
export const WAY_BACK = 100
