// The services of the chat: its start, conversations, uploads, and the sign-in to the real-time database.
import { randomUUID } from 'node:crypto'
import sharp from 'sharp'
import { decoded } from '../../src/helpers/addresses/address'
import { isRecord, parseJson } from '../../src/helpers/records'
import { type Answer, json, type Question, Refusal } from '../answers'
import { chatsOf, eventsPath, OWNER, presencePath, type Room, SITE, type StoredMessage } from './chats'
import { visitorOf } from './instance'
import { claimsOf, signed } from './tokens'

type Fields = Record<string, unknown>
/**
 * The largest number of messages in one answer.
 */
const PAGE = 50
/** The largest whole number in which the service writes times: this period never ends. */
const ALWAYS = { start: 0, end: 2 ** 63 }

/**
 * The handlers that use this can count on a record, but not on its fields: each has to check or
 * convert what it takes out.
 */
const fieldsOf = ({ body }: Question): Fields => {
  const fields = parseJson(body)
  if (!isRecord(fields)) throw new Refusal(400, 'The body must be a JSON record.')
  return fields
}

/**
 * The two kinds of token aren't interchangeable. This one bears `userId`, which `userOf` asks for;
 * the database's bears `uid` and the `paths` that may be used, and would be refused there.
 */
const chatToken = (userId: string): string => signed({ userId })
const databaseToken = (userId: string): string =>
  signed({
    uid: userId,
    paths: userId === OWNER ? [`sites/${SITE}`] : [eventsPath(userId), `sites/${SITE}/visitor-presence`],
  })

/** The database and the identity service are at this host too. */
const connection = (origin: string) => ({ databaseURL: `${origin}/`, apiKey: 'k'.repeat(39), authDomain: origin })

/**
 * Tokens and paths are made for the `visitorId` of the room that was found, and not for `cameAs`.
 * Each start has a new session, which gives each open page its own presence, even with the same
 * visitor. When the chat is closed, it gets no online period at all.
 */
export function startFor({ members, origin }: Question, cameAs: string) {
  const chats = chatsOf(members)
  const session = randomUUID()
  const { id, visitorId } = chats.roomOfVisitor(cameAs)
  return {
    options: connection(origin),
    authKey: databaseToken(visitorId),
    messagePath: eventsPath(visitorId),
    presencePath: presencePath(visitorId, session),
    location: 'Porto, PRT',
    timestamp: new Date().toISOString(),
    visitorId,
    visitorInstanceId: `${visitorId}|${session}`,
    shardId: 'shard-1',
    isBranded: false,
    availability: { onlinePeriods: chats.settings.isOpen ? [ALWAYS] : [] },
    correlationId: randomUUID(),
    coreChatToken: chatToken(visitorId),
    derivedChatroomId: id,
    chatroomId: id,
  }
}

/** What the owner's page needs to talk. */
export const startForOwner = ({ origin }: Question) => ({
  options: connection(origin),
  authKey: databaseToken(OWNER),
  messagePath: eventsPath(OWNER),
  presencePath: `sites/${SITE}/visitor-presence`,
  coreChatToken: chatToken(OWNER),
  userId: OWNER,
})

function userOf({ headers }: Question): string {
  // A token that can't be read and one without `userId`, such as a token for the database, both
  // end in the 401 below.
  const userId = claimsOf(headers.authorization)?.['userId']
  if (typeof userId !== 'string') throw new Refusal(401, 'This needs the token of the chat.')
  return userId
}

