// Leads elements to another look, which they keep: for site code, and for packages. Timelines share one clock, and write
// the elements' styles in each frame.
//
// Where they meet on an element, each value, such as its place from left to right, belongs to the one that was asked last.
// The others keep the rest, and go on. Who is back at his start gives the value back to what still plays there.
import { omitBy, partition } from 'es-toolkit'
import { easeOf } from './eases'
import { type Field, giveLook, isLasting, lookOf, smoothen } from './lasting'
import { Passage } from './passage'
import { lengthOf, SHORTEST, type Track } from './tracks'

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

/** How often a timeline runs: `repeat` is the number of further runs, and -1 stands for no end. */
export interface Repeats {
  /** Seconds before the first run. */
  delay?: number | undefined
  repeat?: number | undefined
  /** Seconds between two runs. */
  repeatDelay?: number | undefined
  /** Whether every second run goes backwards. */
  yoyo?: boolean | undefined
}

/** One movement of a value. Its way is known once its turn has come. */
interface Step extends Pick<Track, 'start' | 'duration'> {
  ease(share: number): number
  from: number | undefined
  to: number | ((before: number) => number) | undefined
  way?: readonly [from: number, to: number]
}
/** All that a timeline does with one value of an element. */
interface Line {
  element: HTMLElement
  field: Field
  steps: Step[]
}
function valueAt(time: number, { start, duration, ease, way: [from, to] = [0, 0] }: Step): number {
  const share = duration ? (time - start) / duration : 1
  return share <= 0 ? from : share >= 1 ? to : from + (to - from) * ease(share)
}

/** The timelines that were asked for each value. It belongs to the last one. */
const asked = new WeakMap<Element, Partial<Record<Field, readonly Timeline[]>>>()
const askedFor = ({ element, field }: Line): readonly Timeline[] => asked.get(element)?.[field] ?? []
const setAsked = ({ element, field }: Line, all: readonly Timeline[]): unknown =>
  asked.set(element, { ...asked.get(element), [field]: all })

const playing = new Set<Timeline>()
let [frame, last] = [0, 0]
/** After a longer stall, movements go on from where they were. In milliseconds. */
const [STALL, STEP] = [500, 33]
function playAll(now: number): void {
  const passed = Math.max(0, now - last)
  last = now
  for (const timeline of playing) {
    try {
      timeline.advance((passed > STALL ? STEP : passed) / 1000)
    } catch (error) {
      timeline.pause()
      reportError(error)
    }
  }
  frame = playing.size && requestAnimationFrame(playAll)
}

export class Timeline {
  tracks: readonly Track[] = []
  private lines: Line[] = []
  /** What passes over the elements, or turns them in 3D. It follows this timeline's time. */
  private passage: Passage | undefined
  /** The length of one run, in seconds. */
  private length = SHORTEST
  /** Below 0, it waits for its first run. */
  private time: number
  /** 1 is the normal speed. Below 0, it goes back. */
  private pace = 1
  private nextPace: ((seconds: number) => void) | undefined
  constructor(
    /** Whoever made the timeline may change them. */
    private readonly callbacks: Callbacks = {},
    private readonly repeats: Repeats = {},
  ) {
    this.time = -(repeats.delay || 0)
  }

  /**
   * Adds movements that start together: at the end of the present ones, or at `position`. That is a time in seconds, or a
   * distance from that end, like "-=0.5". A timeline that plays goes on from where it is.
   */
  add(tracks: readonly Track[], position?: number | string): void {
    const start = placeFor(lengthOf(this.tracks), position)
    const placed = tracks.map(track => ({ ...shown(track), start: start + track.start }))
    for (const track of placed) {
      for (const field of fieldsOf(track)) if (stays(track, field)) this.addStep(track, field)
    }
    this.hold([...this.tracks, ...placed])
  }
  private hold(tracks: readonly Track[]): void {
    this.tracks = tracks
    this.length = lengthOf(tracks) || SHORTEST
    const passing = tracks.map(withoutLasting).filter(track => fieldsOf(track).length)
    this.passage?.clear()
    this.passage = passing.length ? new Passage(passing, {}, { isPaused: true }) : undefined
  }
  private addStep({ element, from = {}, to = {}, ...track }: Track, field: Field): void {
    let line = this.lines.find(one => one.element === element && one.field === field)
    if (!line) this.lines.push((line = { element: element as HTMLElement, field, steps: [] }))
    const [given, goal] = [from[field], to[field]]
    line.steps.push({
      ...track,
      ease: easeOf(track.ease, track.easeParams),
      from: given === undefined ? given : Number(given),
      to: typeof goal === 'boolean' ? Number(goal) : goal,
    })
    line.steps.sort((one, other) => one.start - other.start)
  }

