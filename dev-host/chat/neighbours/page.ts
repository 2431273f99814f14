// What the page and the chat's frame say to each other. Every message travels as JSON text, so `undefined` is absent.

export interface Call {
  type: string
  callId?: string | number
  data?: object
}
const topic = (name: string): string => `TPA_PUB_SUB_ChatWidget.${name}`

/** Calls of the chat whose answers differ from page to page. */
export const calls = {
  alive: { type: 'appIsAlive' },
  layoutSettings: { type: 'getValue', data: { scope: 'APP', key: 'layout' } },
  behaviourSettings: { type: 'getValue', data: { scope: 'APP', key: 'behaviour' } },
  onExpandRequest: {
    type: 'registerEventListener',
    data: { eventKey: topic('expandWidget'), receivePastEvents: true },
  },
} as const satisfies Record<string, Call>

/** The answer to a request on a topic has a topic of its own, which ends with the request's id. */
const answer = (request: string, requestId: string, eventData: object) => ({
  eventKey: topic(`${request}Response.${requestId}`),
  eventData,
  isPersistent: true,
})

/** An event for a frame that asked for it. */
const event = (eventType: string, params: unknown) => ({ intent: 'addEventListener', eventType, params })
const published = (request: string, data?: unknown) => ({
  data,
  name: `ChatWidget.${request}`,
  origin: 'site-code-context',
})
/** A request from the site's code or another frame of the application. Some publish nothing with it. */
export const request = (name: string, data?: unknown) => event(topic(name), published(name, data))

const navigation = (toPage: string, fromPage: string, more = {}) =>
  event('PAGE_NAVIGATION', {
    toPage,
    fromPage,
    isAppOnPage: false,
    wasAppOnPage: false,
    didDynamicPageChange: false,
    didLanguageChange: false,
    ...more,
  })

/** Colours come resolved. One that was never chosen is an empty record, and the site's own have no `reference`. */
const styles = {
  fonts: { imageSpriteUrl: '', cssUrls: [], fontsMeta: [] },
  siteTextPresets: {},
  isVisualFocusEnabled: false,
  siteColors: [
    { name: 'color_11', value: '#112233' },
    { name: 'color_15', value: '#222222' },
    { name: 'color_18', value: '#2D41A9' },
  ],
  style: {
    colors: { primaryColor: {}, textColor: { themeName: 'color_15', value: '#222222' } },
    numbers: {},
    booleans: { responsive: false },
    fonts: {},
    googleFontsCssUrl: '',
    uploadFontFaces: '',
  },
}

/** What the page usually answers. Errors are ordinary answers with an `error`. `undefined`: no answer at all. */
export function replyOf({ type, data = {} }: Call): unknown {
  const { key, receivePastEvents } = data as { key?: string; receivePastEvents?: boolean }
  const replies: Readonly<Record<string, unknown>> = {
    appIsAlive: styles,
    getCurrentPageId: 'page-a',
    siteInfo: { pageTitle: 'Home', baseUrl: 'https://site.example', url: 'https://site.example' },
    getValue: { error: { message: `key ${key} not found in APP scope` } },
    registerEventListener: receivePastEvents ? { data: [], drain: true } : undefined,
    onReady: null,
    smCurrentMember: null,
  }
  return replies[type]
}

interface Case {
  claim: string
  query?: object
  /** Other answers than usual. */
  answers?: { call: Call; res: unknown }[]
  /** Events for the frame, one after the other. */
  sends?: object[]
  /** What the visitor sees then. */
  expects?: object
  /** What the frame publishes. */
  publishes?: object
}
const phone = { deviceType: 'mobile' }

export const cases: Case[] = [
  { claim: 'a request to open may come without data', sends: [request('expandWidget')], expects: { isOpen: true } },
  {
    claim: 'a request with an id is answered',
    sends: [request('expandWidget', { requestId: 'r1' })],
    expects: { isOpen: true, size: '376 x 549' },
    publishes: answer('expandWidget', 'r1', { success: true }),
  },
  {
    claim: 'a request from before the chat loaded comes with the subscription',
    answers: [
      { call: calls.onExpandRequest, res: { data: [published('expandWidget', { requestId: 'r1' })], drain: true } },
    ],
    expects: { isOpen: true },
    publishes: answer('expandWidget', 'r1', { success: true }),
  },
  {
    claim: 'an empty message is refused',
    sends: [request('sendMessage', { message: '', requestId: 'r2' })],
    publishes: answer('sendMessage', 'r2', { success: false }),
  },
  {
    claim: 'a social room needs an id',
    sends: [request('getChannel', { type: 'Social', requestId: 'r3' })],
    publishes: answer('getChannel', 'r3', { success: false }),
  },
  { claim: 'the owner may never have saved a tab of settings', expects: { corner: 'right', color: '#2D41A9' } },
  {
    claim: 'a saved tab comes under its key',
    answers: [{ call: calls.layoutSettings, res: { layout: { position: '2' } } }],
    expects: { corner: 'left' },
  },
  {
    claim: 'another page may be one without chat',
    answers: [{ call: calls.behaviourSettings, res: { behaviour: { pagesWithChat: ['page-a'] } } }],
    sends: [navigation('page-b', 'page-a')],
    expects: { size: '0 x 0' },
  },
  {
    claim: 'another item of a router page is the same page',
    answers: [{ call: calls.behaviourSettings, res: { behaviour: { pagesWithChat: ['page-a'] } } }],
    sends: [navigation('page-a', 'page-a', { didDynamicPageChange: true, routerData: { slug: 'blue' } })],
    expects: { size: '376 x 70' },
  },
  {
    claim: 'a press on the mobile action bar opens the chat',
    query: phone,
    sends: [event('QUICK_ACTION_TRIGGERED', { quickAction: 'chat-app' })],
    expects: { isOpen: true },
  },
  {
    claim: 'closed and opened again at once, it is open, though the page answers no wish for the size it has',
    sends: ['expandWidget', 'collapseWidget', 'expandWidget'].map(name => request(name)),
    expects: { isOpen: true, size: '376 x 549' },
  },
]

/** What the page answers to a frame on the home page of a desktop, one after the other. `undefined`: nothing at all. */
export const answers: { claim: string; sends: Call & { intent?: string }; expects?: object }[] = [
  { claim: 'a call without data is a call', sends: { type: 'getCurrentPageId' }, expects: { res: 'home' } },
  { claim: 'both intents are served', sends: { type: 'getCurrentPageId', intent: 'TPA' }, expects: { res: 'home' } },
  {
    claim: 'a frame may be as small as nothing',
    sends: { type: 'resizeWindow', data: { width: 0, height: 0 } },
    expects: { status: true },
  },
  {
    claim: 'listening to a topic has no answer',
    sends: { type: 'registerEventListener', data: { eventKey: topic('getChatState') } },
  },
  {
    claim: 'unless past events are asked for',
    sends: { type: 'registerEventListener', data: { eventKey: topic('focusChannel'), receivePastEvents: true } },
    expects: { res: { data: [], drain: true } },
  },
  {
    claim: 'full screen is for phones',
    sends: { type: 'setFullScreenMobile', data: { isFullScreen: true } },
    expects: { status: true, res: { error: { message: 'show full screen is only available in Mobile view' } } },
  },
  { claim: 'what the frame knows from its address is not answered', sends: { type: 'getDeviceType' } },
]
