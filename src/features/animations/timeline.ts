// Plays several movements together. Each property of each element becomes one animation of the browser that lasts as
// long as the timeline. Such animations run smoothly while the page is busy, can follow the scroll position, and leave
// no styles behind.
import type { Frame } from './frames'
import { animationsOf } from './keyframes'
import type { Clock } from './scrollClocks'

/** One movement of one element. Without `from` or `to` it begins or ends with the element's own state. */
export interface Track {
  element: Element
  from?: Frame
  to?: Frame
  /** Seconds from the start of the timeline. */
  start: number
  duration: number
  ease?: string
  easeParams?: readonly number[]
}
export interface Callbacks {
  onStart?(timeline: Timeline): void
  onComplete?(timeline: Timeline): void
  onReverseComplete?(timeline: Timeline): void
  /** The timeline was cleared before its end. */
  onInterrupt?(timeline: Timeline): void
}

/** How a timeline is repeated: `repeat` is the number of further runs, and -1 stands for no end. */
export interface Repeats {
  repeat?: number | undefined
  /** Seconds between two runs. */
  repeatDelay?: number | undefined
  /** Whether every second run goes backwards. */
  yoyo?: boolean | undefined
}

export class Timeline {
  /** The length of all runs together, in seconds. */
  readonly duration: number
  private readonly animations: Animation[]
  private isCleared = false
  /** Counts the ways to an end. Earlier ones, which were stopped or turned round, tell nobody. */
  private way = 0
  constructor(
    tracks: readonly Track[],
    private readonly callbacks: Callbacks = {},
    isPaused = false,
    { repeat = 0, repeatDelay = 0, yoyo = false }: Repeats = {},
    clock?: Clock,
  ) {
    const once = lengthOf(tracks) + (repeat ? repeatDelay : 0)
    const iterations = repeat < 0 ? Infinity : repeat + 1
    this.duration = iterations === Infinity ? once : once * iterations
    this.animations = animationsOf(tracks, once, { iterations, direction: yoyo ? 'alternate' : 'normal', ...clock })
    // A timeline with a clock of its own is played by the scroll position.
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

  /** 1 if the timeline plays forwards, -1 if backwards, 0 if it doesn't play. */
  get direction(): number {
    return Math.sign(this.animations.find(({ playState }) => playState === 'running')?.playbackRate ?? 0)
  }
  /** The share that has been played, from 0 to 1. */
  get progress(): number {
    const [first] = this.animations
    return first ? Number(first.currentTime ?? 0) / 1000 / (this.duration || 1) : 1
  }
  /** Resolved when all animations have ended or were cancelled. */
  get settled(): Promise<unknown> {
    return Promise.allSettled(this.animations.map(({ finished }) => finished))
  }
  seek(progress: number): void {
    const time = Math.min(Math.max(progress, 0), 1) * this.duration * 1000
    for (const animation of this.animations) animation.currentTime = time
  }

  /** Takes the animations' effect off the page, until the returned function is called. */
  suspend(): () => void {
    const effects = this.animations.map(({ effect }) => effect)
    for (const animation of this.animations) animation.effect = null
    return () => this.animations.forEach((animation, at) => (animation.effect = effects[at]!))
  }

  /** Removes the animations and everything that they have changed. */
  clear(): void {
    if (this.isCleared) return
    const isRunning = this.animations.some(({ playState }) => playState === 'running')
    this.isCleared = true
    this.animations.forEach(animation => animation.cancel())
    if (isRunning) this.callbacks.onInterrupt?.(this)
  }

  /** Changes the speed evenly. 1 is the normal speed, 0 a stop. */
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

  /** Ends the animations and keeps the present look of the elements as inline styles. */
  settle(): void {
    for (const animation of this.animations) {
      try {
        animation.commitStyles()
      } catch {
        // Elements that aren't rendered have no look to keep.
      }
    }
    this.clear()
  }

  private awaitEnd(): void {
    const way = ++this.way
    // A timeline without animations is a pause.
    const pause = new Promise<unknown>(resolve =>
      setTimeout(resolve, this.animations.length ? 0 : this.duration * 1000),
    )
    const runs = this.animations.map(({ finished }) => finished)
    Promise.all([pause, ...runs]).then(
      () => {
        if (way !== this.way || this.isCleared || this.animations.some(({ playState }) => playState !== 'finished'))
          return
        const isBack = this.animations.some(({ playbackRate }) => playbackRate < 0)
        this.callbacks[isBack ? 'onReverseComplete' : 'onComplete']?.(this)
      },
      () => {},
    )
  }
}

const lengthOf = (tracks: readonly Track[]): number =>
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
