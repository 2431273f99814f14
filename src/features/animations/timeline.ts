// Plays several movements together. While the timeline moves, each property of each element is an animation of the
// browser. Such animations run smoothly while the page is busy, and can follow the scroll position. A timeline that has
// not begun, or was paused, has none: it is in nobody's way.
import { clearStyles } from './clearStyles'
import type { Frame, Goal } from './frames'
import type { Look } from './keyframes'
import { hasGivenWay, leaveLook, type Part, partsOf, type Run, SHORTEST } from './parts'
import type { Clock } from './scrollClocks'

/**
 * One movement of one element. Without `from` it begins with what can be seen when it begins. What is only in `from`
 * ends with the element's own look.
 */
export interface Track {
  element: Element
  from?: Frame
  to?: Goal
  /** Seconds from the start of the timeline. */
  start: number
  duration: number
  ease?: string
  easeParams?: readonly number[]
}
type Listener = ((timeline: Timeline) => void) | undefined
export interface Callbacks {
  onStart?: Listener
  /** Called in each frame. */
  onUpdate?: Listener
  onComplete?: Listener
  onReverseComplete?: Listener
  /** The timeline was ended before its time. */
  onInterrupt?: Listener
}

/** How a timeline is repeated: `repeat` is the number of further runs, and -1 stands for no end. */
export interface Repeats {
  repeat?: number | undefined
  /** Seconds between two runs. */
  repeatDelay?: number | undefined
  /** Whether every second run goes backwards. */
  yoyo?: boolean | undefined
}
export interface Playing extends Repeats {
  isPaused?: boolean | undefined
  /** Whether the elements keep their last look, as styles. Otherwise they do so until the timeline is cleared. */
  leavesLook?: boolean | undefined
  /** The scroll position plays the timeline. */
  clock?: Clock | undefined
}

export class Timeline {
  private readonly looks = new Map<Element, Look>()
  private parts: readonly Part[] = []
  /** One of the animations tells the time, while the timeline moves or is moved. */
  private pace: Animation | undefined
  private pausedAt = 0
  private left: readonly Part[] = []
  private nextFrame = 0
  constructor(
    public tracks: readonly Track[],
    /** Whoever changes them calls `follow`. Site code names them, so they stand apart from the settings. */
    private readonly callbacks: Callbacks = {},
    private readonly playing: Playing = {},
  ) {
    const { clock, isPaused } = playing
    if (clock) this.parts = partsOf(tracks, this.looks, { ...this.run, time: 0 })
    else if (!isPaused) this.play()
  }

  /** Adds movements. A timeline that moves goes on from where it is. */
  add(tracks: readonly Track[]): void {
    const { direction } = this
    this.pausedAt = this.time
    this.drop()
    this.tracks = [...this.tracks, ...tracks]
    if (direction) this.move(direction)
  }

  private get run(): Pick<Run, 'length' | 'timing'> & { lead: number } {
    const { repeat = 0, repeatDelay = 0, yoyo = false, clock } = this.playing
    const once = Math.max(lengthOf(this.tracks), SHORTEST)
    const pause = repeat ? repeatDelay : 0
    const [length, runs] = [once + pause, repeat < 0 ? Infinity : repeat + 1]
    // Where every second run goes backwards, each has half of the pause at both ends.
    const lead = yoyo ? pause / 2 : 0
    const timing: KeyframeAnimationOptions = {
      // There is no pause before the first run, nor after the last one.
      iterations: pause ? runs - pause / length : runs,
      iterationStart: lead / length,
      direction: yoyo ? 'alternate' : 'normal',
      ...clock,
    }
    return { length, timing, lead }
  }
  /** The length of all runs together, in seconds. */
  get duration(): number {
    const { length, timing } = this.run
    return exact(length * timing.iterations!)
  }
  /** Seconds since the start. */
  get time(): number {
    return this.pace ? exact(Number(this.pace.currentTime ?? 0) / 1000) : this.pausedAt
  }
  /** The share that has been played, from 0 to 1. An endless timeline never gets further than its start. */
  get progress(): number {
    return this.time / this.duration
  }
  private get isMoving(): boolean {
    return this.pace?.playState === 'running'
  }
  /** 1 if the timeline plays forwards, -1 if backwards, 0 if it doesn't play. */
  get direction(): number {
    return this.isMoving ? Math.sign(this.pace!.playbackRate) : 0
  }
  /** Resolved when the timeline has ended, or was stopped. */
  get settled(): Promise<unknown> {
    return Promise.allSettled([this.pace?.finished])
  }

