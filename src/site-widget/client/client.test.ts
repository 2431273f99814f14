// Conversations over a line that breaks. `dev-host/chat` has the same in a browser.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBus } from '../messages/bus'
import { type ChatMessage, fromFile, fromText } from '../messages/message'
import { type Http, RequestFailure } from '../server/http'
import type { Identity } from './access'
import { type ChatClient, createChatClient } from './client'
import { createMemory } from './memory'

const room = 'room'
const PAGE = 50
// Time moves only when a test advances it, so a wait of minutes costs nothing. Advancing by 0
// still lets pending promises and due timers run.
beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('reportError', () => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

/**
 * A chat server and a browser store in memory, shared by whatever `start` opens. Each `start`
 * makes a new memory and client over them, so a second call stands for a later page or another
 * window.
 */
function open() {
  const server: ChatMessage[] = []
  const tried: string[] = []
  // Touches only the posting of messages: a number refuses the message before it is kept, `'lost'`
  // keeps it and then fails the answer, and undefined lets it through.
  let status: number | 'lost' | undefined
  const stored = new Map<string, unknown>()
  const store = {
    // The round trip through JSON hands each page copies. Without it, pages would share objects,
    // and functions would outlive the page that made them.
    getAllItems: async () => JSON.parse(JSON.stringify(Object.fromEntries(stored))),
    setItem: async (key: string, value: unknown) => void stored.set(key, value),
    removeItem: async (key: string) => void stored.delete(key),
  }
  const http: Http = async (method, path, { body, query } = {}) => {
    if (!path.endsWith('/messages')) return { lastMessage: server.at(-1), unreadCount: server.length }
    if (method !== 'POST') {
      // Both bounds are exclusive. Without a query they become 0 and length + 1, which takes in
      // the whole list.
      const [after, before] = [Number(query?.['after'] ?? 0), Number(query?.['before'] ?? server.length + 1)]
      const wanted = server.filter(({ sequence }) => sequence > after && sequence < before)
      // Going forward, the page starts right after `after`; otherwise it is the newest part below
      // `before`. Of 130 messages, the first page is 81 to 130, `before: 81` gives 31 to 80, and
      // `before: 31` gives 1 to 30 with `hasMore` false.
      const messages = after ? wanted.slice(0, PAGE) : wanted.slice(-PAGE)
      return { messages, hasMore: wanted.length > PAGE }
    }
    const message = body as ChatMessage
    // Noted before any failure, so `tried` counts attempts, also those that the server refuses.
    tried.push(message.data[0]!.data.text!)
    if (status !== undefined && status !== 'lost') throw new RequestFailure(path, status)
    // A letter sent again under the same id gets back the kept message with its first sequence.
    // That is how a repeat after `'lost'` leaves no double.
    const known = server.find(({ id }) => id === message.id)
    const kept = known ?? { ...message, sequence: server.length + 1 }
    if (!known) server.push(kept)
    // The message has arrived, but nobody hears so.
    if (status === 'lost') throw new RequestFailure(path, 0)
    return kept
  }
  const bus = createBus()
  const start = async (who: Partial<Identity> = {}) => {
    const renew = async () => {
      // Renewing also mends the line, so the attempt after a 401 succeeds.
      status = undefined
      return 'new'
    }
    const memory = createMemory(store)
    await memory.ready
    const client = createChatClient({ http, bus, memory, renew })
    client.init({ chatToken: '', userId: 'ann', chatroomId: room, ...who })
    return client
  }
  // `fail()` mends the line. `fail(0)` and `fail('lost')` both report status 0, but only after the
  // second does the server have the message.
  return { server, tried, bus, start, fail: (next?: typeof status) => void (status = next) }
}
const text = (words: string, more: object = {}) => ({
  ...fromText({ text: words, chatroomId: room, userId: 'ann' }),
  ...more,
})
const shownIn = (client: ChatClient) =>
  client
    .conversation(room)
    .get()
    .entries.map(({ message, status }) => `${message.data[0]!.data.text} ${status}`)

test('letters wait for the line, outlive the page, and arrive in order and once', async () => {
  const { server, start, fail } = open()
  const before = await start()
  // The server keeps "one" but the sender hears of a failure, so the next page has to send it
  // again without doubling it.
  fail('lost')
  before.sendMessage(text('one'))
  before.sendMessage(text('two'))
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(before)).toEqual(['one SENDING', 'two SENDING'])
  before.disconnect()
  fail()
  const client = await start()
  // Opening the conversation brings in the letters that still wait, first as SENDING.
  client.conversation(room)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one SENT', 'two SENT'])
  expect(server.map(({ data }) => data[0]!.data.text)).toEqual(['one', 'two'])
  // A new client loads no history unasked, so an empty list shows that no letter is left waiting.
  expect((await start()).conversation(room).get().entries).toEqual([])
})

