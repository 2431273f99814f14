// The stage on which phones show an open picture between its neighbours. All places are in widths of the screen.
//
//   | 0.2 | left | 0.2 | 0.2 | center | 0.2 | 0.2 | right | 0.2 |

const MARGIN = 0.2
const PART = 1 + MARGIN
export const ITEM_WIDTH = 1 + 2 * MARGIN
export const STAGE_WIDTH = 3 * PART + MARGIN
export const stageParts = ['stage_LEFT', 'stage_CENTER', 'stage_RIGHT'] as const

const begin = (part: number): number => part * PART + MARGIN
export const CENTER = begin(1)
/** The left edge of a part, in percent of the stage. */
export const leftOf = (part: number): number => (part * PART * 100) / STAGE_WIDTH
export const stageTransform = (offset: number): string => `translate3d(${(-offset * 100) / STAGE_WIDTH}%, 0, 0)`

export interface Neighbours {
  hasPrevious: boolean
  hasNext: boolean
}
/** The offset of the stage during a drag. At the first and last picture, it only moves a little. */
export function draggedTo(distance: number, { hasPrevious, hasNext }: Neighbours): number {
  return Math.min(
    Math.max(CENTER - distance, hasPrevious ? 0 : CENTER - MARGIN),
    hasNext ? 2 * CENTER : CENTER + MARGIN,
  )
}

/** The step and offset after a drag. After a fifth of the screen, the next picture is shown. */
export function restAfter(offset: number): { step: -1 | 0 | 1; offset: number } {
  // Allows for rounding errors.
  const [low, high] = [CENTER - MARGIN - 1e-9, CENTER + MARGIN + 1e-9]
  const step = offset < low ? -1 : offset > high ? 1 : 0
  return { step, offset: begin(1 + step) }
}
