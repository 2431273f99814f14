// Works out the keyframes of an element's movements.
import { pick } from 'es-toolkit'
import { easeOf, timingOf } from './eases'
import type { Frame, Goal } from './frames'
import type { Track } from './tracks'

export interface Segment extends Pick<Track, 'start' | 'duration' | 'ease' | 'easeParams'> {
  from: Frame
  to: Frame
}

/**
 * In their order, with the values to which they lead. What only has a beginning ends `atRest`. The perspective and the
 * pivot stay as they are.
 */
export function withEnds(tracks: readonly Track[], atRest: Frame): Segment[] {
  const now: Frame = { ...atRest }
  return [...tracks]
    .sort((one, other) => one.start - other.start)
    .map(({ from = {}, to = {}, ...track }) => {
      const fields = Object.keys({ ...from, ...to }) as (keyof Frame)[]
      const endOf = (field: keyof Frame): unknown => {
        const goal = (to as Goal)[field]
        return typeof goal === 'function'
          ? goal(Number(from[field] ?? now[field] ?? 0))
          : (goal ?? atRest[field] ?? from[field])
      }
      const ends = fields.flatMap(field => {
        const end = endOf(field)
        return end === undefined ? [] : [[field, end]]
      })
      const complete: Frame = Object.fromEntries(ends)
      Object.assign(now, complete)
      return { ...track, from, to: complete }
    })
}

interface Shape {
  length: number
  fields: readonly (keyof Frame)[]
  styleOf(frame: Frame): Keyframe
  atRest: Frame
}
export function framesOf(segments: readonly Segment[], shape: Shape): Keyframe[] {
  const { length: whole, styleOf, atRest } = shape
  if (segments.some(({ start }, at) => at > 0 && start < segments[at - 1]!.start + segments[at - 1]!.duration)) {
    return sampled(segments, shape)
  }
  // Sums of seconds are hardly ever exact, and an end must be known as such.
  const offset = (time: number): number => Math.min(Math.max(Number((time / whole).toFixed(6)), 0), 1)
  const frames: Keyframe[] = []
  const around = surroundings(segments)
  // The end of one movement is the start of the next.
  let last = atRest
  for (const { from, to, start, duration, ease, easeParams } of segments) {
    const begin: Frame = { ...last, ...from }
    const end: Frame = { ...last, ...to }
    if (!frames.length && start > 0) frames.push({ offset: 0, ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start), easing: easingOf(ease, easeParams), ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start + duration), ...styleOf({ ...around, ...end }) })
    last = end
  }
  const final = frames.at(-1)!
  if (final.offset! < 1) frames.push({ ...final, offset: 1 })
  return frames
}

/** Chrome before 113 and Safari before 17.2 would refuse the whole animation. They get a similar ease. */
function easingOf(name = 'none', params?: readonly number[]): string {
  const timing = timingOf(name, params)
  if (CSS.supports('transition-timing-function', timing)) return timing
  return /inout/i.test(name) ? 'ease-in-out' : /\.(?:ease)?in/i.test(name) ? 'ease-in' : 'ease-out'
}

/** The perspective and the pivot hold for all movements of an element, even if only one of them names them. */
function surroundings(segments: readonly Segment[]): Frame {
  const all: Frame = Object.assign({}, ...segments.flatMap(({ from, to }) => [to, from]))
  return pick(all, ['perspective', 'pivotX', 'pivotY', 'pivotZ'])
}

const FRAMES_PER_SECOND = 30

/** Computes the frames one by one. Movements of the same property that overlap can't be keyframes of one animation. */
function sampled(segments: readonly Segment[], { length: whole, fields, styleOf, atRest }: Shape): Keyframe[] {
  const count = Math.ceil(whole * FRAMES_PER_SECOND)
  const around = { ...atRest, ...surroundings(segments) }
  const valueAt = (field: keyof Frame, time: number): number => {
    const own = segments.filter(({ from, to }) => field in from || field in to)
    let value = Number(own[0]?.from[field] ?? around[field] ?? 0)
    for (const { from, to, start, duration, ease, easeParams } of own) {
      if (time < start) break
      const [begin, end] = [Number(from[field] ?? value), Number(to[field] ?? 0)]
      value = begin + (end - begin) * easeOf(ease, easeParams)(duration ? Math.min((time - start) / duration, 1) : 1)
    }
    return value
  }
  return Array.from({ length: count + 1 }, (_, at) => {
    const time = (at / count) * whole
    const frame = Object.fromEntries(fields.map(field => [field, valueAt(field, time)])) as Frame
    return { offset: at / count, ...styleOf(frame) }
  })
}
