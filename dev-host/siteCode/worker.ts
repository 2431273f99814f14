// The stand-in for the hosting service's worker program. It runs the owner's scripts of a page, and gives them a handful
// of words:
//
//   const price = find('price')                  // a component, by the name that its owner gave it
//   price.text = '€ 24'                          // a text keeps its look
//   find('glaze').on('change', event => …)       // what visitors do
//   find('hint').hide()                          // or show()
//   await find('steps').act('next')              // what components can do by themselves
//   find('firings').list(data, (card, entry) => { card('day').text = entry.day })
//   await site.ask('smCurrentUser')              // everything that the page can be asked: see `frames/protocol.ts`
//   await site.fetch('/files/firings.json')
//   site.keep('basket', { bowls: 2 })            // in this browser, for all pages
//   site.kept('basket')                          // what was kept last, also by another page
//   site.hear('seats-at-the-wheel', 'seat', …)   // what the widgets of an application tell each other
//   site.tellWidgets('seats-at-the-wheel', 'seat', 7)
//   site.language                                // "pt" on the Portuguese pages
//   site.head                                    // the page's title and tags, before a script has changed them
//
// A script may use `await`. The page waits for its end, so its first changes are there when the page is shown.

import { escape, unescape } from 'es-toolkit'
import { type Message, voiceOf } from './messages'

type Fields = Record<string, any>
/** What the page has told of a component. */
interface Known {
  id?: string
  displayedRoot?: string | null
  data?: Fields
  props?: Fields
}
type Act = (event: any) => unknown

let voice = voiceOf('')
let pageId = ''
let components: Record<string, Known> = {}
let storage: Record<'local' | 'session' | 'memory', Record<string, string>> = { local: {}, session: {}, memory: {} }
const handlers = new Map<string, Act>()
const questions = new Map<unknown, { resolve: Act; reject: Act }>()
const topics = new Map<string, Act>()
let count = 0

const tell = (message: Message): void => self.postMessage(message)
const answered = (messageFor: (callbackId: string) => Message): Promise<unknown> =>
  new Promise((resolve, reject) => {
    const callbackId = `question-${++count}`
    questions.set(callbackId, { resolve, reject })
    tell(messageFor(callbackId))
  })
const complain = (...args: unknown[]): void => tell(voice.console({ logLevel: 'error', args }))
const reasonOf = (error: unknown): unknown => (error as Error | undefined)?.message ?? error

/** All changes of a task leave together. */
let changes: Record<string, Fields> | undefined
function change(compId: string, kind: string, value: object): void {
  if (!changes) {
    changes = {}
    queueMicrotask(() => {
      tell(voice.batch(changes!))
      changes = undefined
    })
  }
  const kinds = (changes[compId] ??= {})
  kinds[kind] = kind === 'registerEvent' ? [...(kinds[kind] ?? []), value] : { ...kinds[kind], ...value }
}

/** Replaces the words of a marked text. Its tags stay, so that it keeps its look. */
function withWords(markup: string, words: unknown): string {
  const opening = /^(?:\s*<[^/>][^>]*>)*/.exec(markup)![0]
  const closing = /(?:<\/[^>]+>\s*)*$/.exec(markup)![0]
  return opening + escape(String(words)) + closing
}
const wordsOf = (markup: unknown): string => unescape(String(markup ?? '').replace(/<[^>]*>/g, ''))

class Component {
  constructor(
    readonly id: string,
    private readonly known: Known,
  ) {}
  get data(): Fields {
    return this.known.data ?? {}
  }
  set data(fields) {
    this.known.data = { ...this.data, ...fields }
    change(this.id, 'data', fields)
  }
  get props(): Fields {
    return this.known.props ?? {}
  }
  set props(fields) {
    this.known.props = { ...this.props, ...fields }
    change(this.id, 'props', fields)
  }
  get text(): string {
    return wordsOf(this.data['text'])
  }
  set text(words: unknown) {
    this.data = { text: withWords(this.data['text'] ?? '', words) }
  }
  get label(): string {
    return this.data['label']
  }
  set label(label) {
    this.data = { label }
  }
  get value(): any {
    return this.data['value']
  }
  set value(value) {
    this.data = { value }
  }
  hide(): void {
    this.props = { isHidden: true }
  }
  show(): void {
    this.props = { isHidden: false, isCollapsed: false }
  }
  collapse(): void {
    this.props = { isCollapsed: true }
  }
  /** Resolves when it is done. */
  act(name: string, params?: Fields): Promise<unknown> {
    const behavior = { type: 'comp', targetId: this.id, name, params }
    return answered(callbackId => voice.command('executeBehavior', this.id, behavior, callbackId))
  }
  on(eventType: string, act: Act): void {
    const callbackId = `handler-${++count}`
    handlers.set(callbackId, act)
    change(this.id, 'registerEvent', { eventType, contextId: pageId, callbackId })
  }
  /** Fills a repeater: a card for each entry. Entries need an `id`. */
  list<Entry extends { id: unknown }>(
    entries: readonly Entry[],
    fill: (card: (name: string) => Component, entry: Entry) => void,
  ): void {
    this.data = { type: 'Repeater', items: entries.map(({ id }) => String(id)) }
    for (const entry of entries) fill(name => copyOf(name, String(entry.id)), entry)
  }
}