/** A room's own address, and those below it. */
function room(question: Question, rest: string): Answer {
  const { members, method, query } = question
  const chats = chatsOf(members)
  // `abc/messages` gives the id `abc` and the action `messages`. With `abc` alone the action is
  // empty, and the answer is the room itself.
  const [id = '', action = ''] = rest.split('/')
  const userId = userOf(question)
  // The user is part of the search, so a room that `roomFor` doesn't give him is answered just
  // like one that doesn't exist.
  const found = chats.roomFor(userId, id)
  if (!found) throw new Refusal(404, 'There is no such conversation.')
  // This has to stand before the next line, which takes `messages` with whatever method is left
  // and reads.
  if (action === 'messages' && method === 'POST') return json(chats.add(found, userId, fieldsOf(question)))
  if (action === 'messages') {
    // Both bounds are exclusive. With messages 1 to 120 and no bounds, the answer is 71 to 120.
    // `before=71` then gives 21 to 70, and `after=10` gives 11 to 60. `hasMore` is true each time,
    // as more were wanted than fit.
    const [before, after] = [Number(query['before'] ?? Number.POSITIVE_INFINITY), Number(query['after'] ?? 0)]
    const wanted = found.messages.filter(({ sequence }) => sequence < before && sequence > after)
    // Who has been away gets all that he missed, from the oldest on.
    const messages = query['after'] ? wanted.slice(0, PAGE) : wanted.slice(-PAGE)
    return json({ messages, hasMore: wanted.length > messages.length })
  }
  if (action === 'merge' && userId === OWNER) {
    const into = chats.roomFor(OWNER, String(fieldsOf(question)['into']))
    // Two ids can lead to the same room, so the rooms themselves are compared. One can't be merged
    // into itself.
    if (!into || into === found) throw new Refusal(400, 'There is no such other conversation.')
    chats.merge(found, into)
    return done()
  }
  // This and the next action don't return, so the answer below already shows the room as it is
  // after them.
  if (action === 'typing') chats.type(found, userId, fieldsOf(question)['isTyping'] === true)
  if (action === 'read') chats.see(found, userId, Number(fieldsOf(question)['sequence']))
  return json(shown(found, userId))
}

/**
 * Takes the user first and the message second, so that it can be handed a user once and then
 * applied to messages.
 */
const isOfOther = (userId: string) => (message: StoredMessage) => message.sender.userId !== userId
/**
 * The same room, seen from one of its two sides: for the owner the other is the visitor, and for
 * the visitor it is the owner. Unread are the other's messages after the last one seen. With 4 and
 * 6 from the other, 5 of one's own and 3 seen, that makes 2. Who has seen nothing yet counts from
 * 0.
 */
function shown({ id, name, email, visitorId, messages, seen }: Room, userId: string) {
  const other = userId === OWNER ? visitorId : OWNER
  return {
    id,
    name: userId === OWNER ? name : 'Barro',
    email,
    otherParticipantId: other,
    thumbnail: null,
    isPrivate: false,
    seenByOther: seen[other] ?? 0,
    seen: seen[userId] ?? 0,
    lastMessage: messages.at(-1),
    unreadCount: messages.filter(message => isOfOther(userId)(message) && message.sequence > (seen[userId] ?? 0))
      .length,
  }
}

/**
 * The authorization here is the `instance` of the site, as for `init`, and not the chat token that
 * `userOf` expects. The address is only checked for something on both sides of an `@`, without
 * spaces.
 */
function submission(question: Question): Answer {
  const { name, email } = fieldsOf(question)
  if (typeof name !== 'string' || typeof email !== 'string' || !/^\S+@\S+$/.test(email))
    throw new Refusal(400, 'The form needs a name and an address.')
  const { members, headers } = question
  const chats = chatsOf(members)
  chats.meet(chats.roomOfVisitor(visitorOf(headers.authorization)), name, email)
  return json({ success: true })
}

// ---- Files

const kinds = /^(?:image\/(?:png|jpeg|gif|webp)|application\/pdf|text\/(?:plain|csv)|audio\/|video\/)/

