// The stand-in for the hosting service's worker program. It runs the owner's scripts of a page, and gives them a handful
// of words:
//
//   const price = find('price')                  // a component, by the name that its owner gave it
//   price.text = '€ 24'                          // a text keeps its look
//   find('glaze').on('change', event => …)       // what visitors do
//   find('hint').hide()                          // or show()
//   find('firings').list(data, (card, entry) => { card('day').text = entry.day })
//   await site.ask('smCurrentUser')              // everything that the page can be asked: see `frames/protocol.ts`
//   await site.fetch('/files/firings.json')
//   site.language                                // "pt" on the Portuguese pages
//   site.head                                    // the page's title and tags, before a script has changed them
//
// A script may use `await`. The page waits for its end, so its first changes are there when the page is shown.

let pageId = ''
/** What the page has told of its components, by id. */
let components = {}
const handlers = new Map()
const questions = new Map()
let count = 0

const tell = message => postMessage({ contextId: pageId, ...message })
const say = (logLevel, ...args) => tell({ intent: 'QUV_CODE', type: 'console', data: { logLevel, args } })

/** All changes of a task leave together. */
let changes
function change(compId, kind, value) {
  if (!changes) {
    changes = {}
    queueMicrotask(() => {
      const data = changes
      changes = undefined
      tell({ intent: 'QUV_CODE', type: 'quv_code_iframe_command', command: 'executeBatch', data })
    })
  }
  const kinds = (changes[compId] ??= {})
  kinds[kind] = kind === 'registerEvent' ? [...(kinds[kind] ?? []), value] : { ...kinds[kind], ...value }
}

const escaped = text => String(text).replace(/[&<>]/g, sign => `&#${sign.codePointAt(0)};`)
/** Replaces the words of a marked text. Its tags stay, so that it keeps its look. */
const withWords = (markup, words) => {
  const [opening] = /^(?:\s*<[^/>][^>]*>)*/.exec(markup)
  const [closing] = /(?:<\/[^>]+>\s*)*$/.exec(markup)
  return opening + escaped(words) + closing
}
const wordsOf = markup => String(markup ?? '').replace(/<[^>]*>/g, '')

class Component {
  constructor(id, known) {
    this.id = id
    this.known = known
  }
  get data() {
    return this.known.data ?? {}
  }
  set data(fields) {
    this.known.data = { ...this.data, ...fields }
    change(this.id, 'data', fields)
  }
  get props() {
    return this.known.props ?? {}
  }
  set props(fields) {
    this.known.props = { ...this.props, ...fields }
    change(this.id, 'props', fields)
  }
  get text() {
    return wordsOf(this.data.text)
  }
  set text(words) {
    this.data = { text: withWords(this.data.text ?? '', words) }
  }
  get label() {
    return this.data.label
  }
  set label(label) {
    this.data = { label }
  }
  get value() {
    return this.data.value
  }
  set value(value) {
    this.data = { value }
  }
  hide() {
    this.props = { isHidden: true }
  }
  show() {
    this.props = { isHidden: false, isCollapsed: false }
  }
  collapse() {
    this.props = { isCollapsed: true }
  }
  on(eventType, act) {
    const callbackId = `handler-${++count}`
    handlers.set(callbackId, act)
    change(this.id, 'registerEvent', { eventType, contextId: pageId, callbackId })
  }
  /** Fills a repeater: a card for each entry. Entries need an `id`. */
  list(entries, fill) {
    this.data = { type: 'Repeater', items: entries.map(({ id }) => String(id)) }
    for (const entry of entries) fill(name => copyOf(name, String(entry.id)), entry)
  }
}

function idOf(name) {
  const found = Object.entries(components).find(
    ([id, { id: role, displayedRoot }]) => !displayedRoot && (role === name || id === name),
  )
  if (!found) throw new Error(`There is no component "${name}" on this page.`)
  return found[0]
}
const known = new Map()
function find(name) {
  const id = idOf(name)
  const component = known.get(id) ?? new Component(id, components[id])
  known.set(id, component)
  return component
}
function copyOf(name, item) {
  const template = idOf(name)
  return new Component(`${template}__${item}`, { ...components[template] })
}

const site = {
  language: 'en',
  head: {},
  /** Asks the page, and resolves with its answer. */
  ask: (type, data, compId) =>
    new Promise((resolve, reject) => {
      const callbackId = `question-${++count}`
      questions.set(callbackId, { resolve, reject })
      tell({ intent: 'QUV_CODE_SITE_API', type, data, compId, callbackId })
    }),
  /** Tells the page something that has no answer. */
  tell: (type, data, compId) => tell({ intent: 'QUV_CODE_SITE_API', type, data, compId }),
  fetch: async address => {
    const response = await fetch(new URL(address, location.origin))
    if (!response.ok) throw new Error(`${address} answers with ${response.status}.`)
    return response.json()
  },
}

/** The owner's files live on a server of the hosting service. Here, the development host has them. */
const ownFile = address => location.origin + new URL(address).pathname
let files = []
async function run() {
  const AsyncFunction = (async () => {}).constructor
  for (const { address, code } of files) {
    try {
      await new AsyncFunction('find', 'site', `${await code}\n//# sourceURL=${address}`)(find, site)
    } catch (error) {
      say('error', `The script ${address.split('/').at(-1)} has failed: ${error.message ?? error}`)
    }
  }
  // The last changes must be there first.
  queueMicrotask(() => tell({ intent: 'QUV_CODE', type: 'widget_ready' }))
}

const heard = {
  quv_code_worker_load({ workerId, quvCode, rgi }) {
    pageId = workerId
    site.language = rgi.multilingualInfo?.currentLanguageCode ?? site.language
    files = quvCode.map(({ url }) => {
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
    for (const [id, fields] of Object.entries(updates)) {
      components[id] = Object.assign(components[id] ?? {}, fields)
    }
  },
  async quv_code_run_user_function({ callbackId, compId, event }) {
    try {
      await handlers.get(callbackId)?.({ ...event, compId })
    } catch (error) {
      say('error', `A script has failed: ${error.message ?? error}`)
    }
  },
  stop: () => close(),
}

addEventListener('message', ({ data }) => {
  if (data.intent === 'QUV_CODE_RESPONSE') {
    const { resolve, reject } = questions.get(data.callbackId) ?? {}
    questions.delete(data.callbackId)
    if (data.error) reject?.(new Error(data.error))
    else resolve?.(data.result)
  } else heard[data.type]?.(data)
})
