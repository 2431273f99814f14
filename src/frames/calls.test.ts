/*
 * Plays both sides of the calls between windows without a browser: `answerCalls` on the side that
 * answers, `ask` and `call` on the side that asks, and `listen`, `offerAgain` and `tellFrame` for
 * the messages themselves. Fake windows record what is posted to them, and `send` delivers
 * messages by hand with a chosen sender and origin, so strangers and moved frames can be played
 * too. Some answers pass through promises, so such tests wait for `settled` before they look.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { answerCalls, ask, call, type Handlers } from './calls'
import { fromFrame, listen, offerAgain, tellFrame } from './door'
import { fromApplications, fromParent, fromSiteCode, type Line } from './protocol'

const { getCurrentPageId, getViewMode, heightChanged } = fromApplications.calls
/**
 * The field must be a record. A text such as 'x' reaches the handler as missing, which makes it
 * refuse with 'No link.'.
 */
const open = { data: { link: 'record' }, reply: undefined } as const
const line = { ...fromApplications, calls: { getCurrentPageId, getViewMode, heightChanged, open } } satisfies Line

const APP = 'https://app.example'
const reported = vi.fn()
beforeEach(() => {
  // Tests compare the number of reports, so those of earlier tests must not count.
  reported.mockClear()
  vi.stubGlobal('reportError', reported)
})

/** A window that remembers what it was told. */
function newWindow() {
  const told: unknown[] = []
  const postMessage = (message: unknown, origin: string, moved?: unknown[]) => {
    // Texts are parsed, so expectations look the same for both forms of a message. Moved objects,
    // such as ports, follow their message as entries of their own.
    told.push(typeof message === 'string' ? JSON.parse(message) : message, ...(moved ?? []))
    // A message addressed to any other origin leaves an extra entry, so the exact comparisons
    // below fail if a frame is told something that another site could read.
    if (origin !== APP) told.push(`may be read by ${origin}`)
  }
  return Object.assign(new EventTarget(), { closed: false, told, postMessage }) as unknown as Window &
    typeof globalThis & { told: any[]; closed: boolean }
}
/**
 * A plain event lacks these three fields, so they are added. Dispatching is synchronous: all
 * hearers have run when this returns.
 */
const send = (to: Window, source: Window | null, data: unknown, origin = APP) =>
  to.dispatchEvent(Object.assign(new Event('message'), { source, origin, data }))
/**
 * A timer runs after the promise callbacks that are already waiting, so answers given through
 * promises have arrived by then.
 */
const settled = () => new Promise(resolve => setTimeout(resolve))

const handlers: Handlers<typeof line, { resize?(height?: number): void }> = {
  getCurrentPageId: () => 'home',
  getViewMode: () => {
    throw new Error('No mode.')
  },
  // `resize` comes from what `from` returned for the sender, and `data` from the message.
  heightChanged: ({ data, resize }) => resize?.(data.height),
  open: ({ data }) => (data.link ? Promise.resolve(undefined) : Promise.reject('No link.')),
}

const text = (type: unknown, data?: unknown, intent = 'TPA2') => JSON.stringify({ intent, callId: 1, type, data })
const answer = (type: string, res: unknown, status = true) => ({ intent: 'TPA_RESPONSE', callId: 1, type, res, status })