/** Takes the file out of a form with several parts. */
function fileIn(form: Buffer): { name: string; type: string; body: Buffer } | undefined {
  // The first line of such a form is its boundary, so the header with the boundary isn't needed.
  // The search runs on bytes, because turning a picture into text and back would damage it.
  const end = form.indexOf('\r\n')
  const boundary = form.subarray(0, end)
  let from = 0
  while ((from = form.indexOf(boundary, from)) >= 0) {
    const start = form.indexOf('\r\n\r\n', from)
    // The closing line begins with the boundary too, so the last part also has a `next`. From the
    // closing line itself no further part can be found, and the search ends with undefined.
    const next = form.indexOf(boundary, from + boundary.length)
    if (start < 0 || next < 0) return undefined
    const head = form.subarray(from, start).toString()
    const name = /filename="([^"]*)"/.exec(head)?.[1]
    const type = /content-type:\s*(\S+)/i.exec(head)?.[1] ?? 'application/octet-stream'
    // The content begins after the four bytes of the empty line and ends before the two bytes of
    // the line break that precedes the next boundary. Parts without a file name are plain fields
    // and are passed over; the first file wins.
    if (name !== undefined) return { name, type, body: form.subarray(start + 4, next - 2) }
    from = next
  }
  return undefined
}

async function upload({ bytes, members }: Question): Promise<Answer> {
  const file = fileIn(bytes)
  if (!file) throw new Refusal(400, 'The form has no file.')
  const { name, type, body } = file
  // The file is kept under a random id with the ending of its name: `plan.tar.gz` adds `.gz`, and
  // a name without an ending adds nothing. Two files of the same name don't meet.
  const id = `${randomUUID()}${/\.\w+$/.exec(name)?.[0] ?? ''}`
  // Types outside `kinds` are kept as plain bytes, and `uploaded` later serves the file under the
  // kept type. The answer below still names the type that the form gave.
  chatsOf(members).keep(id, kinds.test(type) ? type : 'application/octet-stream', body)
  // `sharp` fails for what isn't a picture. That is no error here: the answer then simply lacks
  // width and height.
  const size = await sharp(body)
    .metadata()
    .catch(() => undefined)
  return json([
    {
      original_file_name: name,
      file_name: id,
      file_url: id,
      mime_type: type,
      file_size: body.length,
      ...(size && { width: size.width, height: size.height }),
    },
  ])
}

/**
 * The file goes out under the type it was kept with, and `nosniff` holds browsers to that. Since
 * each upload gets an id of its own, the answer can be marked as lasting.
 */
export function uploaded({ members, query }: Question, id: string): Answer {
  const file = chatsOf(members).uploaded(id)
  if (!file) throw new Refusal(404, 'There is no such file.')
  const name = query['dn']
  // Only a request with `dn` gets this header. The `filename*` form takes percent-encoded UTF-8,
  // so names with accents or quotes come through whole.
  const disposition = name && { 'content-disposition': `inline; filename*=UTF-8''${encodeURIComponent(name)}` }
  return {
    type: file.type,
    body: file.read(),
    headers: { ...(disposition || {}), 'x-content-type-options': 'nosniff' },
    isLasting: true,
  }
}

// ---- The way to the database

function identity({ body }: Question): Answer {
  const { token } = parseJson(body) as { token?: string }
  const claims = claimsOf(token)
  if (!claims) throw new Refusal(400, 'INVALID_CUSTOM_TOKEN')
  const idToken = signed({ ...claims, sub: claims['uid'], user_id: claims['uid'] })
  return json({ idToken, refreshToken: token, expiresIn: '3600', isNewUser: false })
}

function account(question: Question): Answer {
  const claims = claimsOf(fieldsOf(question)['idToken'])
  return json({ users: [{ localId: claims?.['uid'], customAuth: true }] })
}

function databaseItems({ members, query }: Question, path: string): Answer {
  // Without a valid token there are no paths, and the request ends in the 401 below.
  const paths = (claimsOf(query['auth'])?.['paths'] ?? []) as string[]
  // Decoded before the check, so that the path compared is the very path that is read.
  const wanted = decoded(path)
  // The slash after `top` matters: without it, rights to `sites/1` would also open `sites/10`.
  if (!paths.some(top => wanted === top || wanted.startsWith(`${top}/`))) throw new Refusal(401, 'Permission denied')
  return json(chatsOf(members).realtime.at(wanted.split('/')))
}

