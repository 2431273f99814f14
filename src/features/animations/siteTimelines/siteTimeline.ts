// One timeline of site code. Steps can be added while it plays.
import { own } from '../../../helpers/records'
import type { Animator } from '../animator'
import { placeFor, type Repeats, Timeline, type Track } from '../timeline'

interface Step {
  duration?: number
  delay?: number
  to?: Record<string, number | string | undefined>
  [param: string]: unknown
}
type Listener = () => void
type Values = Record<string, number>

const relative = /^([+-])=(.+)$/
const positive = (degrees: number): number => ((degrees % 360) + 360) % 360
const turns: Record<string, (way: number) => number> = {
  cw: positive,
  ccw: way => -positive(-way),
  short: way => positive(way + 180) - 180,
}

/** The end value of a field. A relative one like "+=30" is added to the value before the step. */
function endOf(field: string, value: number | string, direction: unknown, before: number): number {
  const [, sign, amount] = relative.exec(String(value)) ?? []
  if (amount) return before + Number(sign + amount)
  const turn = field === 'rotation' ? own(turns, String(direction)) : undefined
  return turn ? before + turn(Number(value) - before) : Number(value)
}

export class SiteTimeline {
  private readonly listeners: Record<string, Listener | undefined> = {}
  private nextFrame: number | undefined
  private tracks: Track[] = []
  private timeline: Timeline | undefined
  private readonly ends = new Map<Element, Values>()
  constructor(
    private readonly animator: Animator,
    private readonly options: Repeats & { paused?: boolean },
    private readonly isCalm: boolean,
  ) {}

  /** Adds steps that start together: at `offset`, or at the end of the timeline. */
  add(elements: readonly HTMLElement[], steps: readonly Step[], offset?: number | string): void {
    const start = placeFor(this.tracks, offset)
    const added = elements.flatMap(element =>
      steps.flatMap(({ duration, delay, ...params }) =>
        this.animator.tracksOf([element], {
          name: 'TimelineAnimation',
          duration,
          delay,
          params: { ...params, to: this.resolved(element, params.to) },
        }),
      ),
    )
    this.tracks = [...this.tracks, ...added.map(track => ({ ...track, start: start + track.start }))]
    this.rebuild()
  }

  private resolved(element: Element, { direction, ...to }: NonNullable<Step['to']> = {}): Values {
    const before = this.ends.get(element) ?? {}
    const given = Object.entries(to).flatMap(([field, value]) =>
      value === undefined ? [] : [[field, endOf(field, value, direction, before[field] ?? 0)] as const],
    )
    const values = Object.fromEntries(given)
    this.ends.set(element, { ...before, ...values })
    return values
  }

  /** Replaces the running animations after a change. They continue at the same time, and no listener is called. */
  private rebuild(): void {
    const before = this.timeline
    const time = before ? before.progress * before.duration : 0
    const direction = before?.direction
    before?.clear()
    const end = (name: string) => (): void => {
      if (this.nextFrame !== undefined) this.update()
      this.tell(name)
    }
    const callbacks = { onComplete: end('onComplete'), onReverseComplete: end('onReverseComplete') }
    this.timeline = new Timeline(this.tracks, callbacks, true, this.options)
    if (time) this.timeline.seek(time / (this.timeline.duration || 1))
    if (!before && !this.options.paused) this.play()
    else if (direction) this.timeline[direction > 0 ? 'play' : 'reverse']()
  }

  listen(name: string, listener: Listener | undefined): void {
    this.listeners[name] = listener
    this.follow()
  }
  private tell(name: string): void {
    this.listeners[name]?.()
  }
  /** Calls the listener for updates in each frame. Without one, the browser plays everything by itself. */
  private follow(): void {
    if (this.nextFrame !== undefined || !this.listeners['onUpdate'] || !this.timeline?.direction) return
    this.nextFrame = requestAnimationFrame(() => {
      this.update()
      this.follow()
    })
  }
  private update(): void {
    this.stopFollowing()
    this.tell('onUpdate')
  }
  private stopFollowing(): void {
    if (this.nextFrame !== undefined) cancelAnimationFrame(this.nextFrame)
    this.nextFrame = undefined
  }

  play(): void {
    const { progress = 1 } = this.timeline ?? {}
    if (progress >= 1) return
    if (progress === 0) this.tell('onStart')
    if (this.isCalm) return this.jump(1, 'onComplete')
    this.timeline!.play()
    this.follow()
  }
  playReverse(): void {
    if (!this.timeline?.progress) return
    if (this.isCalm) return this.jump(0, 'onReverseComplete')
    this.timeline.reverse()
    this.follow()
  }
  private jump(progress: number, end: string): void {
    this.seek(progress)
    this.tell('onUpdate')
    this.tell(end)
  }
  pause(): void {
    this.timeline?.pause()
  }
  seek(progress: number): void {
    this.timeline?.seek(progress)
  }
  clear(): void {
    const isInterrupted = Boolean(this.timeline?.direction)
    this.stopFollowing()
    this.timeline?.clear()
    this.timeline = undefined
    this.tracks = []
    this.ends.clear()
    if (isInterrupted) this.tell('onInterrupt')
  }
}
