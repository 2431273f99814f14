// Slides a row of pictures at an even speed, with a soft start and end. It is an animation of the browser, which needs
// no rendering or measuring.

/** How many times an endless row can go round in each direction. */
const ROUNDS = 5000
/** Milliseconds until the row has its full speed. */
const SOFT = 1000
/**
 * Milliseconds between changes that make the browser load pictures that come near. It doesn't check that while only an
 * animation runs.
 */
const LOOK = 250

/** The lowest speed, in pixels per second. A slower row would seem to stand still. */
const SLOWEST = 60
/**
 * The speed in pixels per second. The owner's setting is in pixels per frame, of which there are 60 per second. On many
 * sites it is 0.05 or missing.
 */
export const glideSpeed = (maxSpeed = 0): number => Math.max(60 * maxSpeed, SLOWEST)

export interface Way {
  /**
   * The length of the way in pixels, to the last picture or, in an endless row, to the repetition of the first one. It
   * is negative if the row moves to the right.
   */
  distance: number
  isEndless: boolean
  /** The duration of the whole way, in seconds. */
  duration: number
}

export interface Place {
  way: Way
  offset: number
}

export class Glide {
  private animation: Animation | undefined
  private way: Way = { distance: 0, isEndless: false, duration: 1 }
  /** The offset while the row doesn't move. */
  private place = 0
  private speed = 0
  private wanted: -1 | 0 | 1 = 0
  private frame = 0
  private looks: ReturnType<typeof setInterval> | undefined
  private last = 0
  /** `onEnd` is called when the row has reached an end. */
  constructor(
    private readonly strip: HTMLElement,
    private readonly onEnd: () => void,
  ) {}

  /** The number of pixels by which the row has moved. */
  get offset(): number {
    if (!this.animation) return this.place
    const part = Number(this.animation.currentTime ?? 0) / (this.way.duration * 1000)
    return (this.way.isEndless ? part % 1 : Math.min(Math.max(part, 0), 1)) * Math.abs(this.way.distance)
  }

  /** What `show` needs to bring the row back here. */
  get standing(): Place {
    return { way: this.way, offset: this.offset }
  }

  start(way: Way, direction: 1 | -1): void {
    const { offset } = this
    const isAtEnd = direction > 0 ? offset >= Math.abs(way.distance) - 0.5 : offset <= 0.5
    if (isAtEnd && !way.isEndless) return
    this.take(way, offset)
    this.move(direction)
  }
  stop(): void {
    if (this.wanted) this.move(0)
  }
  /** The way has become longer or shorter. Only a row that stands beyond its end is brought back, and only that far. */
  keepWithin(way: Way): void {
    if (this.offset > Math.abs(way.distance)) this.show(way, this.offset)
    else if (this.wanted) this.start(way, this.wanted)
  }
  /** Moves to an offset without an animation. */
  show(way: Way, offset: number): void {
    const length = Math.abs(way.distance)
    this.rest()
    this.way = way
    const turned = (offset + length) % length
    // The result can be a little below a whole round. Then only the copies of the pictures would be in view.
    const isWholeRound = length - turned < 1
    this.place = way.isEndless ? (isWholeRound ? 0 : turned) : Math.min(Math.max(offset, 0), length)
    this.writePlace()
  }
  clear(): void {
    cancelAnimationFrame(this.frame)
    clearInterval(this.looks)
    this.animation?.cancel()
    this.animation = undefined
  }

  private take(way: Way, offset: number): void {
    const { distance, isEndless, duration } = way
    const isSame = this.way.distance === distance && this.way.isEndless === isEndless && this.way.duration === duration
    if (this.animation && isSame) return
    this.animation?.cancel()
    this.way = way
    const frames = [{ transform: 'translateX(0)' }, { transform: `translateX(${-distance}px)` }]
    const animation = this.strip.animate(frames, {
      duration: duration * 1000,
      iterations: isEndless ? 2 * ROUNDS : 1,
      fill: 'both',
    })
    animation.pause()
    animation.currentTime = ((isEndless ? ROUNDS : 0) + Math.min(offset / Math.abs(distance), 1)) * duration * 1000
    animation.onfinish = () => {
      this.rest()
      this.onEnd()
    }
    this.animation = animation
    clearInterval(this.looks)
    this.looks = setInterval(() => requestAnimationFrame(() => {}), LOOK)
  }

  private move(direction: -1 | 0 | 1): void {
    this.wanted = direction
    this.last = performance.now()
    cancelAnimationFrame(this.frame)
    this.frame = requestAnimationFrame(this.follow)
  }
  private readonly follow = (now: number): void => {
    const { animation, wanted } = this
    if (!animation) return
    const change = Math.max(0, now - this.last) / SOFT
    this.last = now
    this.speed = wanted > this.speed ? Math.min(wanted, this.speed + change) : Math.max(wanted, this.speed - change)
    if (!this.speed && !wanted) return this.rest()
    // Setting `playbackRate` at each frame would keep the animation from starting until the row has its full speed.
    animation.updatePlaybackRate(this.speed)
    if (this.speed && animation.playState === 'paused') animation.play()
    if (this.speed !== wanted) this.frame = requestAnimationFrame(this.follow)
  }

  /** Ends the animation, and keeps the offset as a style. */
  private rest(): void {
    this.place = this.offset
    this.wanted = this.speed = 0
    this.writePlace()
    this.clear()
  }
  private writePlace(): void {
    this.strip.style.transform = `translateX(${-this.place * Math.sign(this.way.distance)}px)`
  }
}