  /** From the start of one run to that of the next. */
  private get turn(): number {
    return this.length + (this.repeats.repeatDelay ?? 0)
  }
  private get runs(): number {
    const { repeat = 0 } = this.repeats
    return repeat < 0 ? Infinity : repeat + 1
  }
  /** The length of all runs together. There is no pause after the last one. */
  get duration(): number {
    return (this.runs - 1 && this.turn * (this.runs - 1)) + this.length
  }
  /** The share that has been played, from 0 to 1. An endless timeline never gets further than its start. */
  get progress(): number {
    return Math.max(this.time, 0) / this.duration
  }
  /** Seconds since the start of the present run. With `yoyo`, every second one goes back. */
  get place(): number {
    const { time, turn, length } = this
    const run = Math.min(Math.max(Math.floor(time / turn + ROUNDING), 0), this.runs - 1)
    const passed = Math.min(time - run * turn, length)
    return this.repeats.yoyo && run % 2 ? length - passed : passed
  }
  private get isAtStart(): boolean {
    return this.place < ROUNDING
  }
  private get isPlaying(): boolean {
    return playing.has(this)
  }
  get isReversed(): boolean {
    return this.pace < 0
  }
  /** 1 if the timeline plays forwards, -1 if backwards, 0 if it doesn't play. */
  get direction(): number {
    return this.isPlaying ? Math.sign(this.pace) : 0
  }

  play(): void {
    if (!this.isPlaying && this.time >= this.duration) return
    if (!this.isPlaying && !this.time) this.callbacks.onStart?.(this)
    this.move(1)
  }
  reverse(): void {
    if (this.time > 0) return this.move(-1)
    // It was started in this very moment.
    if (this.isPlaying) this.end('onReverseComplete')
  }
  private move(pace: number): void {
    this.pace = pace
    playing.add(this)
    if (!frame) {
      last = performance.now()
      frame = requestAnimationFrame(playAll)
    }
    this.draw(true)
  }
  /** Stops. The elements stay as they are. */
  pause(): void {
    if (playing.delete(this)) for (const { element, field } of this.lines) smoothen(element, field, false)
    this.nextPace = undefined
  }
  /** `progress` is a share of the whole length, or of one run if there is no end. */
  seek(progress: number): void {
    const { duration, length } = this
    this.time = Math.min(Math.max(progress, 0), 1) * (Number.isFinite(duration) ? duration : length)
    this.draw(true)
    if (this.isAtStart && !this.isPlaying) this.giveBack()
    this.callbacks.onUpdate?.(this)
  }
  /** Ends the timeline for good. The elements keep their present look. */
  kill(): void {
    const { isPlaying } = this
    this.pause()
    if (isPlaying) this.callbacks.onInterrupt?.(this)
  }
  /** Takes everything out of the timeline, and all that it has changed off the page. */
  clear(): void {
    const { isPlaying } = this
    this.pause()
    for (const { element, field } of this.lines.filter(this.has)) giveLook(element, field)
    this.giveBack()
    this.lines = []
    this.hold([])
    this.time = 0
    if (isPlaying) this.callbacks.onInterrupt?.(this)
  }
  /** Leaves an element to itself. */
  release(element: Element): void {
    const [released, rest] = partition(this.lines, line => line.element === element)
    for (const line of released) smoothen(line.element, line.field, false)
    this.lines = rest
    this.hold(this.tracks.filter(track => track.element !== element))
  }

