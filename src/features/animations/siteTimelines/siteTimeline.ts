// One timeline of site code. Steps can be added while it plays.
import type { Animator } from '../animator'
import { type Callbacks, type Repeats, Timeline } from '../timeline'

interface Step {
  duration?: number
  delay?: number
  to?: Record<string, number | string | undefined>
  [param: string]: unknown
}

export class SiteTimeline {
  /**
   * The timeline receives this object once, in the constructor. listen() changes the same object
   * later, so it must not be replaced.
   */
  private readonly listeners: Callbacks = {}
  private readonly timeline: Timeline
  constructor(
    private readonly animator: Animator,
    private readonly options: Repeats & { paused?: boolean },
    private readonly isCalm: boolean,
  ) {
    this.timeline = new Timeline(this.listeners, options)
  }

  /** Adds steps that start together: at `offset`, or at the end of the timeline. */
  add(elements: readonly HTMLElement[], steps: readonly Step[], offset?: number | string): void {
    // This is read before the new tracks are added, because afterwards the timeline is no longer
    // empty.
    const isFirst = !this.timeline.tracks.length
    const added = steps.flatMap(({ duration, delay, ...params }) =>
      this.animator.tracksOf(elements, { name: 'TimelineAnimation', duration, delay, params }),
    )
    this.timeline.add(added, offset)
    // Only the first steps start the timeline by themselves. Later ones don't call play(), so a
    // timeline that was paused stays so.
    if (isFirst && !this.options.paused) this.play()
  }

  /**
   * There is one listener for each name: a new one replaces the last, and undefined removes it.
   */
  listen(name: string, listener: (() => void) | undefined): void {
    this.listeners[name as keyof Callbacks] = listener
  }

  play(): void {
    if (!this.isCalm) return this.timeline.play()
    // Without motion the start is reported here, and only from progress 0.
    if (!this.timeline.progress) this.listeners.onStart?.(this.timeline)
    this.jump(1, 'onComplete')
  }
  playReverse(): void {
    if (!this.isCalm) return this.timeline.reverse()
    this.jump(0, 'onReverseComplete')
  }
  private jump(progress: number, end: keyof Callbacks): void {
    // Who is already at that end hears nothing: a second play() at progress 1 reports no second
    // completion.
    if (this.timeline.progress === progress) return
    this.seek(progress)
    this.listeners[end]?.(this.timeline)
  }
  pause(): void {
    this.timeline.pause()
  }
  seek(progress: number): void {
    this.timeline.seek(progress)
  }
  clear(): void {
    this.timeline.clear()
  }
}
