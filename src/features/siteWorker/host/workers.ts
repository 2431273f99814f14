// The workers of a page, one for each context. A spare one waits for the next page, which then needn't wait for it.
import { listen, tell } from '../../../frames/door'
import { isExternalUrl } from '../../../helpers/addresses/address'
import { markupPolicy } from '../../../helpers/markup/trustedMarkup'
import { patiently } from '../../../helpers/visitor/patience'
import { type Channel, line } from '../channel'

/** Workers of pages that were left have so many milliseconds to finish. */
const GRACE = 500

/** A worker must hear this before anything else. */
const FIRST = 'quv_code_worker_bootstrap'
/** The message after which it has all its programs. */
const LAST = 'quv_code_worker_load'
type FirstMessage = typeof FIRST | typeof LAST

export interface Running extends Channel {
  readonly end: () => void
}
interface WorkerChannel extends Running {
  /** Called when the worker's program didn't come. */
  onLack?: () => void
  /** Goes on with another worker, which hears all that the first one should have heard. */
  readonly goOn: (worker: Worker) => void
}

export class SiteWorkers {
  private readonly running = new Map<string, Running>()
  private spare: WorkerChannel | undefined
  private readonly scripts = new Map<string, ArrayBuffer>()
  /** Which first messages were sent, as "context type". Each worker gets each of them once in a round. */
  private readonly sent = new Map<string, number>()

  constructor(
    private readonly window: Window,
    private readonly address: string,
    /** In the editor's preview, a frame takes the place of the worker. */
    private readonly openFrame?: (contextId: string) => Running,
  ) {}

  /** The channel of a context. Its worker starts with the first call. */
  channelOf(contextId: string): Running {
    const known = this.running.get(contextId)
    if (known) return known
    const channel = this.openFrame?.(contextId) ?? this.take()
    this.running.set(contextId, channel)
    return channel
  }

  /** What the viewer has said before a worker got its programs, by context. */
  private readonly early = new Map<string, Parameters<Channel['sendMessage']>[]>()
  /** Late answers to code that has ended must not start it again. */
  private readonly ended = new Set<string>()
  /** For the viewer. Nothing starts before it is used. */
  connectionTo = (contextId: string): Channel & { __contextId: string } => ({
    sendMessage: (...message) => {
      if (this.ended.has(contextId)) return
      if (this.sent.has(`${contextId} ${LAST}`)) return this.channelOf(contextId).sendMessage(...message)
      this.early.set(contextId, [...(this.early.get(contextId) ?? []), message])
    },
    listen: hear => this.channelOf(contextId).listen(hear),
    onFault: hear => this.channelOf(contextId).onFault(hear),
    __contextId: contextId,
  })

  private take(): Running {
    const channel = this.next()
    // Where the program is there, but can't start, another try wouldn't help.
    channel.onLack = () => {
      delete channel.onLack
      void this.program().then(() => {
        if ([...this.running.values()].includes(channel)) channel.goOn(startWorker(this.address))
      })
    }
    return channel
  }

  /** Resolves when the server has the workers' program. Until then the visitor is told that something is missing. */
  private async program(): Promise<void> {
    const { window, address, running } = this
    const ask = async (): Promise<void> => {
      const { ok, status } = await window.fetch(address, { cache: 'reload' })
      if (!ok) throw new Error(`The program for site code could not be loaded. Status: ${status}`)
    }
    const patience = {
      get isMissed() {
        return running.size > 0
      },
    }
    await patiently(window, ask, patience)
  }

  /** The one that the page started early, the spare one, or a new one. */
  private next(): WorkerChannel {
    const { precreatedFeskWorker: early } = this.window
    delete this.window.precreatedFeskWorker
    if (early?.program === this.address) return channelTo(early)
    early?.terminate()
    const { spare } = this
    this.spare = undefined
    return spare ?? channelTo(startWorker(this.address))
  }

  prepareNext(): void {
    if (!this.running.size || this.spare) return
    const spare = channelTo(startWorker(this.address))
    this.spare = spare
    // The browser may be offline, or the program went with an older release: see `fesk-main/app/releases.ts`.
    spare.onFault(() => {
      if (this.spare !== spare) return
      this.spare = undefined
      this.window.dispatchEvent(new CustomEvent('quv-code-missing', { detail: this.address }))
    })
  }

  /** Sends a first message, unless this worker has it already. Returns whether it did. */
  sendOnce(contextId: string, type: FirstMessage, write: () => object, round = 1): boolean {
    const key = `${contextId} ${type}`
    if (this.sent.get(key) === round) return false
    this.sent.set(key, round)
    const channel = this.channelOf(contextId)
    channel.sendMessage(write())
    if (type === FIRST) for (const [url, bytes] of this.scripts) sendScript(channel, url, bytes)
    if (type === LAST) for (const said of this.early.get(contextId) ?? []) channel.sendMessage(...said)
    if (type === LAST) this.early.delete(contextId)
    return true
  }

  addScript(url: string, bytes: ArrayBuffer): void {
    this.scripts.set(url, bytes)
    for (const [id, channel] of this.running) if (this.sent.has(`${id} ${FIRST}`)) sendScript(channel, url, bytes)
  }

  /** Ends all workers but those of the given contexts. */
  keepOnly(contextIds: readonly string[]): void {
    for (const [contextId, channel] of this.running) {
      if (contextIds.includes(contextId)) continue
      this.running.delete(contextId)
      this.ended.add(contextId)
      this.early.delete(contextId)
      channel.sendMessage({ contextId, type: 'stop' })
      setTimeout(channel.end, GRACE)
    }
  }
}

/** Strict pages take only addresses that our policy has marked. */
function startWorker(address: string): Worker {
  const own = isExternalUrl(address) ? loaderOf(address) : address
  return new Worker(markupPolicy()?.createScriptURL(own) ?? own)
}
/** A developer's program is on another server. Pages can't start workers of such, but a worker can load them. */
const loaderOf = (address: string): string =>
  URL.createObjectURL(new Blob([`importScripts(${JSON.stringify(address)})`], { type: 'text/javascript' }))

/** The browser copies the bytes. They stay here for the next worker. */
const sendScript = (channel: Channel, url: string, script: ArrayBuffer): void =>
  channel.sendMessage({ type: 'script_import_message', url, script })

/** Hears the worker from its beginning. */
function channelTo(first: Worker): WorkerChannel {
  const [messages, faults] = [line<MessageEvent>(), line<Error>()]
  let worker = first
  /** What the worker was told before it has said anything. */
  let told: object[] | undefined = []
  const hear = (event: MessageEvent): boolean => {
    told = undefined
    messages.tell(event)
    return true
  }
  const follow = (): void => {
    worker.onerror = ({ message, filename, lineno }) => {
      const reason = message ? `${message} (${filename}:${lineno})` : 'The worker for site code could not start.'
      faults.tell(new Error(reason))
      if (!message && told) channel.onLack?.()
    }
    listen(worker, hear, 'early')
  }
  const channel: WorkerChannel = {
    sendMessage(message, moved) {
      // What was moved to a worker is gone with it.
      if (!moved) told?.push(message)
      tell(worker, message, undefined, moved)
    },
    listen: messages.listen,
    onFault: faults.listen,
    end: () => worker.terminate(),
    goOn(next) {
      worker = next
      follow()
      for (const message of told ?? []) tell(worker, message)
    },
  }
  follow()
  return channel
}
