// An animation as external packages know it. It starts by itself, unless it was put into a sequence or is paused.
import { easeOf } from '../../features/animations/eases'
import { type Frame, properties } from '../../features/animations/frames'
import { Timeline, type Track } from '../../features/animations/timeline'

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

const endOf = (parts: readonly { start: number; duration: number }[]): number =>
  Math.max(0, ...parts.map(({ start, duration }) => start + duration))
const moved = <T extends { start: number }>(parts: readonly T[], by: number): T[] =>
  parts.map(part => ({ ...part, start: part.start + by }))

/** The state of an element at rest, as far as it isn't 0. */
const resting: Frame = { opacity: 1, scaleX: 1, scaleY: 1, size: 1 }
/**
 * Notes where each element's movements begin. An animation leaves its styles on the elements, so the next run couldn't
 * find that out.
 */
function fixStarts(tracks: Track[]): void {
  const known = new Map<Element, Set<string>>()
  for (const [at, { element, from = {}, to = {} }] of tracks.entries()) {
    const fields = known.get(element) ?? new Set(Object.keys(from))
    known.set(element, fields)
    const own: Frame = Object.assign({}, ...Object.values(properties).map(one => one.own?.(element as HTMLElement)))
    const missing = Object.keys(to).filter(field => !fields.has(field) && !(field in from)) as (keyof Frame)[]
    const begin = Object.fromEntries(missing.map(field => [field, own[field] ?? resting[field] ?? 0]))
    if (missing.length) tracks[at] = { ...tracks[at]!, from: { ...begin, ...from } }
    for (const field of Object.keys(to)) fields.add(field)
  }
}

export class Played {
  private readonly tracks: Track[] = []
  private readonly followers: Follower[] = []
  private readonly begun = new Set<Follower>()
  private readonly after: (() => void)[] = []
  private readonly labels = new Map<string, number>()
  private readonly listeners = new Map<string, () => unknown>()
  private timeline: Timeline | undefined
  private isWaiting = true
  /** Whether the timeline is over. The elements have its styles then, so another run needs a new one. */
  private hasEnded = false

  constructor(
    score: Score,
    private readonly options: PlayedOptions = {},
  ) {
    for (const [name, listener] of Object.entries(options.callbacks ?? {})) this.eventCallback(name, listener)
    this.append(score, options.delay ?? 0)
    if (!options.paused) queueMicrotask(() => this.isWaiting && this.play())
  }

  /** The length of one run, in seconds. */
  duration(): number {
    return endOf([...this.tracks, ...this.followers])
  }
  /** Puts another animation into this one. `position` is a time, a label, or a distance from the end or a label. */
  insert(other: Played, position: number | string = '+=0'): void {
    other.isWaiting = false
    other.timeline?.clear()
    const { tracks, followers, after } = other
    this.append({ tracks, followers, after }, this.timeOf(position))
  }
  private append({ tracks, followers = [], after = [] }: Score, at: number): void {
    this.tracks.push(...moved(tracks, at))
    this.followers.push(...moved(followers, at))
    this.after.push(...after)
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

  private start(isPaused: boolean): Timeline {
    this.isWaiting = false
    if (!this.timeline) fixStarts(this.tracks)
    // An element that isn't on the page gives the timeline its length, also where nothing moves.
    const pace: Track = {
      element: document.createElement('i'),
      from: { opacity: 1 },
      start: 0,
      duration: this.duration(),
    }
    const end = (name: string) => (): void => {
      this.follow()
      this.hasEnded = true
      this.timeline!.settle()
      for (const act of this.after) act()
      this.tell(name)
    }
    this.hasEnded = false
    this.timeline = new Timeline(
      [...this.tracks, pace],
      {
        onStart: () => this.tell('onStart'),
        onComplete: end('onComplete'),
        onReverseComplete: end('onReverseComplete'),
        onInterrupt: () => this.tell('onInterrupt'),
      },
      isPaused,
      this.options,
    )
    return this.timeline
  }
  /** The timeline, for calls that steer it. It is made on the first one, and anew after its end. */
  private get steered(): Timeline {
    if (this.timeline && !this.hasEnded) return this.timeline
    const wasAtEnd = this.hasEnded
    const timeline = this.start(true)
    if (wasAtEnd) timeline.seek(1)
    return timeline
  }
  /** Writes the values that the browser doesn't animate, as long as the timeline moves. */
  private follow(): void {
    const { progress = 1, direction = 0, duration: whole = 0 } = this.timeline ?? {}
    const [length, passed] = [this.duration(), progress * whole]
    // Each run begins with the first values.
    const time = passed < whole ? passed % (length + (this.options.repeatDelay ?? 0) || 1) : length
    for (const follower of this.followers) {
      const { start, duration, ease, write } = follower
      // On the way back, a value must be exactly as it was.
      if (time >= start) write(easeOf(ease)(duration ? Math.min((time - start) / duration, 1) : 1))
      else if (this.begun.has(follower)) write(0)
      if (time >= start) this.begun.add(follower)
      else this.begun.delete(follower)
    }
    this.tell('onUpdate')
    if (direction) requestAnimationFrame(() => this.follow())
  }

  play(): this {
    if (this.timeline && !this.hasEnded) this.timeline.play()
    else this.start(false)
    this.follow()
    return this
  }
  reverse(): this {
    this.steered.reverse()
    this.follow()
    return this
  }
  pause(): this {
    this.steered.pause()
    return this
  }
  /** Sets the share that has been played, or returns it. */
  progress(share?: number): number | this {
    if (share === undefined) return this.timeline?.progress ?? 0
    this.steered.seek(share)
    this.follow()
    return this
  }
  isActive(): boolean {
    return Boolean(this.timeline?.direction)
  }
  /** Ends the animation. The elements keep their present look, or that at `progress`. */
  kill(progress?: number): void {
    this.isWaiting = false
    if (progress !== undefined) this.progress(progress)
    this.timeline?.settle()
  }
  /** Ends the animation and takes everything out of it. */
  empty(): void {
    this.kill()
    for (const part of [this.tracks, this.followers, this.after]) part.length = 0
    this.timeline = undefined
  }
  changePace(from: number, to: number, seconds: number, end?: () => void): void {
    this.steered.changePace(from, to, seconds, end)
    this.follow()
  }
}
