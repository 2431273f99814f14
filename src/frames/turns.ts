// Gives each window a small share of the page's time. Otherwise one that never stops talking could take the page away.

/** The part of the page's time that a window may use for long, and how much at once, in milliseconds. */
const [SHARE, AT_ONCE] = [0.1, 1000]
/**
 * The longest pause. On slow phones each message can take a second, and one that waits behind twenty others has twenty
 * pauses before it.
 */
const LONGEST_PAUSE = 200
/** How long one task may take. */
const TASK = 8
/** So many messages of a window can wait for its next turn. Of more, the newest count. */
const MOST = 1000

const now = (): number => performance.now()
const pause = (delay: number): Promise<void> => new Promise(resolve => setTimeout(resolve, delay))

/** What follows from a message, such as a new layout, happens in microtasks right after it. */
async function whatFollows(): Promise<void> {
  for (let step = 0; step < 10; step++) await undefined
}

export class Turns {
  private readonly waiting: (() => void)[] = []
  private isLate = false
  private isMeasuring = false
  /** When the window has its whole share again. */
  private whole = 0

  /** Acts now, or in a later turn of this window. */
  take(act: () => void): void {
    if (!this.isLate && !this.rest()) return void this.spend(act)
    this.waiting.push(act)
    if (this.waiting.length > MOST) this.waiting.shift()
    if (!this.isLate) void this.catchUp()
  }

  /** The milliseconds until the next turn. */
  private rest(): number {
    return Math.max(0, this.whole - now() - AT_ONCE / SHARE)
  }

  private async catchUp(): Promise<void> {
    this.isLate = true
    while (this.waiting.length) {
      await pause(this.rest())
      await this.spend(() => {
        const end = now() + TASK
        while (this.waiting.length && now() < end) this.waiting.shift()!()
      })
    }
    this.isLate = false
  }

  private async spend(act: () => void): Promise<void> {
    const start = now()
    act()
    // What came before the viewer is read in one task, and so measured once.
    if (this.isMeasuring) return
    this.isMeasuring = true
    await whatFollows()
    this.isMeasuring = false
    const end = now()
    const whole = Math.max(this.whole, start) + (end - start) / SHARE
    this.whole = Math.min(whole, end + AT_ONCE / SHARE + LONGEST_PAUSE)
  }
}
