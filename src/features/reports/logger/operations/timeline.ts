// What the browser's own timeline shows of our operations.

const named = (text: string): string => `[suvaro] ${text}`

export const mark = (text: string, startTime: number): void => void performance.mark?.(named(text), { startTime })

/** Between two marks. Without the first there is nothing to measure. */
export function measure(text: string, start: string, end: string): void {
  try {
    performance.measure(named(text), named(start), named(end))
  } catch {
    // The start was somebody else's, or nobody's.
  }
}
