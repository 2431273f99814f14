// In the editor's preview, site code runs in hidden frames of other servers. A frame speaks like a worker. One frame can
// hold all contexts, or each has its own.
import { fromFrame, listen, tellFrame } from '../../../frames/door'
import { address } from '../../../helpers/addresses/address'
import { isRecord } from '../../../helpers/records'
import { line } from '../channel'
import type { Running } from './workers'

export interface FrameOptions {
  window: Window
  /** The page in the frame, and the program that it runs. */
  page: string
  worker: string
  isDebug: boolean
  /** Whether one frame holds all contexts. Its messages name theirs. */
  isShared: boolean
}
type Said = readonly [message: object, moved?: readonly Transferable[]]

const style =
  'position: fixed; left: 0; right: 0; top: 0; bottom: 0; width: 1px; height: 1px; background: transparent; border: 0'

class CodeFrame {
  private readonly element: HTMLIFrameElement
  private isReady = false
  private readonly waiting: Said[] = []
  /** What the frame says, by context. */
  private readonly lines = new Map<string, ReturnType<typeof line<MessageEvent>>>()
  private readonly endListening: () => void

  constructor(
    private readonly options: FrameOptions,
    private readonly contextId: string,
  ) {
    const { window, page, worker, isDebug, isShared } = options
    const src = address(page, [], { workerUrl: worker, isDebug, ...(isShared && { experimental: true }) })
    this.element = Object.assign(window.document.createElement('iframe'), { src, tabIndex: -1 })
    this.element.setAttribute('style', style)
    this.element.setAttribute('aria-hidden', 'true')
    if (!isShared) this.element.setAttribute('contextId', contextId)
    this.endListening = listen(window, event => this.hear(event))
    window.document.body.append(this.element)
  }

  say(...said: Said): void {
    if (!this.isReady) return void this.waiting.push(said)
    tellFrame(this.element, ...said)
    this.note('OUTGOING', said[0])
  }

  private hear(event: MessageEvent): boolean {
    // A frame keeps its window when it goes to another page.
    if (!fromFrame(event, this.element)) return false
    const message = isRecord(event.data) ? event.data : {}
    if (message['type'] === 'IFRAME_LOADED') {
      this.isReady = true
      for (const said of this.waiting.splice(0)) this.say(...said)
      return true
    }
    this.note('INCOMING', message)
    this.lineOf(this.options.isShared ? String(message['__messageContextId']) : this.contextId).tell(event)
    return true
  }

  lineOf(contextId: string) {
    const known = this.lines.get(contextId) ?? line<MessageEvent>()
    this.lines.set(contextId, known)
    return known
  }

  /** Developers can read along. Tokens and stored values are left out. */
  private note(direction: 'INCOMING' | 'OUTGOING', message: object): void {
    const { isDebug, window } = this.options
    if (!isDebug) return
    const log = ((window as { iframeMessages?: object[] }).iframeMessages ??= [])
    const text = JSON.stringify(message, (name, value: unknown) => {
      if (secrets.includes(name)) return '***'
      return typeof value === 'string' ? value.replace(signedInstance, '$1***') : value
    })
    log.push({ direction, ...JSON.parse(text), timestamp: performance.now() })
  }

  remove(): void {
    this.endListening()
    this.element.remove()
  }
}
const secrets = ['csrfToken', 'X-XSRF-TOKEN', 'instance', 'storage', 'storageValue', 'svSession', 'password', 'token']
/** In an address, or in JSON. */
const signedInstance = /(instance["']*[=:]["']*)[^"'&]+/g

/** Opens the frame of each context. */
export function openFrames(options: FrameOptions) {
  let shared: CodeFrame | undefined
  return (contextId: string): Running => {
    const { isShared } = options
    const frame = shared ?? new CodeFrame(options, contextId)
    if (isShared) shared = frame
    const marked = (message: object): object => (isShared ? { ...message, __messageContextId: contextId } : message)
    if (isShared) frame.say(marked({ type: 'INIT' }))
    return {
      sendMessage: (message, moved) => frame.say(marked(message), moved),
      listen: frame.lineOf(contextId).listen,
      onFault: () => {},
      end: () => (isShared ? frame.say(marked({ type: 'TERMINATE' })) : frame.remove()),
    }
  }
}
