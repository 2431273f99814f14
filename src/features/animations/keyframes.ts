// Turns movements into animations of the browser: one for each property of each element.
import { pick } from 'es-toolkit'
import { easeOf, timingOf } from './eases'
import { type Frame, properties } from './frames'
import type { Track } from './timeline'

interface Segment extends Omit<Track, 'element'> {
  from: Frame
  to: Frame
}
/** What is needed to animate one property of one element over the timeline's whole length. */
interface Run {
  duration: number
  fields: readonly (keyof Frame)[]
  styleOf(frame: Frame): Keyframe
  /** The state of the element without the animation. */
  atRest: Frame
}
/** The browser doesn't play animations of no length. */
const SHORTEST = 0.001

export function animationsOf(
  tracks: readonly Track[],
  duration: number,
  repeats: KeyframeAnimationOptions,
): Animation[] {
  const elements = new Map<Element, Segment[]>()
  for (const { element, ...track } of tracks) {
    const segments = elements.get(element) ?? []
    elements.set(element, [...segments, { ...track, from: track.from ?? {}, to: track.to ?? {} }])
  }
  return [...elements].flatMap(([element, segments]) =>
    Object.entries(properties).flatMap(([property, { fields, css, own: ownOf }]) => {
      const own = segments.filter(({ from, to }) => fields.some(field => field in from || field in to))
      if (!own.length || !('animate' in element)) return []
      const frames = framesOf(own, {
        duration: Math.max(duration, SHORTEST),
        fields,
        styleOf: frame => ({ [property]: css(frame) }),
        atRest: ownOf?.(element as HTMLElement) ?? {},
      })
      const timing: KeyframeAnimationOptions = {
        duration: Math.max(duration, SHORTEST) * 1000,
        fill: 'both',
        ...repeats,
      }
      // Added animations run on the main thread, so only components with a `transform` of their own get them.
      const isAdded = property === 'transform' && getComputedStyle(element).transform !== 'none'
      return [element.animate(frames, isAdded ? { ...timing, composite: 'add' } : timing)]
    }),
  )
}

function framesOf(segments: readonly Segment[], run: Run): Keyframe[] {
  const { duration, fields, styleOf, atRest } = run
  const inOrder = [...segments].sort((one, other) => one.start - other.start)
  if (inOrder.some(({ start }, at) => at > 0 && start < inOrder[at - 1]!.start + inOrder[at - 1]!.duration)) {
    return sampled(inOrder, run)
  }
  const offset = (time: number): number => Math.min(Math.max(time / duration, 0), 1)
  const frames: Keyframe[] = []
  const around = surroundings(inOrder)
  // The end of one movement is the start of the next.
  let last = atRest
  for (const { from, to, start, duration: length, ease, easeParams } of inOrder) {
    const begin: Frame = fields.some(field => field in from) ? { ...last, ...from } : last
    const end: Frame = fields.some(field => field in to) ? { ...last, ...to } : atRest
    if (!frames.length && start > 0) frames.push({ offset: 0, ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start), easing: easingOf(ease, easeParams), ...styleOf({ ...around, ...begin }) })
    frames.push({ offset: offset(start + length), ...styleOf({ ...around, ...end }) })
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
const resting: Frame = { opacity: 1, scaleX: 1, scaleY: 1, size: 1 }

/** Computes the frames one by one. Movements of the same property that overlap can't be keyframes of one animation. */
function sampled(segments: readonly Segment[], { duration, fields, styleOf, ...run }: Run): Keyframe[] {
  const count = Math.ceil(duration * FRAMES_PER_SECOND)
  const atRest = { ...resting, ...run.atRest, ...surroundings(segments) }
  const valueAt = (field: keyof Frame, time: number): number => {
    const own = segments.filter(({ from, to }) => field in from || field in to)
    const rest = Number(atRest[field] ?? 0)
    let value = Number(own[0]?.from[field] ?? rest)
    for (const { from, to, start, duration: length, ease, easeParams } of own) {
      if (time < start) break
      const [begin, end] = [Number(from[field] ?? value), Number(to[field] ?? rest)]
      value = begin + (end - begin) * easeOf(ease, easeParams)(length ? Math.min((time - start) / length, 1) : 1)
    }
    return value
  }
  return Array.from({ length: count + 1 }, (_, at) => {
    const time = (at / count) * duration
    const frame = Object.fromEntries(fields.map(field => [field, valueAt(field, time)])) as Frame
    return { offset: at / count, ...styleOf(frame) }
  })
}
