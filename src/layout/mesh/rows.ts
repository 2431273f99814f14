// The rows of one grid while it is made: their top lines, from the container's top down. The last row is open.

export interface Rows {
  /** Of lines, and so the number of the open row: rows are counted from 1. */
  count(): number
  /** Where a row begins. */
  topOf(row: number): number
  last(): number
  close(y: number): void
  /** A component that began in the open row ends there. */
  markOpen(): void
  /** What began in that row gets at least one row of its own, after all that it shares with shorter ones. */
  addExtra(from: number, y: number): void
  /** Nothing may hold open what already begins at the last line. */
  forbidWedge(): void
  isWedgePossible(): boolean
}

export function startRows(top: number): Rows {
  const lines = [top]
  /** How many rows its longest component spans, by row. */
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
