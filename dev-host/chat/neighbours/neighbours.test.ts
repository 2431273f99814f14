// The chat between neighbours who say what the real ones say: see the rows in the files beside this one.
import { parseHTML } from 'linkedom'
import { h } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { beforeEach, expect, test, vi } from 'vitest'
import { hideCard } from '../../../src/site-widget/client/news'
import { createStorageBridge } from '../../../src/site-widget/host/storage'
import { createVisitCount } from '../../../src/site-widget/host/visitCount'
import { Messages } from '../../../src/site-widget/room/Messages'
import { createHttp } from '../../../src/site-widget/server/http'
import { uploadFileToMedia } from '../../../src/site-widget/server/media'
import { takeConsole } from '../../../tests/console'
import * as database from './database'
import * as framePage from './framePage'
import * as messages from './messages'
import * as page from './page'
import { openProgram } from './program'
import * as services from './services'
import * as storage from './storage'

beforeEach(() => void vi.stubGlobal('reportError', () => {}))
/**
 * For `expect.poll`, which repeats a check until it holds or this time is over. The program starts
 * and answers asynchronously, so a single look would often come too early.
 */
const soon = { timeout: 5000 }

test.each(services.envelopes)('services: $claim', async ({ sends, expects }) => {
  // A new `Response` for each call, because its body can be read only once.
  const fetch = async () => new Response(JSON.stringify(sends.body), { status: sends.status })
  const location = { origin: 'https://chat.example' }
  const http = createHttp({ fetch, location }, '', { lang: 'en', dateNumberFormat: 'en', isPrimaryLanguage: true })
  // A rejected request becomes `undefined`, so a row can expect `undefined` for an answer that
  // `http` refuses.
  expect(await http('GET', '/x').catch(() => undefined)).toEqual(expects)
})

test.each(services.cases)('start: $claim', async ({ sends, expects }) => {
  // Blanks the result that the page usually brings along, so that the start depends on the row's
  // answer to the request.
  const { seen } = await openProgram({
    globals: { __CHAT_INIT_RESULT__: undefined },
    services: { 'POST /_api/crm-inbox-server/chat/init': sends },
  })
  await expect.poll(seen, soon).toMatchObject(expects)
})

test.each(framePage.cases)('frame: $claim', async ({ sends, expects }) => {
  const { seen } = await openProgram({ query: framePage.query, globals: sends })
  await expect.poll(seen, soon).toMatchObject(expects)
})

test.each(database.cases)('events: $claim', async ({ sends, expects }) => {
  // The start after a merge. The first one came with the frame.
  const merged = { status: 200, body: { ...services.fullInit, derivedChatroomId: 'room-contact' } }
  const { seen, happen } = await openProgram({ services: { 'POST /_api/crm-inbox-server/chat/init': merged } })
  // Events are sent only after the first connection stands and the visit is counted. A row that
  // expects 2 connections thus means one more than this.
  await expect.poll(seen, soon).toMatchObject({ connections: 1, since: database.now, visits: 1 })
  for (const event of sends) happen(event)
  await expect.poll(seen, soon).toMatchObject(expects)
})

// A row names only what it needs. `publishes` has no default, since without it there is nothing to
// look for.
test.each(page.cases)('page: $claim', async ({ query = {}, answers = [], sends = [], expects = {}, publishes }) => {
  const { seen, said, tell } = await openProgram({ query, page: answers })
  await expect.poll(seen, soon).toMatchObject({ connections: 1 })
  for (const event of sends) {
    tell(event)
    // Gives the program time to react to one event before the next, and to the last one before the
    // check.
    await new Promise(resolve => setTimeout(resolve, 100))
  }
  await expect.poll(seen, soon).toMatchObject(expects)
  // `said` keeps growing, so it is mapped anew at each attempt. The wanted record may stand
  // anywhere among the others.
  if (publishes) await expect.poll(() => said.map(({ data }) => data), soon).toContainEqual(publishes)
  takeConsole()
})

test.each(storage.cases)('storage: $claim', async ({ sends, expects }) => {
  // Without fake timers this replaces only the date. Real timers go on, and `lastUpdate` can be
  // compared exactly.
  vi.setSystemTime(storage.today)
  let kept: unknown
  const parent = {
    postMessage(_: string, __: string, [port]: MessagePort[]) {
      port!.onmessage = ({ data }) => {
        // A request is one line with bars between its pieces: the id first, the method third, its
        // arguments as JSON fourth. The split cuts at every bar, so the JSON may contain none.
        const [id, , name, rest] = String(data).split('|')
        if (name === 'setItem') kept = JSON.parse(rest!).data[1]
        const lines = name === 'setItem' ? [storage.result('1')] : sends
        // The rows are written as answers to request 1. Their leading id is replaced by the one
        // that was asked with: for request 3, `1|` becomes `3|`.
        for (const line of lines) port!.postMessage(line.replace(/^1\|/, `${id}|`))
      }
      port!.postMessage(storage.connected)
    },
  }
  await createVisitCount(
    createStorageBridge(parent as unknown as Window, 'comp-chat'),
    'chat-instance-1',
  ).incVisitCount()
  // A row without `expects` demands that nothing was written: both sides are then `undefined`.
  expect(kept).toEqual(expects && { visitCount: expects, lastUpdate: storage.today })
  vi.useRealTimers()
})