test('two windows keep the letters of both', async () => {
  const { server, start, fail } = open()
  fail(0)
  const one = await start()
  // Opened before the other window writes, so this one knows nothing of "theirs" when it stores
  // "mine". Storing only its own view would wipe out the other letter.
  one.conversation(room)
  const other = await start()
  other.sendMessage(text('theirs'))
  one.sendMessage(text('mine'))
  one.disconnect()
  other.disconnect()
  fail()
  ;(await start()).conversation(room)
  await vi.advanceTimersByTimeAsync(0)
  expect(server.map(({ data }) => data[0]!.data.text)).toEqual(['theirs', 'mine'])
})

test('a visitor who turns out to be somebody else loses no letter', async () => {
  const { server, start, fail } = open()
  const client = await start()
  fail(0)
  client.sendMessage(text('one'))
  await vi.advanceTimersByTimeAsync(0)
  fail()
  client.disconnect()
  // The same client gets a second identity, so `init` drops its conversations and moves the
  // letters instead of starting afresh.
  client.init({ chatToken: '', userId: 'known', chatroomId: 'older' })
  await vi.advanceTimersByTimeAsync(0)
  expect(server).toMatchObject([{ chatroomId: 'older', sender: { userId: 'known' } }])
  expect(client.conversation('older').get().entries).toHaveLength(1)
  client.disconnect()
})

test('who logs in takes along what he has written, and leaves nothing behind when he logs out', async () => {
  const { server, start, fail } = open()
  fail(0)
  const before = await start()
  before.sendMessage(text('one'))
  before.keepDraft(room, 'I will t')
  before.disconnect()
  fail()
  const member = { userId: 'known', memberId: 'm', chatroomId: 'older' }
  const client = await start(member)
  client.conversation('older')
  await vi.advanceTimersByTimeAsync(0)
  expect(server).toMatchObject([{ chatroomId: 'older', sender: { userId: 'known' } }])
  expect(client.draft('older')).toBe('I will t')
  expect((await start()).draft(room)).toBe('')
  // A page without `memberId` came in between, and after it not even the member finds the draft
  // again.
  expect((await start(member)).draft('older')).toBe('')
})

test('a draft lasts as long as the visit, and each page prolongs it', async () => {
  const { start } = open()
  ;(await start()).keepDraft(room, 'I will t')
  // The second look comes 40 minutes after the writing and still finds the draft, because the page
  // in between prolonged it. The 40 minutes without a page below end it.
  for (const _ of [1, 2]) {
    vi.advanceTimersByTime(20 * 60_000)
    expect((await start()).draft(room)).toBe('I will t')
  }
  vi.advanceTimersByTime(40 * 60_000)
  expect((await start({ memberId: 'm' })).draft(room)).toBe('')
})

test('a file that was still being uploaded when its page ended is shown as lost, until the visitor has seen it', async () => {
  const { start, server } = open()
  const file = fromFile({ chatroomId: room, userId: 'ann', file: { uri: 'blob:a', fileName: 'cup.png' } })
  const before = await start()
  // This upload never finishes, so the page ends with the file still SENDING.
  before.sendMessage(file, () => new Promise(() => {}))
  // Forgets nothing yet, because `reportSeen` only drops files whose status is LOST.
  before.reportSeen(room)
  // A log-in, and then one more page.
  for (const _ of [1, 2]) {
    const { entries } = (await start({ memberId: 'm' })).conversation(room).get()
    expect(entries).toMatchObject([{ status: 'LOST', message: { summary: 'cup.png' } }])
  }
  const client = await start({ memberId: 'm' })
  client.reportSeen(room)
  client.sendMessage({ ...file, id: 'again' }, async () => ({ ...file, id: 'again' }))
  await vi.advanceTimersByTimeAsync(0)
  // The lost file stays on the page where it was seen. Only the next page opens without it.
  expect(client.conversation(room).get().entries).toMatchObject([{ status: 'LOST' }, { status: 'SENT' }])
  expect(server).toHaveLength(1)
  expect((await start({ memberId: 'm' })).conversation(room).get().entries).toEqual([])
})

