// Collects events into batches. A batch is sent when no more events come, after five seconds, or when the visitor
// leaves.
import { debounce } from 'es-toolkit'
import { globalScope } from './environment'
import type { Fields, SendContext } from './publishers'

export interface Batch {
  /** Milliseconds since it was opened. */
  dt: number
  e: { dt: number; f: Fields; context: SendContext }[]
}
type FlushHandler = (batch: Batch) => unknown

/** The longest time, in milliseconds, that a batch waits while new events keep coming. */
const LONGEST_WAIT = 5000

export class BiEventBuffer {
  private start = Date.now()
  private entries: Batch['e'] = []
  private batch = opened()
  private handler: FlushHandler = batch => batch
  private readonly flushLater: ReturnType<typeof debounce<() => void>>

  constructor(delay: number) {
    this.flushLater = debounce(() => void this.flush(), delay)
    // Phones may end a hidden page without any other event.
    for (const event of ['pagehide', 'visibilitychange'])
      globalScope()['addEventListener']?.(event, () => void this.flush())
  }

  onFlush(handler: FlushHandler): this {
    this.handler = handler
    return this
  }

  feed(fields: Fields, context: SendContext): Promise<void> {
    const { promise } = this.batch
    const now = Date.now()
    this.entries.push({ dt: now - this.start, f: fields, context })
    if (now - this.start - this.entries[0]!.dt >= LONGEST_WAIT) void this.flush()
    else this.flushLater()
    return promise
  }

  async flush(): Promise<void> {
    if (!this.entries.length) return
    const { start, entries, batch } = this
    this.start = Date.now()
    this.entries = []
    this.batch = opened()
    this.flushLater.cancel()
    await this.handler({ dt: this.start - start, e: entries })
    batch.resolve()
  }
}

function opened(): { promise: Promise<void>; resolve: () => void } {
  let resolve = (): void => {}
  const promise = new Promise<void>(settle => (resolve = settle))
  return { promise, resolve }
}
