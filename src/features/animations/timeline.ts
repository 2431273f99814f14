// Plays movements together: each property of each element becomes one animation of the browser, over the whole length.
// So they run smoothly while the page is busy, can be followed by scrolling, and leave nothing behind when they are
// cleared.
import { animationsOf } from './keyframes'
import type { Frame } from './frames'
import type { Clock } from './scrollClocks'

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
  onReverseComplete?(timeline: Timeline): void
  /** It was taken away before its end. */
  onInterrupt?(timeline: Timeline): void
}

/** How often it begins again: -1 stands for always. */
export interface Repeats {
  repeat?: number | undefined
  /** Seconds between two of them. */
  repeatDelay?: number | undefined
  /** Every second time backwards. */
  yoyo?: boolean | undefined
}

export class Timeline {
  /** In seconds, with all repeats. */
  readonly duration: number
  private readonly animations: Animation[]
  private isCleared = false
  constructor(
    tracks: readonly Track[], private readonly callbacks: Callbacks = {}, isPaused = false,
    { repeat = 0, repeatDelay = 0, yoyo = false }: Repeats = {}, clock?: Clock,
  ) {
    const once = lengthOf(tracks) + (repeat ? repeatDelay : 0)
    const iterations = repeat < 0 ? Infinity : repeat + 1
    this.duration = iterations === Infinity ? once : once * iterations
    this.animations = animationsOf(tracks, once, { iterations, direction: yoyo ? 'alternate' : 'normal', ...clock })
    // The scroll position plays it, in both directions.
    if (clock) return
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

  /** 1 on its way, -1 on the way back, 0 while it rests. */
  get direction(): number {
    return Math.sign(this.animations.find(({ playState }) => playState === 'running')?.playbackRate ?? 0)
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

  /** From one pace to another, evenly: 1 is the usual one, and at 0 it stands. */
  changePace(from: number, to: number, seconds: number, end?: () => void): void {
    if (!this.direction) this.animations.forEach(animation => animation.play())
    const start = performance.now()
    const step = (): void => {
      if (this.isCleared) return
      const share = Math.min((performance.now() - start) / 1000 / (seconds || 0.001), 1)
      for (const animation of this.animations) animation.playbackRate = from + (to - from) * share
      if (share < 1) requestAnimationFrame(step)
      else end?.()
    }
    step()
  }

  /** The elements look on as they do now, by styles of their own. */
  settle(): void {
    for (const animation of this.animations) {
      try {
        animation.commitStyles()
      } catch {
        // Elements that aren't drawn have no looks to keep.
      }
    }
    this.clear()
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
    const pause = new Promise<unknown>(resolve =>
      setTimeout(resolve, this.animations.length ? 0 : this.duration * 1000),
    )
    const runs = this.animations.map(({ finished }) => finished)
    Promise.all([pause, ...runs]).then(() => {
      if (this.isCleared || this.animations.some(({ playState }) => playState !== 'finished')) return
      const isBack = this.animations.some(({ playbackRate }) => playbackRate < 0)
      this.callbacks[isBack ? 'onReverseComplete' : 'onComplete']?.(this)
    }, () => {})
  }
}

const lengthOf = (tracks: readonly Track[]): number =>
  Math.max(0, ...tracks.map(({ start, duration }) => start + duration))

const relative = /^([+-])=(.+)$/
/** Where new tracks begin: after all others, unless their position says when, or how long before or after that. */
export function placeFor(tracks: readonly Track[], position?: number | string): number {
  const end = lengthOf(tracks)
  const [, sign, amount] = relative.exec(String(position)) ?? []
  return Math.max(0, amount ? end + Number(sign + amount) : Number(position ?? end) || 0)
}
