// A context of site code, as the viewer speaks with it: with the worker in which the code of a page runs.

import type { CodeEvent, ToSiteCode } from '../../frames/protocol'
import { rareSettings } from '../../helpers/rareSettings'
import { isRecord } from '../../helpers/records'
import { kept } from '../../view-model/input/inputModel'
import type { Channel } from './channel'
import type { ComponentRecord } from './model/components'

type Updates = Record<string, Record<string, unknown>>

/** A message of a worker, and its context. */
export interface Heard {
  context: CodeContext
  event: MessageEvent
  message: Message
}
/** Nobody has checked its fields. */
export interface Message {
  intent?: string
  type?: string
  contextId?: string
  workerId?: string
  callbackId?: unknown
  compId?: string
  command?: string
  data?: any
  appDefId?: string
}

/** Events of the browser that are noted before the code is there, and the actions that they start. */
export const actOf: Readonly<Record<string, string>> = {
  click: 'click',
  keydown: 'keyPress',
  input: 'onInput',
  change: 'change',
}

export class CodeContext {
  isStarted = false
  /** In the editor's live preview, what it was started for: see `livePreview.ts`. */
  round: object | undefined
  /** Whether the code has come to its end, or waits for the visitor. From then on, it answers him. */
  hasRun = false
  hasFailed = false
  private begunAt = -Infinity
  /** Whether the code may still be making its first changes. Some never says that it has made them. */
  get isBeginning(): boolean {
    return !this.hasRun && performance.now() - this.begunAt < rareSettings.siteCodePatience
  }
  /** The components as site code knows them. */
  readonly known = new Map<string, Partial<ComponentRecord>>()
  /** Where the calls of site code arrive, once their turn has come. */
  readonly calls = new Calls((message, moved) => this.pass(message as object, moved))
  private updates: Updates | undefined
  private runs: CodeEvent[] | undefined
  private readonly ends: (() => void)[] = []

  constructor(
    readonly id: string,
    /** The page that the context serves. */
    readonly root: string,
    private readonly channel: Channel,
  ) {}

  tell(message: ToSiteCode): void {
    this.channel.sendMessage(message)
  }
  /** For answers, and for partners who speak with the worker directly. */
  pass(message: object, moved?: readonly Transferable[]): void {
    this.channel.sendMessage(message, moved)
  }

  /** What comes before the code has started waits here. */
  private waiting: Heard[] = []
  private hear: (heard: Heard) => void = () => {}
  listen(hear: (heard: Heard) => void, onFault: (error: Error) => void): void {
    this.hear = hear
    const end = this.channel.listen(event => {
      const heard = { context: this, event, message: isRecord(event.data) ? event.data : {} }
      if (this.isStarted) hear(heard)
      else this.waiting.push(heard)
    })
    this.atEnd(end)
    this.channel.onFault(onFault)
  }

  begin(): void {
    this.isStarted = true
    this.begunAt = performance.now()
    this.flush()
    this.waiting.splice(0).forEach(this.hear)
  }

  /** For a partner who speaks with the worker directly. */
  alsoHear(hear: (event: MessageEvent) => void): void {
    this.channel.listen(hear)
  }

  /** What has to end with the context. */
  atEnd(act: () => void): void {
    this.ends.push(act)
  }
  end(): void {
    this.isStarted = false
    for (const act of this.ends) act()
  }

  /** The last value of a task wins. */
  update(compId: string, name: string, value: unknown): void {
    this.schedule()
    ;((this.updates ??= {})[compId] ??= {})[name] = value
  }

  run(run: CodeEvent): void {
    this.schedule()
    ;(this.runs ??= []).push(run)
  }
  /** When the code has last heard of what the visitor does, by action and component. */
  readonly acts = new Map<string, number>()
  noteAct(action: string, compId: string): void {
    if (Object.values(actOf).includes(action)) this.acts.set(`${action} ${compId}`, performance.now())
  }

  /** Calls that came while the page's code could still lead the visitor on: see `siteApi/ways.ts`. */
  readonly redirects = new WeakSet<object>()

  private schedule(): void {
    if (!this.updates && !this.runs) queueMicrotask(() => this.flush())
  }

  /** Site code must know the new values before it hears of the event that has brought them. */
  private flush(): void {
    // The functions of handlers from the editor come with the start.
    if (!this.isStarted) return
    const [updates, runs] = [this.updates, this.runs ?? []]
    this.updates = undefined
    this.runs = undefined
    const shared = { contextId: this.root, intent: 'QUV_CODE' } as const
    if (updates) this.tell({ ...shared, type: 'update', updates })
    for (const run of runs) this.tell({ ...shared, type: 'quv_code_run_user_function', ...run })
  }
}

/** A place for calls that speaks like a worker: `answerCalls` needn't know that they have waited for their turn. */
class Calls extends EventTarget {
  constructor(readonly postMessage: (message: unknown, moved?: readonly Transferable[]) => void) {
    super()
  }
  take({ data, ports }: MessageEvent): void {
    this.dispatchEvent(new MessageEvent('message', { data, ports: [...ports] }))
  }
  /** What waits until the page is drawn. */
  private readonly kept: MessageEvent[] = []
  keep(event: MessageEvent): void {
    this.kept.push(event)
  }
  takeKept(): void {
    for (const event of this.kept.splice(0)) this.take(event)
  }
}

class CodeContexts {
  private readonly all = new Map<string, CodeContext>()
  /** Whether what site code has asked for is being done right now. */
  isApplying = false

  /** That of the page on which the visitor has landed. */
  first: CodeContext | undefined

  add(context: CodeContext): void {
    this.all.set(context.id, context)
    this.first ??= context
  }
  byId = (id: string | undefined): CodeContext | undefined => (id === undefined ? undefined : this.all.get(id))
  ofRoot = (root: string | undefined): CodeContext | undefined => [...this.all.values()].find(one => one.root === root)
  each = (): CodeContext[] => [...this.all.values()]
  keepOnly(ids: readonly string[]): void {
    for (const [id, context] of this.all) {
      if (ids.includes(id)) continue
      context.end()
      this.all.delete(id)
    }
  }
}

export const codeContexts = kept(() => new CodeContexts())
