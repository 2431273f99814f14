// Does what site code asks for. Each burst of its messages changes the page once, in the order in which they came.
import { tell } from '../../frames/door'
import { fromSiteCode, type Outcome } from '../../frames/protocol'
import { own } from '../../helpers/records'
import { whenShown } from '../../helpers/visitor/whenShown'
import { loadAnew } from '../../helpers/visitor/written'
import { windowObject } from '../../view-model/input/browser'
import { effect, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { Bursts } from './bursts'
import type { Channel } from './channel'
import { Changes, runCommand } from './commands'
import { type CodeContext, codeContexts, type Heard, type Message } from './context'
import { codeHasRun } from './firstChanges'
import { hearCall } from './siteApi'
import { PREFIX, platformStorage, type StorageArea } from './storage'

interface Said {
  site: ViewerSite
  /** What this burst changes in components. */
  changes: Changes | undefined
  context: CodeContext
  message: Message
}
type Handler = (said: Said) => void

/** Answers a message, if the code waits for that. */
function reply({ context, message }: Said, outcome: Outcome): void {
  const { callbackId, type } = message
  if (callbackId === undefined) return
  const answer = fromSiteCode.write(outcome, { ...message })
  const tellCode = (): void => context.pass({ intent: fromSiteCode.answers, type, callbackId, ...answer })
  // By then, what was done can be seen.
  if (outcome.isRefused) tellCode()
  else whenShown(tellCode)
}

/** To the page itself, where those listen who hear applications in frames. */
function tellPage(site: ViewerSite, message: unknown): void {
  const window = site.$read(windowObject)
  if (window) tell(window, message, window.location.origin)
}

const levels = ['debug', 'error', 'info', 'log', 'warn'] as const
const ofCode: Readonly<Record<string, Handler>> = {
  /** The code has made its first changes. */
  widget_ready({ site, context }) {
    site.setIsReady(context.id, true)
    site.setWidgetReady(true)
  },
  bsi_activity: ({ site }) => void site.$call('handleBsiActivity'),
  console({ message: { data } }) {
    const level = levels.find(name => name === data?.logLevel) ?? 'log'
    console[level](...[data?.args ?? data].flat())
  },
  quv_code_iframe_command(said) {
    const { site, context, changes, message } = said
    const { command = '', compId = '', data } = message
    if (!changes) throw new Error(`The command "${command}" came before components could be changed.`)
    runCommand(command, {
      ...{ site, context, changes, compId, data },
      isAwaited: message.callbackId !== undefined,
      answer: result => reply(said, { value: { command, compId, ...result }, isRefused: false }),
      refuse: reason => reply(said, { value: reason, isRefused: true }),
    })
  },
  /** Lets other windows reach what an application's code offers. */
  REQUEST_API({ site, context, message: { appDefId, workerId } }) {
    const name = `viewer_platform_public_api_${appDefId}_${workerId}`
    site.$call('requireFn', 'frame-rpc', module => void publishApi(module as FrameRpc, name, context))
  },
  quv_code_warmup_data: ({ site, message: { data } }) => site.setUserWarmup(String(data?.controllerId), data?.data),
  performance_metrics_ready: ({ site, message }) => tellPage(site, message),
}

interface FrameRpc {
  request?(name: string, options: { target: object }): Promise<object | undefined>
  set?(name: string, api: object): void
}
async function publishApi({ request, set }: FrameRpc, name: string, context: CodeContext): Promise<void> {
  const target = {
    postMessage: (message: object, _origin: string, moved?: readonly Transferable[]) => context.pass(message, moved),
    addEventListener: (type: string, hear: Parameters<Channel['listen']>[0]) =>
      type === 'message' && context.alsoHear(hear),
  }
  try {
    const api = await request?.(name, { target })
    if (api) set?.(name, api)
  } catch {
    // The application has no such interface. Who asks for it hears that from the same module.
  }
}

export function tellOfStorage(site: ViewerSite, contexts = site.$read(codeContexts).each()): void {
  const storageValue = platformStorage(site.$read(windowObject)!).serialize()
  for (const context of contexts) context.tell({ type: 'storageWasUpdated', storageValue })
}
/** The site may be open in other tabs. Code that doesn't hear what they store would write over it. */
export const otherTabs = effect(
  function () {
    const window = this.$read(windowObject)
    window?.addEventListener('storage', ({ key }) => {
      if (key === null || key.startsWith(PREFIX)) tellOfStorage(this)
    })
    // Safari doesn't tell pages that it keeps for Back.
    window?.addEventListener('pageshow', ({ persisted }) => persisted && tellOfStorage(this))
  },
  () => [],
)

/**
 * Safari drops the files of code that is beginning as soon as the visitor leaves, and the code may go on without them. So
 * after Back the page loads anew: see `page/startWatch.ts`. iPhones only tell when the next page is there.
 */
export const cutCode = effect(
  function () {
    const window = this.$read(windowObject)
    let isCut = false
    const note = ({ type }: Event): void => {
      const isBeginning = this.$read(codeContexts)
        .each()
        .some(context => context.isBeginning)
      isCut = isBeginning || (isCut && type === 'pagehide')
    }
    for (const type of ['beforeunload', 'pagehide']) window?.addEventListener(type, note)
    window?.addEventListener('quv-cut-off', () => isCut && loadAnew(window))
  },
  () => [],
)

const ofBrowser: Readonly<Record<string, Handler>> = {
  setToStorage({ site, message: { data } }) {
    const { type, key, value } = data as { type: StorageArea; key: string; value: unknown }
    platformStorage(site.$read(windowObject)!).setItem(type, key, value)
    tellOfStorage(site)
  },
}

const byType =
  (handlers: Readonly<Record<string, Handler>>): Handler =>
  said =>
    (own(handlers, said.message.type) ?? noteUnknown)(said)
const intents: Readonly<Record<string, Handler>> = {
  QUV_CODE: byType(ofCode),
  BROWSER_API: byType(ofBrowser),
  TPA2: ({ site, message }) => tellPage(site, JSON.stringify(message)),
  QUV_CODE_SSR: () => {},
}

/** A newer worker may say much that we don't know. Once for each kind is enough. */
function noteUnknown({ site, message: { intent, type } }: Said): void {
  const noted = site.$read(unknown)
  const kind = `${intent} ${type}`
  if (!noted.has(kind)) console.warn('not implemented', intent, type)
  noted.add(kind)
}
const unknown = kept(() => new Set<string>())

const API = 'QUV_CODE_SITE_API'
/** What parts of an application tell each other needn't wait for the page. */
const atOnce = ['publishPubSubEvent', 'subscribePubSubEvent', 'unsubscribePubSubEvent']

const bursts = kept(site => new Bursts<Heard>(messages => applyAll(site, messages)))
export function hear(site: ViewerSite, heard: Heard): void {
  const { intent, type = '' } = heard.message
  if (intent === API && atOnce.includes(type)) heard.context.calls.take(heard.event)
  else site.$read(bursts).add(heard)
}

export function applyAll(site: ViewerSite, messages: readonly Heard[]): void {
  const contexts = site.$read(codeContexts)
  const isCall = (heard: Heard): boolean => heard.message.intent === API
  contexts.isApplying = true
  try {
    site.$runInBatch(() => {
      const api = site.$model.RuntimeAspect.runtimeDALInstance
      const changes = api && new Changes(site, api)
      for (const heard of messages) if (!isCall(heard)) apply(site, heard, changes)
      changes?.apply()
    })
  } finally {
    contexts.isApplying = false
  }
  // Calls read the page as it is after the changes before them.
  for (const heard of messages.filter(isCall)) hearCall(site, heard)
  for (const { context, message } of messages) if (message.type === 'widget_ready') codeHasRun(site, context)
}

/** One message that fails doesn't hold up the others. */
function apply(site: ViewerSite, heard: Heard, changes: Changes | undefined): void {
  const { message, context } = heard
  // Partners who speak with the worker directly hear the rest.
  if (message.intent === undefined) return
  const said = { site, changes, context, message }
  try {
    const handler = own(intents, message.intent) ?? noteUnknown
    handler(said)
  } catch (error) {
    const failure = new Error('A message of site code could not be carried out.', { cause: error })
    site.$call('captureError', failure, { tags: { type: message.type, command: message.command } })
    reply(said, { value: (error as Error).message, isRefused: true })
  }
}