test('a text doesn’t wait for the photo before it, which may take minutes', async () => {
  const { server, start } = open()
  const client = await start()
  client.sendMessage(text('photo'), () => new Promise(resolve => setTimeout(resolve, 120_000, text('photo'))))
  client.sendMessage(text('Do you see it?'))
  await vi.advanceTimersByTimeAsync(0)
  // What still waits is sorted behind what is sent, so the later text stands first.
  expect(shownIn(client)).toEqual(['Do you see it? SENT', 'photo SENDING'])
  await vi.advanceTimersByTimeAsync(120_000)
  expect(server).toHaveLength(2)
})

test('a token that has run out overnight is renewed', async () => {
  const { server, start, fail } = open()
  fail(401)
  ;(await start()).sendMessage(text('Good morning'))
  await vi.advanceTimersByTimeAsync(0)
  expect(server).toHaveLength(1)
})

test('a refused letter holds back no other, and can be sent again', async () => {
  const { start, fail, tried } = open()
  const client = await start()
  fail(400)
  const letter = text('one')
  client.sendMessage(letter)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one FAILED'])
  fail()
  client.sendMessage(text('two'))
  // A minute leaves room for an unasked second attempt, and `tried` shows that the refused letter
  // made none.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tried).toEqual(['one', 'two'])
  client.resend(letter)
  await vi.advanceTimersByTimeAsync(0)
  // "one" is kept second now and gets sequence 2, so it moves behind "two".
  expect(shownIn(client)).toEqual(['two SENT', 'one SENT'])
})

test('an event that comes twice is told once, and one after a gap brings what was missed', async () => {
  const { start, bus, server } = open()
  const heard: string[] = []
  bus.on('crm.events.newRealtimeMessage', ({ data }) => void heard.push(data[0]!.data.text!))
  const client = await start()
  const owner = { sender: { type: 'business', userId: 'owner' } }
  const [one, two, three] = ['one', 'two', 'three'].map((words, index) =>
    text(words, { ...owner, sequence: index + 1 }),
  )
  server.push(one as ChatMessage)
  // Loading shows "one" without telling of it, so it is missing from `heard` below.
  await client.load(room)
  server.push(two as ChatMessage, three as ChatMessage)
  // The last known sequence is 1 and the event has 3, so both events start a catch-up from 1. Both
  // fetch "two" and "three", and whichever comes second skips what is already there.
  for (const _ of [1, 2]) client.receive({ type: 'MessageSent', chatroomId: room, message: three })
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one SENT', 'two SENT', 'three SENT'])
  // Sorted by the alphabet, this checks only that each was told once. The line above checks the
  // order.
  expect(heard.sort()).toEqual(['three', 'two'])
})

test('of many messages that were missed, each is told once, and older ones join without a hole', async () => {
  const { start, server, bus } = open()
  const owner = { sender: { type: 'business', userId: 'owner' } }
  const add = (count: number): void => {
    for (let index = 0; index < count; index++)
      server.push(text(`${server.length + 1}`, { ...owner, sequence: server.length + 1 }) as ChatMessage)
  }
  const heard = vi.fn()
  bus.on('crm.events.newRealtimeMessage', heard)
  add(130)
  const client = await start()
  const { room: found, missed } = await client.resume(room)
  // All 130 are unread, but `resume` loads just the newest page, so 81 to 130 count as missed.
  expect([found.unreadCount, missed.length]).toEqual([130, PAGE])
  client.tell(missed)
  // Telling has stored 130 as the last message told of, so another page finds no news.
  expect((await (await start()).resume(room)).missed).toEqual([])
  await client.loadOlder(room)
  await client.loadOlder(room)
  add(120)
  // Catches up from 130 in three pages: 131 to 180, 181 to 230 and 231 to 250.
  client.refresh()
  await vi.advanceTimersByTimeAsync(0)
  const { entries, hasOlder } = client.conversation(room).get()
  expect(entries.map(({ message }) => message.sequence)).toEqual(server.map(({ sequence }) => sequence))
  // The older pages join silently, so 50 told after `resume` and 120 from the catch-up make 170.
  expect([hasOlder, heard.mock.calls.length]).toEqual([false, PAGE + 120])
})

test('a message changes its own entry alone', async () => {
  const { start, server } = open()
  const client = await start()
  server.push(text('one', { sequence: 1 }), text('two', { sequence: 2 }))
  await client.load(room)
  const [first] = client.conversation(room).get().entries
  client.sendMessage(text('three'))
  await vi.advanceTimersByTimeAsync(0)
  // `toBe` compares identity: sending "three" re-sorts the list, yet the first entry must remain
  // the same object, or it would be drawn again.
  expect(client.conversation(room).get().entries[0]).toBe(first)
})