/**
 * `room` above uses this before its line. That works because requests come only after the whole
 * module has run.
 */
const done = (): Answer => json({ success: true })
type Service = [address: RegExp, answer: (question: Question, rest: string) => Answer | Promise<Answer>]

/**
 * The addresses are matched from their start, and those without an open end to their last
 * character as well. Services that need `rest`, such as `room`, `databaseItems` and `uploaded`,
 * have a group in their address for it.
 */
export const chatServices: Service[] = [
  [
    /^\/_api\/crm-inbox-server\/chat\/init$/,
    question => json(startFor(question, visitorOf(question.headers.authorization))),
  ],
  [
    /^\/_api\/crm-inbox-server\/chat\/uploadToken$/,
    ({ origin }) =>
      json({ token: signed({ may: 'upload' }), url: `${origin}/_api/chat-media/address`, folderId: 'chat' }),
  ],
  [
    /^\/_api\/chat-media\/address$/,
    ({ origin }) => json({ upload_url: `${origin}/_api/chat-media/files`, upload_token: signed({ may: 'upload' }) }),
  ],
  [/^\/_api\/chat-media\/files$/, upload],
  [
    /^\/_api\/chat-web\/v1\/real-time-tokens$/,
    question => {
      // Trades the chat token for one of the database, for the same user. `eventsPath` begins with
      // a slash here, unlike the paths in the token; the database drops it when it splits a path
      // into steps.
      const userId = String(claimsOf(fieldsOf(question)['token'])?.['userId'])
      const eventPath = `/${eventsPath(userId)}`
      return json({ options: connection(question.origin), authKey: databaseToken(userId), eventsPath: eventPath })
    },
  ],
  [
    /^\/_api\/chat-web\/v1\/settings$/,
    question => {
      if (userOf(question) !== OWNER) throw new Refusal(403, 'Only the owner can choose this.')
      chatsOf(question.members).choose(fieldsOf(question))
      return done()
    },
  ],
  [
    /^\/_api\/chat-web\/v1\/chatrooms$/,
    question => {
      const userId = userOf(question)
      return json({
        rooms: chatsOf(question.members)
          .roomsFor(userId)
          .map(found => shown(found, userId)),
      })
    },
  ],
  [/^\/_api\/chat-web\/v1\/chatrooms\/(.+)$/, room],
  [/^\/_api\/auto-messages-server\/v1\/lcf\/submissions$/, submission],
  [/^\/_api\/auto-messages-server\/v1\/lcf\/firstExpand$/, done],
  [/^\/_api\/(?:chat-presence-server|action-triggers-server)\//, done],
  [/^\/identitytoolkit\/v3\/relyingparty\/verifyCustomToken$/, identity],
  [/^\/identitytoolkit\.googleapis\.com\/v1\/accounts:signInWithCustomToken$/, identity],
  [/^\/identitytoolkit\.googleapis\.com\/v1\/accounts:lookup$/, account],
  [
    /^\/securetoken\.googleapis\.com\/v1\/token$/,
    ({ body }) => {
      // This body is a form and not JSON, so `fieldsOf` can't read it. The refresh token goes back
      // unchanged and can be used again for the next id token.
      const token = new URLSearchParams(body).get('refresh_token')
      const claims = claimsOf(token)
      if (!claims) throw new Refusal(400, 'INVALID_REFRESH_TOKEN')
      const idToken = signed({ ...claims, sub: claims['uid'] })
      return json({ id_token: idToken, access_token: idToken, refresh_token: token, expires_in: '3600' })
    },
  ],
  [/^\/(sites\/.+)\.json$/, databaseItems],
  [
    /^\/\.lp$/,
    ({ members, query, headers }) => chatsOf(members).realtime.longRequests.answer(query, headers.host ?? ''),
  ],
  [/^\/chat-files\/(.+)$/, uploaded],
]
