// Moves a strip at an even speed, with a soft start and a soft end. The browser does it: no render, and nothing to
// measure on the way.

/** How often an endless strip comes round in either direction. */
const ROUNDS = 5000
/** From rest to full speed, in milliseconds. */
const SOFT = 1000
/**
 * While nothing but the strip moves, browsers don't look which pictures come near. A frame now and then has them do
 * so.
 */
const LOOK = 250

/** Below this a visitor sees nothing move, and takes the arrows for broken. */
const SLOWEST = 60
/** Pixels in a second. The owner chose pixels in a frame, of which there are 60. Many sites hold 0.05, or nothing. */
export const glideSpeed = (maxSpeed = 0): number => Math.max(60 * maxSpeed, SLOWEST)

export interface Way {
  /**
   * Pixels from the first picture to the last or, where it is endless, to where the first one stands again. Below 0 it
   * goes right.
   */
  distance: number
  isEndless: boolean
  /** For the whole way, in seconds. */
  duration: number
}

export class Glide {
  private animation: Animation | undefined
  private way: Way = { distance: 0, isEndless: false, duration: 1 }
  /** Where it rests. */
  private place = 0
  private speed = 0
  private wanted = 0
  private frame = 0
  private looks: ReturnType<typeof setInterval> | undefined
  private last = 0
  /** `onEnd` hears when it has come to an end of its way. */
  constructor(private readonly strip: HTMLElement, private readonly onEnd: () => void) {}

  /** Pixels that are behind. */
  get offset(): number {
    if (!this.animation) return this.place
    const part = Number(this.animation.currentTime ?? 0) / (this.way.duration * 1000)
    return (this.way.isEndless ? part % 1 : Math.min(Math.max(part, 0), 1)) * Math.abs(this.way.distance)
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
  /** At once, to what the visitor has reached by keyboard. */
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
    animation.playbackRate = this.speed
    if (this.speed && animation.playState === 'paused') animation.play()
    if (this.speed !== wanted) this.frame = requestAnimationFrame(this.follow)
  }

  /** A strip that rests needs no animation to hold it. */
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