test.each<[claim: string, message: unknown, answers: unknown[], sender?: 'stranger' | 'moved', faults?: number]>([
  ['a call is answered', text('getCurrentPageId'), [answer('getCurrentPageId', 'home')]],
  ['a call in the old form too', text('getCurrentPageId', {}, 'TPA'), [answer('getCurrentPageId', 'home')]],
  ['another window that names the frame is not', text('getCurrentPageId'), [], 'stranger'],
  ['the frame is not, once it shows another site', text('getCurrentPageId'), [], 'moved'],
  ['an answer is no call', text('getCurrentPageId', {}, 'TPA_RESPONSE'), []],
  ['a built-in name is no call', text('constructor'), []],
  ['nor is a record that should be a text', { intent: 'TPA2', type: 'getCurrentPageId' }, []],
  ['nor broken text', '{"intent":"TPA2"', []],
  ['nor a list', '[{"intent":"TPA2"}]', []],
  ['nor nothing', null, []],
  ['a notice gets no answer', text('heightChanged', { height: 5 }), ['height 5']],
  ['a short form counts as its field', text('heightChanged', 7), ['height 7']],
  [
    'a field of another kind counts as missing',
    text('heightChanged', { height: { valueOf: 1 } }),
    ['height undefined'],
  ],
  ['what is done late without a result is answered', text('open', { link: {} }), [answer('open', undefined)]],
  ['a refusal tells why', text('open', { link: 'x' }), [answer('open', 'No link.', false)]],
  ['a fault is reported, and told', text('getViewMode'), [answer('getViewMode', 'No mode.', false)], undefined, 1],
])('%s', async (_, message, answers, sender, faults = 0) => {
  const [page, frame] = [newWindow(), newWindow()]
  // Leaves its mark in the same list as the posted answers, so one comparison covers both, and
  // also shows that a notice got no answer.
  const resize = (height?: number) => void frame.told.push(`height ${height}`)
  answerCalls(page, line, {
    from: event => (fromFrame(event, { contentWindow: frame, src: `${APP}/widget` }) ? { resize } : undefined),
    handlers,
  })
  // The origin of a moved frame begins with `APP`, so a check that compares only the beginnings
  // would wrongly let it through.
  send(page, sender === 'stranger' ? newWindow() : frame, message, sender === 'moved' ? `${APP}.evil.example` : APP)
  // Needed even where nothing is expected, or an answer that comes late would go unnoticed.
  await settled()
  expect([frame.told, reported.mock.calls.length]).toEqual([answers, faults])
})

test('what comes too early waits: the newest of each sender, while its window is open', async () => {
  const [page, busy, calm, gone] = [newWindow(), newWindow(), newWindow(), newWindow()]
  // The page's first script has kept one before the viewer came.
  const early = Object.assign(new Event('message'), { source: calm, origin: APP, data: text('heightChanged', 0) })
  // It must be in place before `listen` is first called. Its height of 0 has to come out ahead of
  // the 600 that the same window sends later.
  Object.assign(page, { messageBuffer: [early] })
  // Returning false leaves each message unclaimed, so that it waits for a later hearer.
  listen(page, () => false)
  // Two more than are kept for one sender: 1 and 2 drop out, and 3 to 102 remain.
  for (let height = 1; height <= 102; height++) send(page, busy, text('heightChanged', height))
  send(page, gone, text('heightChanged', 500))
  gone.closed = true
  send(page, calm, text('heightChanged', 600))

  const heights: unknown[] = []
  const known = new Set([calm])
  // An unknown sender gives undefined, which leaves its messages waiting instead of using them up.
  const from = ({ source }: MessageEvent) =>
    known.has(source as typeof page) ? { resize: (height?: number) => void heights.push(height) } : undefined
  const end = answerCalls(page, line, { from, handlers })
  await settled()
  expect(heights).toEqual([0, 600])
  // `gone` is known now as well, but its window is closed, so its 500 must still not turn up.
  known.add(busy).add(gone)
  offerAgain(page)
  await settled()
  expect(heights.slice(2)).toEqual(Array.from({ length: 100 }, (_, index) => index + 3))
  end()
  send(page, calm, text('heightChanged', 700))
  await settled()
  // The first 2 and the 100 of `busy`. The 700 came after `end` and is missing.
  expect(heights).toHaveLength(102)
})

test('what a frame is told, no other page in its place can read', () => {
  const [frame, empty] = [newWindow(), newWindow()]
  tellFrame({ contentWindow: frame, src: `${APP}/widget` }, '"signed"')
  tellFrame({ contentWindow: empty, src: '' }, '"signed"')
  expect([frame.told, empty.told]).toEqual([['signed'], []])
})

