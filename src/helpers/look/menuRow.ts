// How wide the buttons of a horizontal menu become, when they fit into its row at all.

export interface RowOptions {
  menuWidth: number
  sameWidth: boolean
  stretch: boolean
  /** Between two buttons, and outside the first where `marginForAll` holds. */
  margin: number
  marginForAll: boolean
  /** Borders and paddings of the row, left and right together. */
  extra: number
}

/** The widths of all buttons, or nothing when they don't fit. */
export function getDropDownWidthIfOk(
  natural: readonly number[],
  maxWidth: number,
  options: RowOptions,
): number[] | undefined {
  const { menuWidth, sameWidth, stretch, margin, marginForAll, extra } = options
  const count = natural.length
  const available = menuWidth - margin * (marginForAll ? count : count - 1) - extra
  const widths = sameWidth ? natural.map(() => maxWidth) : [...natural]
  const sum = total(widths)
  if (widths.includes(0) || sum > available) return undefined
  if (!stretch) return widths
  const share = Math.floor(sameWidth ? available / count : (available - sum) / count)
  const wider = widths.map(width => (sameWidth ? share : width + share))
  // Whole pixels: the first buttons take what division leaves.
  const left = Math.floor(available - total(wider))
  return wider.map((width, at) => (at < left ? width + 1 : width))
}

const total = (widths: readonly number[]): number => widths.reduce((sum, width) => sum + width, 0)
