// The chat's services: the answer of each, the shortest start, and how refusals look.

export type Answer = { status: number; body: unknown }
const ok = (body: unknown = {}): Answer => ({ status: 200, body })

/** Most services answer plainly, some inside an envelope. A refusal in an envelope has status 200. */
export const envelope = (payload: unknown) => ok({ success: true, payload })
export const refusal = ok({ success: false, errorCode: 403, errorDescription: 'The instance has expired' })

/** A signed token of three parts. */
export const token = (content: object) =>
  `eyJhbGciOiJSUzI1NiJ9.${btoa(JSON.stringify(content)).replace(/=+$/, '')}.c2lnbmF0dXJl`

// The largest signed 64-bit number, as a browser reads it.
const forever = 2 ** 63
const connection = { databaseURL: 'https://visitors.example/', apiKey: 'k'.repeat(39), authDomain: 'signin.example' }

/** What the widget can't start without. Such a business has no opening hours, and its chat is always open. */
export const shortInit = {
  options: connection,
  authKey: token({ uid: 'visitor-1' }),
  messagePath: 'sites/site-1/messages/visitor-1',
  presencePath: 'sites/site-1/visitor-presence/visitor-1|visit-1',
  timestamp: '2026-03-05T09:30:00.123Z',
  visitorId: 'visitor-1',
  visitorInstanceId: 'visitor-1|visit-1',
  shardId: 'shard-3',
  correlationId: 'start-1',
  derivedChatroomId: 'room-visitor',
  coreChatToken: token({ room: 'room-visitor' }),
}

export const fullInit = {
  ...shortInit,
  location: 'Lyon, France',
  isBranded: true,
  availability: { onlinePeriods: [{ start: 0, end: forever }] },
  chatroomId: 'room-visitor',
  coreChat: {
    chatroomId: 'room-visitor',
    coreChatToken: shortInit.coreChatToken,
    realTimeToken: null,
    visitorDisplayData: null,
  },
}

const upload = { token: 'upload-token', url: 'https://media.example/upload/url' }
const chat = '/_api/crm-inbox-server/chat'

/** By request. Services whose answer nobody reads send an empty record. */
export const services: Readonly<Record<string, Answer>> = {
  [`POST ${chat}/init`]: ok(fullInit),
  [`GET ${chat}/uploadToken`]: ok({ ...upload, folderId: 'folder-1' }),
  [`PUT ${chat}/settings/editor`]: ok(),
  'GET /_api/crm-inbox-server/attachment/private/a.png': ok({ url: 'signed/a.png?expires=1' }),
  'POST /_api/chat-web/v1/real-time-tokens': ok({
    options: { databaseURL: connection.databaseURL, apiKey: connection.apiKey },
    authKey: shortInit.authKey,
    eventsPath: '/sites/site-1/messages/visitor-1',
  }),
  'POST /_api/chat-integration/v1/social/private-chatrooms': ok({
    chatroomId: 'room-ann',
    chatroom: { displayData: { name: 'Ann', image: { url: 'https://media.example/ann.png' } } },
  }),
  'POST /_api/chat-presence-server/v1/presence/user-presence': ok(),
  'POST /_api/action-triggers-server/v1/report-event': ok(),
  'POST /_api/auto-messages-server/v1/lcf/firstExpand': ok(),
}

/** The media store answers in two steps; the second is a list of files. */
export const mediaStore = {
  address: ok({ upload_url: 'https://media.example/upload', upload_token: 'upload-1' }),
  picture: ok([
    {
      original_file_name: 'a.png',
      file_name: 'media-1.png',
      file_url: 'media/media-1.png',
      mime_type: 'image/png',
      file_size: 1536,
      width: 800,
      height: 600,
    },
  ]),
}

/** What the caller gets of an answer. */
export const envelopes = [
  { claim: 'an answer without envelope is the data', sends: ok({ a: 1 }), expects: { a: 1 } },
  { claim: 'the fields of a payload become the data', sends: envelope({ a: 1 }), expects: { a: 1 } },
  { claim: 'a list stays a list', sends: envelope([{ a: 1 }]), expects: [{ a: 1 }] },
  { claim: 'a payload may be false', sends: envelope(false), expects: false },
  { claim: 'a payload of null is an empty record', sends: envelope(null), expects: {} },
  {
    claim: 'fields beside the payload stay',
    sends: ok({ success: true, payload: { a: 1 }, b: 2 }),
    expects: { a: 1, b: 2 },
  },
  { claim: 'a refusal with status 200 is a failure', sends: refusal, expects: undefined },
]

const init = (change: object) => ok({ ...fullInit, ...change })

/** What a visitor sees after the start-up request, the site's lead form being optional. */
export const cases = [
  {
    claim: 'a business without hours is always open',
    sends: ok(shortInit),
    expects: { canWrite: true, isOffline: false, isBranded: false },
  },
  { claim: 'a period may never end', sends: ok(fullInit), expects: { canWrite: true, isOffline: false } },
  {
    claim: 'hours without any period mean closed',
    sends: init({ availability: { onlinePeriods: [] } }),
    expects: { canWrite: false, isOffline: true },
  },
  {
    claim: 'the list of periods may be absent',
    sends: init({ availability: {} }),
    expects: { canWrite: false, isOffline: true },
  },
  {
    claim: 'the whole answer may come in an envelope',
    sends: envelope(fullInit),
    expects: { canWrite: true, isOffline: false, isBranded: true },
  },
  { claim: 'a refused start leaves the page alone', sends: refusal, expects: { isOpen: false, room: '' } },
]
