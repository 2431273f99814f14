// What moves, and when. Timelines and passages consist of tracks.
import type { Frame, Goal } from './frames'

/**
 * One movement of one element. Without `from` it begins with the look of the moment. What is only in `from` ends with the
 * element's own look.
 */
export interface Track {
  element: Element
  from?: Frame
  to?: Goal
  /** Seconds from the start of the whole. */
  start: number
  duration: number
  ease?: string
  easeParams?: readonly number[]
  /** Whether it lies over the look that timelines give to elements, as entrances do, and leaves it alone. */
  passes?: boolean
}

/** In seconds. The browser doesn't play animations of no length. */
export const SHORTEST = 0.001
export const lengthOf = (tracks: readonly Pick<Track, 'start' | 'duration'>[]): number =>
  Math.max(0, ...tracks.map(({ start, duration }) => start + duration))

const relative = /^([+-])=(.+)$/
/**
 * The start of further tracks: the end of the present ones, or what `position` says. It is a time in seconds, or a
 * distance from that end, like "-=0.5".
 */
export function placeFor(tracks: readonly Track[], position?: number | string): number {
  const end = lengthOf(tracks)
  const [, sign, amount] = relative.exec(String(position)) ?? []
  return Math.max(0, amount ? end + Number(sign + amount) : Number(position ?? end) || 0)
}
