// What passes over an element and leaves its look alone: entrances, exits, changes of pages, and what follows the scroll
// position. Each property of each element is an animation of the browser. These run smoothly while the page is busy.
import { partsOf } from './parts'
import type { Clock } from './scrollClocks'
import { lengthOf, SHORTEST, type Track } from './tracks'

type Listener = ((passage: Passage) => void) | undefined
export interface PassageCallbacks {
  onComplete?: Listener
  onReverseComplete?: Listener
  /** It was taken away before its time. */
  onInterrupt?: Listener
}
interface Playing {
  isPaused?: boolean | undefined
  /** The scroll position plays it. */
  clock?: Clock | undefined
}

export class Passage {
  /** In seconds. */
  readonly duration: number
  private parts: readonly Animation[] = []
  constructor(
    private readonly tracks: readonly Track[],
    private readonly callbacks: PassageCallbacks = {},
    private readonly playing: Playing = {},
  ) {
    this.duration = lengthOf(tracks) || SHORTEST
    if (playing.clock) this.begin()
    else if (!playing.isPaused) this.play()
  }

  /** All parts have the same length, so one of them tells the time. */
  private get pace(): Animation | undefined {
    return this.parts[0]
  }
  /** The share that has been played, from 0 to 1. */
  get progress(): number {
    // Browsers round times, and an end must be known as such.
    return Math.round((Number(this.pace?.currentTime ?? 0) / this.duration) * 10) / 1e4
  }
  /** 1 if it plays forwards, -1 if backwards, 0 if it doesn't play. */
  get direction(): number {
    return this.pace?.playState === 'running' ? Math.sign(this.pace.playbackRate) : 0
  }
  /** Resolved when it has ended, or was taken away. */
  get settled(): Promise<unknown> {
    return Promise.allSettled([this.pace?.finished])
  }

  /** What has ended may lie below others by now, and begins anew, above them. */
  private begin(): void {
    if (/running|paused/.test(this.pace?.playState ?? '')) return
    const time = this.pace?.currentTime ?? 0
    for (const part of this.parts) part.cancel()
    const { duration: length, playing } = this
    const parts = partsOf(this.tracks, { length, clock: playing.clock })
    this.parts = parts.length ? parts : [wait(length)]
    if (playing.clock) return
    this.pace!.onfinish = () => this.end()
    if (time) for (const part of this.parts) part.currentTime = time
  }
  private end(): void {
    if (this.pace?.playState !== 'finished') return
    if (this.pace.playbackRate > 0) return this.callbacks.onComplete?.(this)
    // Back at the start, nothing lies over the elements.
    this.take()
    this.callbacks.onReverseComplete?.(this)
  }
  private move(pace: number): void {
    this.begin()
    for (const part of this.parts) {
      if (part.playbackRate !== pace) part.playbackRate = pace
      if (part.playState !== 'running') part.play()
    }
  }
  play(): void {
    if (this.progress < 1) this.move(1)
  }
  reverse(): void {
    if (this.progress > 0) return this.move(-1)
    if (!this.direction) return
    // It was started in this very moment. The browser would jump to the end.
    this.take()
    this.callbacks.onReverseComplete?.(this)
  }
  /** Stops at a share of the way. */
  seek(progress: number): void {
    this.begin()
    for (const part of this.parts) {
      part.pause()
      part.currentTime = Math.min(Math.max(progress, 0), 1) * this.duration * 1000
    }
  }
  /** Shows the end. */
  finish(): void {
    this.begin()
    for (const part of this.parts) part.finish()
  }
  /** Takes it off the page. */
  clear(): void {
    const { direction } = this
    this.take()
    if (direction) this.callbacks.onInterrupt?.(this)
  }
  private take(): void {
    for (const part of this.parts) part.cancel()
    this.parts = []
  }

  /** Takes its effect off the page, until the returned function is called. */
  suspend(): () => void {
    const { parts } = this
    const effects = parts.map(({ effect }) => effect)
    for (const part of parts) part.effect = null
    return () => parts.forEach((part, at) => (part.effect = effects[at]!))
  }
}

/** Where nothing moves, time passes all the same. */
const wait = (seconds: number): Animation =>
  new Animation(new KeyframeEffect(null, null, { duration: seconds * 1000, fill: 'both' }))
