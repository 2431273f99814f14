// Moves a strip at an even speed, with a soft start and a soft end. The browser does it: no render, and nothing to measure on the way.

/** How often an endless strip comes round in either direction. */
const ROUNDS = 5000
/** From rest to full speed, in milliseconds. */
const SOFT = 1000

export interface Way {
  /** In pixels, from the first picture to the last or, where it is endless, to where the first one stands again. */
  distance: number
  isEndless: boolean
  /** For the whole way, in seconds. */
  duration: number
}

export class Glide {
  private animation: Animation | undefined
  private way: Way | undefined
  private speed = 0
  private wanted = 0
  private frame = 0
  private last = 0
  /** `onEnd` hears when it has come to an end of its way. */
  constructor(private readonly strip: HTMLElement, private readonly onEnd: () => void) {}

  /** Pixels that are behind. */
  get offset(): number {
    const { animation, way } = this
    if (!animation || !way) return 0
    const part = Number(animation.currentTime ?? 0) / (way.duration * 1000)
    return (way.isEndless ? part % 1 : Math.min(Math.max(part, 0), 1)) * Math.abs(way.distance)
  }

  start(way: Way, direction: 1 | -1): void {
    this.take(way, this.offset)
    const isAtEnd = !way.isEndless && (direction > 0 ? this.offset >= Math.abs(way.distance) - 0.5 : this.offset <= 0.5)
    if (isAtEnd) return
    this.move(direction)
  }
  stop(): void {
    if (this.wanted) this.move(0)
  }
  /** At once, to what the visitor has reached by keyboard. */
  show(way: Way, offset: number): void {
    this.wanted = this.speed = 0
    cancelAnimationFrame(this.frame)
    this.take(way, way.isEndless ? offset : Math.min(Math.max(offset, 0), Math.abs(way.distance)))
    this.animation!.pause()
  }
  clear(): void {
    cancelAnimationFrame(this.frame)
    this.animation?.cancel()
    this.animation = undefined
    this.speed = this.wanted = 0
  }

  private take(way: Way, offset: number): void {
    const { distance, isEndless, duration } = way
    const isSame = this.way?.distance === distance && this.way.isEndless === isEndless && this.way.duration === duration
    if (!this.animation || !isSame) {
      this.animation?.cancel()
      this.way = way
      const frames = [{ transform: 'translateX(0)' }, { transform: `translateX(${-distance}px)` }]
      this.animation = this.strip.animate(frames, {
        duration: duration * 1000, iterations: isEndless ? 2 * ROUNDS : 1, fill: 'both',
      })
      this.animation.pause()
      this.animation.onfinish = () => {
        this.wanted = this.speed = 0
        this.onEnd()
      }
    }
    const part = offset / Math.abs(distance)
    this.animation.currentTime = (isEndless ? ROUNDS + part : Math.min(part, 1)) * duration * 1000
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
    if (!this.speed) animation.pause()
    else {
      animation.playbackRate = this.speed
      if (animation.playState === 'paused') animation.play()
    }
    if (this.speed !== wanted) this.frame = requestAnimationFrame(this.follow)
  }
}
