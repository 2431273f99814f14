// The rows of a grid while it is built. We keep the line at the top of each row. The last row is still open.
export interface Rows {
  /** The number of lines. It is also the number of the open row, since rows are counted from 1. */
  count(): number
  /** The top of a row. */
  topOf(row: number): number
  last(): number
  close(y: number): void
  /** Notes that a component began and ended in the open row. */
  markOpen(): void
  /**
   * Adds rows, so that a component that began in row `from` spans at least one row more than shorter ones that began
   * after it.
   */
  addExtra(from: number, y: number): void
  /** Allows no wedge that would end at the last line, because a component or another wedge uses that line already. */
  forbidWedge(): void
  isWedgePossible(): boolean
}

export function startRows(top: number): Rows {
  const lines = [top]
  /** For each row, how many rows the longest component in it spans. */
  const marks: number[] = []
  const withoutWedge = new Set<number>()
  const last = (): number => lines.at(-1)!

  return {
    last,
    count: () => lines.length,
    topOf: row => lines[row - 1]!,
    close: y => void lines.push(y),
    markOpen: () => void (marks[lines.length] ??= 1),
    addExtra(from, y) {
      const open = lines.length
      const spanned = open - from + 1
      let longest = 1
      for (let row = from; row <= open; row++) longest = Math.max(longest, marks[row] ?? 1)
      const extra = Math.max(marks[open] ? 1 : 0, longest - spanned + 1)
      for (let row = from; row <= open + extra; row++) marks[row] = spanned + extra
      for (let row = 0; row < extra; row++) lines.push(y)
    },
    forbidWedge: () => void withoutWedge.add(last()),
    isWedgePossible: () => !withoutWedge.has(last()),
  }
}
