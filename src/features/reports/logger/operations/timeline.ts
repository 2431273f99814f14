// Marks our operations in the browser's performance timeline.

const named = (text: string): string => `[suvaro] ${text}`

export const mark = (text: string, startTime: number): void => void performance.mark?.(named(text), { startTime })

/** Draws the time between two marks, if both are there. */
export function measure(text: string, start: string, end: string): void {
  try {
    performance.measure(named(text), named(start), named(end))
  } catch {
    // The start mark is missing, so there is nothing to draw.
  }
}
