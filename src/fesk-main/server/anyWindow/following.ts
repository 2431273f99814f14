// Lengths that follow the width of a window or box, which the server doesn't know. They are worked out for two windows.

/** Most windows are about as wide. Texts that span the window are broken into lines for this one. */
export const USUAL_WINDOW = 1440
export const WIDE_WINDOW = 1920

/** The width of the window without its scroll bar, which a script in the page finds out. */
export const WINDOW_WIDTH = 'var(--window-width,100vw)'

type Pair = readonly [usual: number, wide: number]

/** Both lengths lie on one line, which the browser goes on with its own `width`. */
export function following([from, to]: Pair, [usual, wide]: Pair, width: string): string {
  const share = (to - from) / (wide - usual)
  return `calc(${round(from - share * usual)}px + ${round(share)} * ${width})`
}
/** The same for what follows the window. The page is never narrower than the site. */
export const followingWindow = (lengths: Pair, siteWidth: number): string =>
  following(lengths, [USUAL_WINDOW, WIDE_WINDOW], `max(${WINDOW_WIDTH}, ${siteWidth}px)`)

const round = (number: number): number => Math.round(number * 10_000) / 10_000