test('one hearer that fails keeps the message from nobody, and one that replaces itself hears it once', () => {
  const page = newWindow()
  const heard: string[] = []
  // Replaces itself while the message is still being handed round. If the new hearer got the same
  // message, 'again' would be in the list more than once.
  const again = (): boolean => {
    end()
    end = listen(page, again)
    return heard.push('again') > 0
  }
  let end = listen(page, again)
  // Stands between the two others, so 'last' is only heard if the failure doesn't stop the round.
  listen(page, () => {
    throw new Error('Broken.')
  })
  listen(page, () => heard.push('last') > 0)
  send(page, null, 'hello')
  expect([heard, reported.mock.calls.length]).toEqual([['again', 'last'], 1])
})

test('who asks gets the answer of his partner, the reason of a refusal, or the end of his patience', async () => {
  const [frame, page] = [newWindow(), newWindow()]
  const partner = { line, here: frame, there: page, origin: APP, fields: { compId: 'map' } }
  // Answers the newest call by repeating its id and type, so a forged reply differs from a real
  // one in nothing but its sender or origin.
  const reply = (res: unknown, status: boolean, from = page, origin = APP) => {
    const { callId, type } = page.told.at(-1)
    send(frame, from, JSON.stringify({ intent: 'TPA_RESPONSE', callId, type, res, status }), origin)
  }
  const pageId = ask(partner, 'getCurrentPageId', {})
  expect(page.told).toEqual([
    { intent: 'TPA2', type: 'getCurrentPageId', callId: expect.any(String), compId: 'map', data: {} },
  ])
  // The forged replies come first, because a promise keeps its first result: had either been
  // accepted, `pageId` would be 'forged'.
  reply('forged', true, newWindow())
  reply('forged', true, page, 'https://evil.example')
  reply('home', true)
  expect(await pageId).toBe('home')

  const way = ask(partner, 'open', { link: {} })
  reply('closed', false)
  await expect(way).rejects.toBe('closed')
  // Nobody replies here, so the 5 milliseconds run out, and the error names the call.
  await expect(ask(partner, 'getViewMode', {}, 5)).rejects.toThrow('"getViewMode"')

  const heard: unknown[] = []
  // Unlike `ask`, which settles once, `call` hears every answer to the same call until `end`, so
  // 'cups' comes too late.
  const end = call(partner, 'getCurrentPageId', {}, ({ value }) => heard.push(value))
  for (const id of ['home', 'pots']) reply(id, true)
  end()
  reply('cups', true)
  expect(heard).toEqual(['home', 'pots'])
})

test('a page around the site gets one end of a channel, whether it asks with a record or with its text', async () => {
  const [page, parent] = [newWindow(), newWindow()]
  // The fake window moves nothing, so the same `port2` can go out twice. A real one could be
  // transferred only once.
  const { port1, port2 } = new MessageChannel()
  answerCalls(page, fromParent, {
    from: ({ source }) => (source === parent ? {} : undefined),
    handlers: { openMessageChannel: ({ answer }) => answer(undefined, [port2]) },
  })
  const request = { intent: 'DORVO_APPLICATION_CHANNEL_MESSAGE', type: 'openMessageChannel', callbackId: 3 }
  send(page, parent, { ...request, appDefinitionId: 'chat' })
  send(page, parent, JSON.stringify({ ...request, appDefinitionId: 'blog' }))
  const answerFor = (appDefinitionId: string) => ({
    intent: 'DORVO_APPLICATION_CHANNEL_MESSAGE_RESPONSE',
    type: 'openMessageChannel',
    appDefinitionId,
    error: null,
    callbackId: 3,
  })
  expect(parent.told).toEqual([answerFor('chat'), port2, answerFor('blog'), port2])
  port1.close()
})

// An error gives its message, a plain record stays as it is, and a response, which can't be posted
// to another window, gives its status as text.
test.each<[claim: string, reason: unknown, error: unknown]>([
  ['in words', new Error('No such route.'), 'No such route.'],
  [
    'as a service has put it',
    { error_code: -7751, error_description: 'Too large' },
    { error_code: -7751, error_description: 'Too large' },
  ],
  ['by what can be sent of an answer', new Response(null, { status: 429 }), '429'],
  ['even if nobody knows why', undefined, 'This could not be done.'],
])('site code hears why a call was refused: %s', (_, value, error) =>
  expect(fromSiteCode.write({ value, isRefused: true }, {})).toMatchObject({ result: null, error }),
)
