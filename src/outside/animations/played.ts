// An animation as external packages know it. It starts by itself, unless it was put into a sequence or is paused.
import { easeOf } from '../../features/animations/eases'
import { type Callbacks, Timeline } from '../../features/animations/timeline'
import { lengthOf, type Track } from '../../features/animations/tracks'

/** A value that the browser can't animate by itself, such as a scroll position. `write` gets the share of the way. */
export interface Follower {
  start: number
  duration: number
  ease?: string | undefined
  write(share: number): void
}
/** What an animation consists of. `after` runs when everything has ended, and the elements keep their last look. */
export interface Score {
  tracks: readonly Track[]
  followers?: readonly Follower[]
  after?: readonly (() => void)[]
}
type Listener = (...args: any[]) => unknown
export interface PlayedOptions {
  paused?: boolean
  repeat?: number
  repeatDelay?: number
  yoyo?: boolean
  delay?: number
  callbacks?: Partial<Record<string, Listener>>
}

const moved = <T extends { start: number }>(parts: readonly T[], by: number): T[] =>
  parts.map(part => ({ ...part, start: part.start + by }))

export class Played {
  private readonly tracks: Track[] = []
  private readonly followers: Follower[] = []
  private readonly begun = new Set<Follower>()
  private readonly after: (() => void)[] = []
  private readonly labels = new Map<string, number>()
  private readonly listeners = new Map<string, () => unknown>()
  private timeline: Timeline
  /** Whether it will start by itself in a moment. */
  private isWaiting: boolean

  constructor(
    score: Score,
    private readonly options: PlayedOptions = {},
  ) {
    for (const [name, listener] of Object.entries(options.callbacks ?? {})) this.eventCallback(name, listener)
    this.timeline = this.newTimeline()
    this.append(score, 0)
    this.isWaiting = !options.paused
    queueMicrotask(() => this.begin())
  }
  /** Starts at once what would start by itself in a moment. */
  begin(): void {
    if (this.isWaiting) this.play()
  }
  private newTimeline(): Timeline {
    const end = (name: string) => (): void => {
      this.conclude()
      this.tell(name)
    }
    const callbacks: Callbacks = {
      onStart: () => this.tell('onStart'),
      onUpdate: timeline => this.follow(timeline),
      onComplete: end('onComplete'),
      onReverseComplete: end('onReverseComplete'),
      onInterrupt: () => this.tell('onInterrupt'),
    }
    return new Timeline(callbacks, this.options)
  }

  private conclude(): void {
    for (const act of this.after) act()
  }

  /** The length of one run, in seconds. */
  duration(): number {
    return lengthOf([...this.tracks, ...this.followers])
  }
  /** Puts another animation into this one. `position` is a time, a label, or a distance from the end or a label. */
  insert(other: Played, position: number | string = '+=0'): void {
    other.isWaiting = false
    other.timeline.clear()
    const { tracks, followers, after, options } = other
    const start = this.timeOf(position) + (options.delay ?? 0)
    this.append({ tracks, followers: [...followers, other.announcer()], after }, start)
  }
  /** Tells the listeners of an animation that plays as a part of another one. */
  private announcer(): Follower {
    let last = 0
    const write = (share: number): void => {
      if (share === last) return
      if (!last) this.tell('onStart')
      last = share
      this.tell('onUpdate')
      if (share === 1) this.tell('onComplete')
      if (!share) this.tell('onReverseComplete')
    }
    return { start: 0, duration: this.duration(), write }
  }
  private append({ tracks, followers = [], after = [] }: Score, at: number): void {
    const [moving, following] = [moved(tracks, at), moved(followers, at)]
    this.tracks.push(...moving)
    this.followers.push(...following)
    this.after.push(...after)
    // What follows moves no element, but takes its time.
    const pauses = following.map(({ start, duration }) => ({ element: document.documentElement, start, duration }))
    this.timeline.add([...moving, ...pauses], 0)
  }
  timeOf(position: number | string = '+=0'): number {
    if (typeof position === 'number') return position
    const [, label = '', sign = '', amount = '0'] = /^(.*?)(?:([+-])=(.*))?$/.exec(position) ?? []
    if (label && !this.labels.has(label)) this.labels.set(label, this.duration())
    const from = label ? this.labels.get(label)! : this.duration()
    return Math.max(0, from + (Number(sign + amount) || 0))
  }

  /** Replaces the listener for an event. `null` removes it. */
  eventCallback(name: string, listener?: Listener | null, args: readonly unknown[] = [this], scope?: unknown): this {
    if (listener) this.listeners.set(name, () => listener.apply(scope, [...args]))
    else this.listeners.delete(name)
    return this
  }
  private tell(name: string): void {
    this.listeners.get(name)?.()
  }
  /** Writes the values that are no styles of elements. */
  private follow({ place }: Timeline): void {
    for (const follower of this.followers) {
      const { start, duration, ease, write } = follower
      // At both ends, a value must be exact, though sums of seconds hardly ever are.
      const share = duration ? Math.min(Number(((place - start) / duration).toFixed(6)), 1) : 1
      if (place >= start) write(easeOf(ease)(share))
      else if (this.begun.has(follower)) write(0)
      if (place >= start) this.begun.add(follower)
      else this.begun.delete(follower)
    }
    this.tell('onUpdate')
  }

  play(): this {
    this.isWaiting = false
    this.timeline.play()
    return this
  }
  reverse(): this {
    this.isWaiting = false
    this.timeline.reverse()
    return this
  }
  pause(): this {
    this.isWaiting = false
    this.timeline.pause()
    return this
  }
  /** Sets the share that has been played, or returns it. */
  progress(): number
  progress(share: number): this
  progress(share?: number): number | this {
    if (share === undefined) return this.timeline.progress
    this.timeline.seek(share)
    return this
  }
  paused(): boolean {
    return !this.isWaiting && !this.isActive()
  }
  /** Plays in this direction, or returns whether the last one was backwards. */
  reversed(): boolean
  reversed(isBack: boolean): this
  reversed(isBack?: boolean): boolean | this {
    if (isBack === undefined) return this.timeline.isReversed
    return isBack ? this.reverse() : this.play()
  }
  isActive(): boolean {
    return Boolean(this.timeline.direction)
  }
  /** Ends the animation. The elements keep their present look, or that at `progress`. */
  kill(progress?: number): void {
    if (progress !== undefined) this.progress(progress)
    if (progress === 1) this.conclude()
    this.isWaiting = false
    this.timeline.kill()
  }
  /** Ends the animation and takes everything out of it. */
  empty(): void {
    this.kill()
    for (const part of [this.tracks, this.followers, this.after]) part.length = 0
    this.timeline = this.newTimeline()
  }
  changePace(from: number, to: number, seconds: number, end?: () => void): void {
    this.isWaiting = false
    this.timeline.changePace(from, to, seconds, end)
  }
}
