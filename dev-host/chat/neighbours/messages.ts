// Messages and rooms as they are written. `stored` makes of them what the database gives back.
import { now } from './database'

/**
 * The `mimeType` decides which fields `data` has: `text` for plain text, a file's address and name
 * for `uri/file`, a `cta` for a button.
 */
type Part = { mimeType: string; data: Record<string, unknown> }

/**
 * Every field that a message can have, before the database drops some. `stored` later removes the
 * `null` fields and the empty lists, but keeps `''`, `0` and `false`. `content` is spread last and
 * replaces whole fields, so a given `data` list isn't joined to the default. Messages share their
 * time and sequence unless a case sets them. A case about order therefore has to give its own
 * `createdAt`.
 */
const message = (id: string, content: Record<string, unknown> & { data?: Part[] }) => ({
  id,
  chatroomId: 'room-visitor',
  summary: '',
  createdAt: now,
  messageType: 'message',
  messageTypeVersion: 1,
  sender: { type: 'user', userId: 'owner-1' },
  senderDisplayData: null,
  templateData: null,
  data: [] as Part[],
  deliveryMethods: ['Chat'],
  badges: [],
  isEphemeral: false,
  isSilent: false,
  sequence: 0,
  ...content,
})

/**
 * The words stand twice, as the summary and as the only part, yet the cases expect to read them
 * once. `more` comes last and can replace anything, such as the sender with `null` or the time
 * with a later one.
 */
const text = (id: string, words: string, more: object = {}) =>
  message(id, { summary: words, data: [{ mimeType: 'text/plain', data: { text: words } }], ...more })

/**
 * The id follows from the kind, so two files in one conversation would both be `file-1` and count
 * as the same message. `type` is optional: with it a visitor reads `pdf b.pdf 500 B`, without it
 * just the name and the size. 1536 bytes are shown as 1536 / 1024 = `1.50 KB`.
 */
const attachment = (kind: 'image' | 'file', data: Record<string, unknown>) =>
  message(`${kind}-1`, {
    summary: data.fileName,
    data: [{ mimeType: `uri/${kind}`, data: { mediaFileId: 'media-1', mediaProvider: 'QuvMediaPublic', ...data } }],
  })

/**
 * The address goes in as it is given, also one that starts with `javascript:`. Leaving such a
 * button out is the widget's task, and the case about buttons expects just the other two.
 */
const button = (text: string, url: string): Part => ({ mimeType: 'button', data: { cta: { text, url } } })

/**
 * The content is in `templateData`, so `data` stays empty and is gone after `stored`. `fields`
 * takes anything, because a case puts `null` between two fields: of three entries two are kept,
 * and the list comes back as a record with the keys 0 and 2.
 */
const form = (fields: unknown[]) =>
  message('form-1', {
    messageType: 'template/form',
    summary: 'Table for Friday',
    templateData: { title: 'Table for Friday', text: '', fields },
  })

/**
 * Examples that several cases share. Cases change them by spreading into a new record, never in
 * place, as the next case gets the same objects. The ids differ, so that they can stand in one
 * conversation. In `form` the number 4 and the text `'0'` are answers that must be shown, while
 * `Phone` with its empty text must not appear.
 */
export const messages = {
  text: text('text-1', 'Hello!'),
  fromVisitor: text('text-2', 'Are you open today?', { sender: { type: 'Visitor', userId: 'visitor-1' } }),
  system: text('system-1', 'Ann joined the conversation', { sender: null }),
  byEmail: text('email-1', 'See you then', { deliveryMethods: ['Email'] }),
  bySms: text('sms-1', 'On my way', { deliveryMethods: ['SMS'] }),
  file: attachment('file', {
    uri: 'https://media.example/b.pdf',
    fileName: 'b.pdf',
    type: 'application/pdf',
    fileSize: 500,
  }),
  form: form([
    { name: 'Guests', value: 4 },
    { name: 'Children', value: '0' },
    { name: 'Phone', value: '' },
  ]),
  /** Cards of other applications. Their content is the application's own. */
  card: (messageType: string, templateData: unknown) =>
    message('card-1', { messageType, templateData, summary: 'Your order is ready' }),
}

/** What a visitor reads in the conversation after these messages arrived, in this order. */
export const cases = [
  {
    claim: 'a form has no parts, and no list for them. An answer may be a number, and "0" is one',
    sends: [messages.form],
    expects: ['Table for Friday Guests 4 Children 0'],
  },
  {
    claim: 'a removed field leaves a hole, and the fields after it stay',
    sends: [form([{ name: 'Day', value: 'Friday' }, null, { name: 'Guests', value: 4 }])],
    expects: ['Table for Friday Day Friday Guests 4'],
  },
  {
    claim: 'a removed part leaves a hole, and the other parts stay',
    sends: [{ ...messages.text, data: [null, ...messages.text.data, ...messages.file.data] }],
    expects: ['Hello! pdf b.pdf 500 B'],
  },
  {
    claim: 'a message without sender is no reply of the business',
    sends: [messages.system],
    expects: ['Ann joined the conversation'],
  },
  {
    claim: 'messages of other channels belong to the conversation',
    sends: [messages.byEmail, messages.bySms],
    expects: ['See you then', 'On my way'],
  },
  {
    claim: 'a card may be empty but for its summary',
    sends: [messages.card('template/minimal', {})],
    expects: ['Your order is ready'],
  },
  {
    claim: 'a button may lead to a phone or a mailbox, but never runs a script',
    sends: [
      message('button-1', {
        data: [
          button('Call us', 'tel:+351253000000'),
          button('Write', 'mailto:ana@pots.example'),
          button('Run', 'javascript:alert(1)'),
        ],
      }),
    ],
    expects: ['Call us Write'],
  },
  {
    claim: 'words are text, never markup',
    sends: [text('text-3', 'a <b>bold</b> move & more')],
    expects: ['a <b>bold</b> move & more'],
  },
  { claim: 'a message that arrives twice is one message', sends: [messages.text, messages.text], expects: ['Hello!'] },
  {
    claim: "the server's copy of a sent message replaces the visitor's",
    sends: [messages.fromVisitor, { ...messages.fromVisitor, createdAt: now + 900, sequence: 7 }],
    expects: ['Are you open today?'],
  },
  {
    claim: 'a late message stands where it was written',
    sends: [text('text-5', 'second', { createdAt: now + 1000 }), text('text-4', 'first')],
    expects: ['first', 'second'],
  },
  ...[
    { claim: 'the size of a large file has two decimals', fileSize: 1536, shown: ' 1.50 KB' },
    { claim: 'a size may be a text', fileSize: '1536', shown: ' 1.50 KB' },
    { claim: 'an empty file has a size', fileSize: 0, shown: ' 0 B' },
    { claim: 'an unknown size is left out', fileSize: 'unknown', shown: '' },
  ].map(({ claim, fileSize, shown }) => ({
    claim,
    sends: [attachment('file', { uri: 'https://media.example/b.pdf', fileName: 'b.pdf', fileSize })],
    expects: [`b.pdf${shown}`],
  })),
]

/** What a collapsed chat makes of them. */
export const threeMore = ['one', 'two', 'three'].map(words => text(words, words))

/** Nothing is left of an empty list of rooms, and a room may have neither name nor picture. */
export const roomLists = [
  { claim: 'no room is an empty list', sends: { rooms: [] }, expects: [] },
  { claim: 'a room may have no name', sends: { rooms: [{ id: 'room-group', isPrivate: false }] }, expects: [''] },
]
