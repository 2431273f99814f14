// Fades the volume of a video.
const easeOut = (part: number): number => Math.sin((part * Math.PI) / 2)
const easeIn = (part: number): number => 1 - Math.cos((part * Math.PI) / 2)

export class VolumeFade {
  /** The present volume during a fade. */
  value: number | undefined
  private frame = 0
  constructor(private readonly setVolume: (volume: number) => void) {}

  /** Starts a fade. If another one is running, it continues from there. */
  start(from: number, to: number, seconds: number): void {
    const begin = this.value ?? from
    this.stop()
    this.value = begin
    const ease = to > begin ? easeIn : easeOut
    const started = performance.now()
    const follow = (now: number): void => {
      const part = seconds > 0 ? Math.min(Math.max(0, now - started) / (seconds * 1000), 1) : 1
      this.value = part < 1 ? begin + (to - begin) * ease(part) : undefined
      this.setVolume(this.value ?? to)
      if (part < 1) this.frame = requestAnimationFrame(follow)
    }
    this.frame = requestAnimationFrame(follow)
  }
  stop(): void {
    cancelAnimationFrame(this.frame)
    this.value = undefined
  }
}