test.each(messages.cases)('messages: $claim', async ({ sends, expects }) => {
  const { chat } = await openProgram()
  const client = await chat.client()
  const conversation = client.conversation('room-visitor')
  // Passing through `stored` gives the client the holes and missing lists that the database would
  // produce, which many of the rows are about.
  for (const message of sends) client.receive({ type: 'MessageSent', message: database.stored(message) })
  const props = { client, translate: chat.translate, dateNumberFormat: 'en', addressOf: async () => '' }
  const shown = h(Messages, { ...props, state: conversation.get(), news: { after: 0, until: 0 } } as never)
  const { document } = parseHTML(`<div>${renderToString(shown)}</div>`)
  // Collects the text nodes one by one in reading order. Joined by spaces they give `Guests 4`,
  // where the row's whole `textContent` could run the words together.
  const textOf = (node: ChildNode): string[] =>
    node.nodeType === 3 ? [node.textContent ?? ''] : [...node.childNodes].flatMap(textOf)
  // Unites neighbouring text nodes first. Otherwise one text that was parsed in pieces, for
  // instance around an `&`, would get additional spaces.
  document.normalize()
  const rows = [...document.querySelectorAll('[data-hook=message-row]')]
  expect(rows.map(row => textOf(row.lastElementChild!).filter(Boolean).join(' '))).toEqual(expects)
})

test('messages: three to a collapsed chat are three unread ones, also where a card tells of them', async () => {
  const behaviour = { onNewMessage: 'showNotification' }
  // The page answers that new messages show a card, so the chat stays collapsed and the messages
  // stay unread.
  const { chat, seen, happen, store } = await openProgram({
    page: [{ call: page.calls.behaviourSettings, res: { behaviour } }],
  })
  await expect.poll(seen, soon).toMatchObject({ connections: 1, visits: 1 })
  for (const message of messages.threeMore) happen({ type: 'MessageSent', timestamp: database.now, message })
  await expect.poll(() => store.getState().news.messages.length, soon).toBe(3)
  // Hiding the card must not count as reading: 3 remain unread until the chat is expanded.
  store.dispatch(hideCard())
  expect(seen()).toMatchObject({ unread: 3, isOpen: false })
  chat.bus.expand()
  await expect.poll(seen, soon).toMatchObject({ unread: 0, isOpen: true })
})

test('messages: three that come at once open the chat once', async () => {
  const { seen, happen, said } = await openProgram()
  await expect.poll(seen, soon).toMatchObject({ connections: 1, visits: 1 })
  for (const message of messages.threeMore) happen({ type: 'MessageSent', timestamp: database.now, message })
  const timesTold = (text: string): number => said.filter(call => JSON.stringify(call).includes(text)).length
  // Waits until the page has been told of the state more than once. Only then does it make sense
  // to count how often the opening itself was told.
  await expect.poll(() => timesTold('ChatWidget.isOpen"'), soon).toBeGreaterThan(1)
  expect([timesTold('"event":"Chat - Opened"'), timesTold('ChatWidget.expanded"')]).toEqual([1, 1])
})

test('messages: a known visitor who opens the chat while nobody is there reads so, once', async () => {
  const { chat } = await openProgram({
    globals: {
      __IS_LCF_MANDATORY__: { isContact: true, isMandatory: false },
      __CHAT_INIT_RESULT__: { ...services.fullInit, availability: { onlinePeriods: [] } },
    },
  })
  const conversation = (await chat.client()).conversation('room-visitor')
  // The second round opens the same conversation again. There must still be one entry, not two.
  for (const _ of [1, 2]) {
    chat.bus.expand()
    await expect.poll(() => conversation.get().entries.length, soon).toBe(1)
    chat.bus.collapse()
  }
  expect(conversation.get().entries[0]!.message.summary).toMatch(/^Leave us a message/)
})

test.each(messages.roomLists)('rooms: $claim', async ({ sends, expects }) => {
  // `stored` turns `{ rooms: [] }` into `undefined`, because nothing of it is kept. The answer is
  // then an empty record without `rooms`.
  const body = database.stored(sends) ?? {}
  const { chat } = await openProgram({ services: { 'GET /_api/chat-web/v1/chatrooms': { status: 200, body } } })
  const rooms = await (await chat.client()).getChatrooms()
  expect(rooms.map(({ name }) => name)).toEqual(expects)
})

test('files: a picture keeps its size, and a refusal is final', async () => {
  const { chat } = await openProgram({
    services: { 'GET /upload/url': services.mediaStore.address, 'POST /upload': services.mediaStore.picture },
  })
  const picture = new File(['x'], 'a.png', { type: 'image/png' })
  const stored = await uploadFileToMedia(picture, await chat.server.getUploadToken(), chat.files, chat.http)
  expect(stored).toMatchObject({ name: 'a.png', url: 'media/media-1.png', width: 800, height: 600 })
  // Needs a program of its own, in which the request for the token itself is refused. `isPassing:
  // false` marks the error as one that won't go away by itself.
  const refusing = await openProgram({ services: { 'GET /_api/crm-inbox-server/chat/uploadToken': services.refusal } })
  await expect(refusing.chat.server.getUploadToken()).rejects.toMatchObject({ isPassing: false })
})