  /** Changes the speed evenly. 0 is a stop. */
  changePace(from: number, to: number, duration: number, end?: () => void): void {
    let passed = 0
    this.nextPace = seconds => {
      passed += seconds
      const share = duration ? Math.min(passed / duration, 1) : 1
      this.pace = from + (to - from) * share
      if (share < 1) return
      this.nextPace = undefined
      end?.()
    }
    this.move(from)
  }

  /** Called in each frame. */
  advance(seconds: number): void {
    this.nextPace?.(seconds)
    const { time } = this
    this.time = Math.min(Math.max(time + seconds * this.pace, Math.min(time, 0)), this.duration)
    if (time < 0 && this.time >= 0) this.callbacks.onStart?.(this)
    this.draw()
    this.callbacks.onUpdate?.(this)
    if (this.direction > 0 && this.time === this.duration) this.end('onComplete')
    if (this.direction < 0 && !this.time) this.end('onReverseComplete')
  }
  private end(name: 'onComplete' | 'onReverseComplete'): void {
    this.pause()
    if (this.isAtStart) this.giveBack()
    else if (this.place === this.length) this.passage?.finish()
    this.callbacks[name]?.(this)
  }

  private readonly has = (line: Line): boolean => askedFor(line).at(-1) === this
  /** What has ended begins anew when it is asked again. */
  private othersOn(line: Line): readonly Timeline[] {
    return askedFor(line).filter(one => one !== this && one.isPlaying)
  }
  private take(line: Line): void {
    setAsked(line, [...this.othersOn(line), this])
  }
  private giveBack(): void {
    for (const line of this.lines.filter(this.has)) {
      const others = this.othersOn(line)
      setAsked(line, others)
      others.at(-1)?.draw()
    }
  }

  /** Writes what belongs to this timeline. Who has just been asked gets what he has moved before. */
  private draw(isAsked = false): void {
    const { place, passage } = this
    passage?.seek(place / passage.duration)
    if (isAsked) for (const line of this.lines) if (line.steps[0]!.way) this.take(line)
    // All looks are read before the first one changes. Otherwise, the browser would compute styles again for each of them.
    const steps = this.lines.map(line => this.stepAt(place, line))
    this.lines.forEach((line, at) => {
      const [step, { element, field }] = [steps[at]!, line]
      if (!step.way || !this.has(line)) return
      giveLook(element, field, valueAt(place, step))
      if (this.isPlaying) smoothen(element, field, true)
    })
  }
  private stepAt(place: number, line: Line): Step {
    const { element, field, steps } = line
    // What says where it begins shows that from the start.
    const begun = steps.filter(({ start, from }, at) => start <= place + ROUNDING || (!at && from !== undefined))
    begun.forEach((step, at) => {
      if (step.way) return
      const former = this.has(line) ? begun[at - 1] : undefined
      const before = former ? valueAt(step.start, former) : lookOf(element, field)
      const { from = before, to = before } = step
      step.way = [from, typeof to === 'function' ? to(from) : to]
      if (!at) this.take(line)
    })
    return begun.at(-1) ?? steps[0]!
  }
}

/** Lets timelines that play leave an element where it is. */
export const releaseFromTimelines = (element: Element): void => playing.forEach(timeline => timeline.release(element))

function placeFor(end: number, position: number | string | undefined): number {
  const [, sign, amount] = /^([+-])=(.+)$/.exec(String(position)) ?? []
  return Math.max(0, amount ? end + Number(sign + amount) : Number(position ?? end) || 0)
}

/** Sums of seconds are hardly ever exact. */
const ROUNDING = 1e-6
/** What has left is hidden, and not only transparent. */
const shown = (track: Track): Track =>
  track.passes && track.to?.opacity ? { ...track, to: { ...track.to, isHidden: false } } : track
const fieldsOf = ({ from, to }: Track): string[] => Object.keys({ ...from, ...to })
/** What passes gives an element no other place or size. But once it has brought the element into sight, that stays. */
const stays = ({ passes }: Track, field: string): field is Field =>
  isLasting(field) && (!passes || field === 'opacity' || field === 'isHidden')
const withoutLasting = (track: Track): Track => ({
  ...track,
  from: omitBy(track.from ?? {}, (_, field) => stays(track, field)),
  to: omitBy(track.to ?? {}, (_, field) => stays(track, field)),
})
