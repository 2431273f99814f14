// Computes the widths of the buttons in a horizontal menu.
export interface RowOptions {
  menuWidth: number
  sameWidth: boolean
  stretch: boolean
  /** The space between two buttons. With `marginForAll` the first button has it too. */
  margin: number
  marginForAll: boolean
  /** The borders and paddings of the row, left and right together. */
  extra: number
}

/** The widths of all buttons, or `undefined` if they don't fit into one row. */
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
  // Widths are whole pixels. The first buttons get one more each, until the row is full.
  const left = Math.floor(available - total(wider))
  return wider.map((width, at) => (at < left ? width + 1 : width))
}

const total = (widths: readonly number[]): number => widths.reduce((sum, width) => sum + width, 0)
