// Collects the messages of workers, so that each burst of them changes the page once.

/** A burst ends after so many milliseconds without a message. */
const WAIT = 10
/** The longest burst. It grows while much is said, so that less is drawn in between. */
const [SHORTEST, LONGEST] = [10, 100]
const [FEW, MANY] = [5, 20]

export class Bursts<T> {
  private waiting: T[] = []
  private longest = LONGEST
  private latestEnd = 0
  private timer: ReturnType<typeof setTimeout> | undefined

  constructor(private readonly apply: (messages: readonly T[]) => void) {}

  add(message: T): void {
    const now = performance.now()
    if (!this.waiting.length) this.latestEnd = now + this.longest
    this.waiting.push(message)
    clearTimeout(this.timer)
    this.timer = setTimeout(() => this.end(), Math.min(WAIT, this.latestEnd - now))
  }

  private end(): void {
    const messages = this.waiting
    this.waiting = []
    if (messages.length < FEW) this.longest = Math.max(this.longest - 1, SHORTEST)
    if (messages.length > MANY) this.longest = Math.min(this.longest + 1, LONGEST)
    this.apply(messages)
  }
}