  private begin(): void {
    if (this.parts.some(isLost)) this.add([])
    if (this.pace) return
    const { length, timing, lead } = this.run
    const time = this.pausedAt
    const tracks = lead ? this.tracks.map(track => ({ ...track, start: track.start + lead })) : this.tracks
    this.parts = partsOf(tracks, this.looks, { length, timing, time })
    this.pace = this.parts[0]?.animation ?? pause({ ...timing, duration: length * 1000 })
    this.pace.onfinish = () => this.end()
    if (time) for (const animation of this.animations) animation.currentTime = time * 1000
  }
  private get animations(): readonly Animation[] {
    const all = this.parts.map(({ animation }) => animation)
    return all.length || !this.pace ? all : [this.pace]
  }
  private move(pace: number): void {
    this.begin()
    for (const animation of this.animations) {
      if (animation.playbackRate !== pace) animation.playbackRate = pace
      if (animation.playState === 'paused') animation.play()
    }
    this.follow()
  }
  private end(): void {
    if (this.pace?.playState !== 'finished') return
    const isBack = this.pace.playbackRate < 0
    this.callbacks.onUpdate?.(this)
    if (this.playing.leavesLook) {
      for (const animation of this.animations) animation.finish()
      this.pause()
    }
    this.callbacks[isBack ? 'onReverseComplete' : 'onComplete']?.(this)
  }
  /** Calls back in each frame. Without a listener, the browser plays everything by itself. */
  follow(): void {
    cancelAnimationFrame(this.nextFrame)
    if (!this.callbacks.onUpdate || !this.isMoving) return
    this.nextFrame = requestAnimationFrame(() => {
      this.callbacks.onUpdate?.(this)
      this.follow()
    })
  }

  play(): void {
    if (!this.isMoving && this.time >= this.duration) return
    if (!this.time && !this.isMoving) this.callbacks.onStart?.(this)
    this.move(1)
  }
  reverse(): void {
    if (this.time > 0) return this.move(-1)
    if (!this.isMoving) return
    // It was started in this very moment.
    this.drop()
    this.callbacks.onReverseComplete?.(this)
  }
  /** Stops. What can be seen stays as styles. */
  pause(): void {
    if (!this.pace) return
    this.pausedAt = this.time
    this.parts.forEach(leaveLook)
    this.left = this.parts
    this.drop()
  }
  /** `progress` is a share of the whole length, or of one run if there is no end. */
  seek(progress: number): void {
    const { duration, run, isMoving } = this
    const time = Math.min(Math.max(progress, 0), 1) * (Number.isFinite(duration) ? duration : run.length)
    this.begin()
    for (const animation of this.animations) {
      if (!isMoving) animation.pause()
      animation.currentTime = time * 1000
    }
    this.callbacks.onUpdate?.(this)
  }
  /** Ends the timeline for good. The elements keep their present look, or that at `progress`. */
  kill(progress?: number): void {
    const { isMoving } = this
    if (progress !== undefined) this.seek(progress)
    this.pause()
    if (isMoving) this.callbacks.onInterrupt?.(this)
  }
  /** Takes everything out of the timeline, and all that it has changed off the page. */
  clear(): void {
    const { isMoving } = this
    this.drop()
    for (const { element, property } of this.left) clearStyles([element], property)
    this.left = this.tracks = []
    this.looks.clear()
    this.pausedAt = 0
    if (isMoving) this.callbacks.onInterrupt?.(this)
  }
  private drop(): void {
    cancelAnimationFrame(this.nextFrame)
    for (const animation of this.animations) animation.cancel()
    this.parts = []
    this.pace = undefined
  }

  /** Takes the animations' effect off the page, until the returned function is called. */
  suspend(): () => void {
    const { animations } = this
    const effects = animations.map(({ effect }) => effect)
    for (const animation of animations) animation.effect = null
    return () => animations.forEach((animation, at) => (animation.effect = effects[at]!))
  }

  /** Changes the speed evenly. 1 is the normal speed, 0 a stop. */
  changePace(from: number, to: number, seconds: number, end?: () => void): void {
    this.move(from)
    const { pace } = this
    const start = performance.now()
    const step = (): void => {
      if (this.pace !== pace) return
      const share = Math.min((performance.now() - start) / 1000 / (seconds || 0.001), 1)
      for (const animation of this.animations) animation.playbackRate = from + (to - from) * share
      if (share < 1) requestAnimationFrame(step)
      else end?.()
    }
    step()
  }
}

/** Once a later timeline has moved the same, the browser may also have dropped what had ended before that. */
const isLost = (part: Part): boolean => hasGivenWay(part) || part.animation.replaceState === 'removed'
/** Where nothing moves, time passes all the same. */
function pause(timing: KeyframeAnimationOptions): Animation {
  const animation = new Animation(new KeyframeEffect(null, null, timing))
  animation.play()
  return animation
}
/** Browsers round times, and an end must be known as such. */
const exact = (seconds: number): number => Math.round(seconds * 1e4) / 1e4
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