function idOf(name: string): string {
  const found = Object.entries(components).find(
    ([id, { id: role, displayedRoot }]) => !displayedRoot && (role === name || id === name),
  )
  if (!found) throw new Error(`There is no component "${name}" on this page.`)
  return found[0]
}
const known = new Map<string, Component>()
function find(name: string): Component {
  const id = idOf(name)
  const component = known.get(id) ?? new Component(id, components[id]!)
  known.set(id, component)
  return component
}
function copyOf(name: string, item: string): Component {
  const template = idOf(name)
  return new Component(`${template}__${item}`, { ...components[template] })
}

const site = {
  language: 'en',
  head: {},
  /** Asks the page, and resolves with its answer. */
  ask: (type: string, data?: unknown, compId?: string): Promise<unknown> =>
    answered(callbackId => voice.call(type, data, callbackId, compId)),
  /** Tells the page something that has no answer. */
  tell: (type: string, data?: unknown, compId?: string): void => tell(voice.call(type, data, undefined, compId)),
  keep(name: string, value: unknown): void {
    storage.local[name] = JSON.stringify(value)
    tell(voice.store('localStorage', name, storage.local[name]))
  },
  kept: (name: string): unknown => JSON.parse(storage.local[name] ?? 'null'),
  hear(application: string, topic: string, act: Act): void {
    topics.set(`${application} ${topic}`, act)
    tell(voice.topic(application, topic).subscribe())
  },
  tellWidgets: (application: string, topic: string, eventData: unknown): void =>
    tell(voice.topic(application, topic).publish({ eventData })),
  fetch: async (address: string): Promise<unknown> => {
    const response = await fetch(new URL(address, location.origin))
    if (!response.ok) throw new Error(`${address} answers with ${response.status}.`)
    return response.json()
  },
}

/** The owner's files live on a server of the hosting service. Here, the development host has them. */
const ownFile = (address: string): string => location.origin + new URL(address).pathname
let files: { address: string; code: Promise<string> }[] = []
async function run(): Promise<void> {
  const AsyncFunction = (async () => {}).constructor as new (...parts: string[]) => (...given: unknown[]) => unknown
  for (const { address, code } of files) {
    try {
      await new AsyncFunction('find', 'site', `${await code}\n//# sourceURL=${address}`)(find, site)
    } catch (error) {
      complain(`The script ${address.split('/').at(-1)} has failed: ${reasonOf(error)}`)
    }
  }
  // The last changes must be there first.
  queueMicrotask(() => tell(voice.ready()))
}

const heard: Readonly<Record<string, (message: any) => unknown>> = {
  quv_code_worker_load({ workerId, quvCode, rgi, storage: stored }) {
    pageId = workerId
    voice = voiceOf(pageId)
    storage = JSON.parse(stored)
    site.language = rgi.multilingualInfo?.currentLanguageCode ?? site.language
    files = quvCode.map(({ url }: { url: string }) => {
      const address = ownFile(url)
      return { address, code: fetch(address).then(response => (response.ok ? response.text() : '')) }
    })
  },
  quv_code_worker_start({ context }) {
    components = context.components
    site.head = context.seo
    void run()
  },
  update({ updates }) {
    for (const [id, fields] of Object.entries<Known>(updates)) {
      components[id] = Object.assign(components[id] ?? {}, fields)
    }
  },
  async quv_code_run_user_function({ callbackId, compId, event }) {
    try {
      await handlers.get(callbackId)?.({ ...event, compId })
    } catch (error) {
      complain(`A script has failed: ${reasonOf(error)}`)
    }
  },
  invoke_worker_subscribers: ({ appDefId, data: { eventKey, eventData } }) =>
    topics.get(`${appDefId} ${eventKey}`)?.(eventData.data),
  storageWasUpdated: ({ storageValue }) => (storage = JSON.parse(storageValue)),
  stop: () => self.close(),
}

addEventListener('message', ({ data }) => {
  if (data.intent === 'QUV_CODE_RESPONSE') {
    const { resolve, reject } = questions.get(data.callbackId) ?? {}
    questions.delete(data.callbackId)
    if (data.error) reject?.(typeof data.error === 'string' ? new Error(data.error) : data.error)
    else resolve?.(data.result)
  } else heard[data.type]?.(data)
})
