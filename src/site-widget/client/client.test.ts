// Conversations over a line that breaks. `dev-host/chat` has the same in a browser.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createBus } from '../messages/bus'
import { type ChatMessage, fromText } from '../messages/message'
import { type Http, RequestFailure } from '../server/http'
import { createChatClient } from './client'

const room = 'room'
beforeEach(() => {
  vi.useFakeTimers()
  vi.stubGlobal('reportError', () => {})
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function open() {
  const server: ChatMessage[] = []
  const tried: string[] = []
  let status: number | 'lost' | undefined
  const stored = new Map<string, string>()
  const storage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => void stored.set(key, value),
    removeItem: (key: string) => void stored.delete(key),
  }
  const http: Http = async (method, path, { body, query } = {}) => {
    if (method !== 'POST' || !path.endsWith('/messages')) {
      const after = Number(query?.['after'] ?? 0)
      return { messages: server.filter(({ sequence }) => sequence > after), hasMore: false, seenByOther: 0 }
    }
    const message = body as ChatMessage
    tried.push(message.data[0]!.data.text!)
    if (status !== undefined && status !== 'lost') throw new RequestFailure(path, status)
    const known = server.find(({ id }) => id === message.id)
    const kept = known ?? { ...message, sequence: server.length + 1 }
    if (!known) server.push(kept)
    // The message has arrived, but nobody hears so.
    if (status === 'lost') throw new RequestFailure(path, 0)
    return kept
  }
  const bus = createBus()
  const start = () => {
    const renew = async () => {
      status = undefined
      return 'new'
    }
    const client = createChatClient({ http, bus, storage, renew })
    client.init({ chatToken: '', userId: 'ann', chatroomId: room })
    return client
  }
  return { server, tried, bus, start, fail: (next?: typeof status) => void (status = next) }
}
const text = (words: string, more: object = {}) => ({
  ...fromText({ text: words, chatroomId: room, userId: 'ann' }),
  ...more,
})
const shownIn = (client: ReturnType<typeof createChatClient>) =>
  client
    .conversation(room)
    .get()
    .entries.map(({ message, status }) => `${message.data[0]!.data.text} ${status}`)

test('letters wait for the line, outlive the page, and arrive in order and once', async () => {
  const { server, start, fail } = open()
  const before = start()
  fail('lost')
  before.sendMessage(text('one'))
  before.sendMessage(text('two'))
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(before)).toEqual(['one SENDING', 'two SENDING'])
  before.disconnect()
  fail()
  const client = start()
  client.conversation(room)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one SENT', 'two SENT'])
  expect(server.map(({ data }) => data[0]!.data.text)).toEqual(['one', 'two'])
  expect(start().conversation(room).get().entries).toEqual([])
})

test('two windows keep the letters of both', async () => {
  const { server, start, fail } = open()
  fail(0)
  const one = start()
  one.conversation(room)
  const other = start()
  other.sendMessage(text('theirs'))
  one.sendMessage(text('mine'))
  one.disconnect()
  other.disconnect()
  fail()
  start().conversation(room)
  await vi.advanceTimersByTimeAsync(0)
  expect(server.map(({ data }) => data[0]!.data.text)).toEqual(['theirs', 'mine'])
})

test('a visitor who turns out to be somebody else loses no letter', async () => {
  const { server, start, fail } = open()
  const client = start()
  fail(0)
  client.sendMessage(text('one'))
  await vi.advanceTimersByTimeAsync(0)
  fail()
  client.disconnect()
  client.init({ chatToken: '', userId: 'known', chatroomId: 'older' })
  await vi.advanceTimersByTimeAsync(0)
  expect(server).toMatchObject([{ chatroomId: 'older', sender: { userId: 'known' } }])
  expect(client.conversation('older').get().entries).toHaveLength(1)
  client.disconnect()
})

test('a token that has run out overnight is renewed', async () => {
  const { server, start, fail } = open()
  fail(401)
  start().sendMessage(text('Good morning'))
  await vi.advanceTimersByTimeAsync(0)
  expect(server).toHaveLength(1)
})

test('a refused letter holds back no other, and can be sent again', async () => {
  const { start, fail, tried } = open()
  const client = start()
  fail(400)
  const letter = text('one')
  client.sendMessage(letter)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one FAILED'])
  fail()
  client.sendMessage(text('two'))
  await vi.advanceTimersByTimeAsync(60_000)
  expect(tried).toEqual(['one', 'two'])
  client.resend(letter)
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['two SENT', 'one SENT'])
})

test('an event that comes twice is told once, and one after a gap brings what was missed', async () => {
  const { start, bus, server } = open()
  const heard: string[] = []
  bus.on('crm.events.newRealtimeMessage', ({ data }) => void heard.push(data[0]!.data.text!))
  const client = start()
  const owner = { sender: { type: 'business', userId: 'owner' } }
  const [one, two, three] = ['one', 'two', 'three'].map((words, index) =>
    text(words, { ...owner, sequence: index + 1 }),
  )
  server.push(one as ChatMessage)
  await client.load(room)
  server.push(two as ChatMessage, three as ChatMessage)
  for (const _ of [1, 2]) client.receive({ type: 'MessageSent', chatroomId: room, message: three })
  await vi.advanceTimersByTimeAsync(0)
  expect(shownIn(client)).toEqual(['one SENT', 'two SENT', 'three SENT'])
  expect(heard.sort()).toEqual(['three', 'two'])
})

test('a message changes its own entry alone', async () => {
  const { start, server } = open()
  const client = start()
  server.push(text('one', { sequence: 1 }), text('two', { sequence: 2 }))
  await client.load(room)
  const [first] = client.conversation(room).get().entries
  client.sendMessage(text('three'))
  await vi.advanceTimersByTimeAsync(0)
  expect(client.conversation(room).get().entries[0]).toBe(first)
})
