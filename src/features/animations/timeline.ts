// Plays movements together: each property of each element becomes one animation of the browser, over the whole length. So they
// run smoothly while the page is busy, can be followed by scrolling, and leave nothing behind when they are cleared.
import { timingOf } from './eases'
import { properties, type Frame } from './frames'

/** One movement of one element. What it leaves out is as the page has it. */
export interface Track {
  element: Element
  from?: Frame
  to?: Frame
  /** Seconds from the beginning of all. */
  start: number
  duration: number
  ease?: string
  easeParams?: readonly number[]
}
export interface Callbacks {
  onStart?(timeline: Timeline): void
  onComplete?(timeline: Timeline): void
  /** It was taken away before its end. */
  onInterrupt?(timeline: Timeline): void
}

export class Timeline {
  readonly duration: number
  private readonly animations: Animation[]
  private isCleared = false
  constructor(tracks: readonly Track[], private readonly callbacks: Callbacks = {}, isPaused = false) {
    this.duration = Math.max(0, ...tracks.map(({ start, duration }) => start + duration))
    this.animations = animationsOf(tracks, this.duration)
    if (isPaused) this.animations.forEach(animation => animation.pause())
    else this.play()
  }

  play(): void {
    this.callbacks.onStart?.(this)
    for (const animation of this.animations) {
      animation.playbackRate = 1
      animation.play()
    }
    this.awaitEnd()
  }
  reverse(): void {
    this.animations.forEach(animation => animation.reverse())
    this.awaitEnd()
  }
  pause(): void {
    this.animations.forEach(animation => animation.pause())
  }

  /** From 0 to 1. */
  get progress(): number {
    const [first] = this.animations
    return first ? Number(first.currentTime ?? 0) / 1000 / (this.duration || 1) : 1
  }
  seek(progress: number): void {
    const time = Math.min(Math.max(progress, 0), 1) * this.duration * 1000
    for (const animation of this.animations) animation.currentTime = time
  }

  /** Everything is as the page has it. */
  clear(): void {
    if (this.isCleared) return
    const isRunning = this.animations.some(({ playState }) => playState === 'running')
    this.isCleared = true
    this.animations.forEach(animation => animation.cancel())
    if (isRunning) this.callbacks.onInterrupt?.(this)
  }

  private awaitEnd(): void {
    // Without any movement it is a pause.
    const pause = new Promise<unknown>(resolve => setTimeout(resolve, this.animations.length ? 0 : this.duration * 1000))
    const runs = this.animations.map(({ finished }) => finished)
    Promise.all([pause, ...runs]).then(() => {
      const isAtEnd = this.animations.every(({ playState, playbackRate }) => playState === 'finished' && playbackRate > 0)
      if (!this.isCleared && (isAtEnd || !runs.length)) this.callbacks.onComplete?.(this)
    }, () => {})
  }
}

interface Segment extends Omit<Track, 'element'> {
  from: Frame
  to: Frame
}
/** The browser needs some length to play. */
const SHORTEST = 0.001

function animationsOf(tracks: readonly Track[], duration: number): Animation[] {
  const elements = new Map<Element, Segment[]>()
  for (const { element, ...track } of tracks) {
    const segments = elements.get(element) ?? []
    elements.set(element, [...segments, { ...track, from: track.from ?? {}, to: track.to ?? {} }])
  }
  return [...elements].flatMap(([element, segments]) =>
    Object.entries(properties).flatMap(([property, { fields, css }]) => {
      const own = segments.filter(({ from, to }) => fields.some(field => field in from || field in to))
      if (!own.length || !('animate' in element)) return []
      const frames = framesOf(own, Math.max(duration, SHORTEST), frame => ({ [property]: css(frame) }), fields)
      const timing: KeyframeAnimationOptions = { duration: Math.max(duration, SHORTEST) * 1000, fill: 'both' }
      // It comes on top of the component's own.
      return [element.animate(frames, property === 'transform' ? { ...timing, composite: 'add' } : timing)]
    }),
  )
}

function framesOf(
  segments: readonly Segment[], duration: number, styleOf: (frame: Frame) => Keyframe, fields: readonly (keyof Frame)[],
): Keyframe[] {
  const inOrder = [...segments].sort((one, other) => one.start - other.start)
  const offset = (time: number): number => Math.min(Math.max(time / duration, 0), 1)
  const frames: Keyframe[] = []
  // What an earlier one has brought about stays.
  let last: Frame = {}
  for (const { from, to, start, duration: length, ease, easeParams } of inOrder) {
    const begin: Frame = fields.some(field => field in from) ? { ...last, ...from } : last
    const end: Frame = fields.some(field => field in to) ? { ...last, ...to } : {}
    const perspective = from.perspective ?? to.perspective
    const seen = perspective === undefined ? {} : { perspective }
    if (!frames.length && start > 0) frames.push({ offset: 0, ...styleOf({ ...begin, ...seen }) })
    frames.push({ offset: offset(start), easing: timingOf(ease, easeParams), ...styleOf({ ...begin, ...seen }) })
    frames.push({ offset: offset(start + length), ...styleOf({ ...end, ...seen }) })
    last = end
  }
  const final = frames.at(-1)!
  if (final.offset! < 1) frames.push({ ...final, offset: 1 })
  return frames
}
