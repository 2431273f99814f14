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
  /** Whether a timeline lays it over the look of the element, as entrances do, and leaves that look alone. */
  passes?: boolean
}

/** In seconds. The browser doesn't play animations of no length. */
export const SHORTEST = 0.001
export const lengthOf = (tracks: readonly Pick<Track, 'start' | 'duration'>[]): number =>
  Math.max(0, ...tracks.map(({ start, duration }) => start + duration))
