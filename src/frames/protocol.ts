// Who may say what in messages between windows. Both ends compile against these tables: the viewer, and the programs in
// its frames. So this file imports helpers only.
import { isRecord } from '../helpers/records'

/** What a field can hold. */
interface Kinds {
  text: string
  number: number
  flag: boolean
  record: Readonly<Record<string, unknown>>
  list: readonly unknown[]
  any: unknown
}
export type Fields = Readonly<Record<string, keyof Kinds>>
/** Fields that arrived. Each may be missing, since a frame can send anything. */
export type Given<F extends Fields> = { readonly [Name in keyof F]?: Kinds[F[Name]] }

const isOfKind: { readonly [Kind in keyof Kinds]: (value: unknown) => boolean } = {
  text: value => typeof value === 'string',
  number: value => typeof value === 'number' && !Number.isNaN(value),
  flag: value => typeof value === 'boolean',
  record: isRecord,
  list: Array.isArray,
  any: () => true,
}

/** Takes the known fields out of a message. A field that holds something of another kind is left out. */
export function given<F extends Fields>(fields: F, message: unknown): Given<F> {
  const all = isRecord(message) ? Object.entries(message) : []
  return Object.fromEntries(
    all.filter(([name, value]) => Object.hasOwn(fields, name) && isOfKind[fields[name]!](value)),
  ) as Given<F>
}

/** One call of a line. */
export interface Row {
  /** What its `data` brings. */
  readonly data?: Fields
  /** Callers may send this field alone in place of a record. */
  readonly short?: string
  /** Only the type counts. Calls without it get no answer. */
  readonly reply?: unknown
}
/** The result of a call, or the reason why it was refused. */
export interface Outcome {
  readonly value?: unknown
  readonly isRefused: boolean
}
type Message = Readonly<Record<string, unknown>>

/** How partners of one kind call each other in one direction. */
export interface Line {
  /** What calls bear as `intent`. The first one is written, all are understood. */
  readonly intents: readonly [string, ...string[]]
  /** What answers bear as `intent`. */
  readonly answers: string
  /** The field with the id by which a call finds its answers. */
  readonly id: string
  /** What calls bear beside `type`, `data` and the id. */
  readonly fields: Fields
  readonly calls: Readonly<Record<string, Row>>
  /** Whether messages are JSON texts. Else they are records, and texts of records are understood too. */
  readonly isText: boolean
  /** What an answer bears beside `intent`, `type` and the id, and how it is read. */
  write(outcome: Outcome, call: Message): Message
  read(answer: Message): Outcome
}

/** A failure that the caller is meant to read. It counts as an ordinary answer. */
export interface Refusal {
  error: { message: string }
}

/** From applications in frames to the page. */
export const fromApplications = {
  intents: ['TPA2', 'TPA'],
  answers: 'TPA_RESPONSE',
  id: 'callId',
  fields: { compId: 'text', version: 'text', namespace: 'text', originFrame: 'text' },
  calls: {
    getCurrentPageId: { reply: '' as string },
    getViewMode: { reply: {} as { editMode: string } },
    heightChanged: { data: { height: 'number', overflow: 'flag' }, short: 'height' },
    navigateTo: { data: { link: 'record' }, reply: {} as Refusal | undefined },
  },
  isText: true,
  write: ({ value, isRefused }) => ({ res: value, status: !isRefused }),
  read: ({ res, status }) => ({ value: res, isRefused: !status }),
} as const satisfies Line

/** From the page to applications in frames: events, with what they bring. */
export interface ToApplications {
  COMMON_CONFIG_UPDATE: object
  CONSENT_POLICY_UPDATE: { defaultPolicy: boolean; policy: object }
  MEMBER_DETAILS_UPDATED: object
  SESSION_CHANGED: { userSession: string }
  SITE_METADATA_CHANGED: { title: string; description: string }
}
/** An event as it is sent. */
export interface ApplicationEvent<Type extends keyof ToApplications = keyof ToApplications> {
  intent: 'addEventListener'
  eventType: Type
  params: ToApplications[Type]
}

/** From the page that shows the site in a frame. */
export const fromParent = {
  intents: ['DORVO_APPLICATION_CHANNEL_MESSAGE'],
  answers: 'DORVO_APPLICATION_CHANNEL_MESSAGE_RESPONSE',
  id: 'callbackId',
  fields: { appDefinitionId: 'text' },
  calls: {
    /** The answer brings one end of a message channel to the site's code for this application. */
    openMessageChannel: { reply: undefined },
  },
  isText: false,
  write: ({ value, isRefused }, { appDefinitionId }) => ({ appDefinitionId, error: isRefused ? value : null }),
  read: ({ error }) => ({ value: error ?? undefined, isRefused: Boolean(error) }),
} as const satisfies Line

/** To the page that shows the site in a frame, or to the editor around its preview. */
export type ToParent =
  | 'dorvoStart'
  | 'viewerStart'
  | 'dorvoReady'
  | 'viewerReady'
  | { siteHeight: number }
  | { intent: (typeof fromParent)['answers']; type: 'dorvoReady' | 'dorvoPageChange' }

/** A video player in a frame. All its messages, in both directions, bear this text as `api`. */
export const PLAYER = 'quv-video-fx-player'
export const fromPlayer = {
  type: 'text',
  currentTime: 'number',
  duration: 'number',
  volume: 'number',
  muted: 'flag',
} as const satisfies Fields
/** To the player: what can be called, with its arguments. */
export interface ToPlayer {
  load: [address: string, options: { loop: boolean; mute: boolean; rate: number; preload: string }]
  play: []
  pause: []
  seek: [seconds: number]
  setVolume: [volume: number]
  setMute: [isMuted: boolean]
  setRate: [rate: number]
}

/** The window for a log-in through another service. All its messages, in both directions, bear this text as `src`. */
export const SOCIAL_LOGIN = 'quv-social-login'
/** It brings a token, or what the service has answered to one. */
export const fromSocialLogin = { token: 'text', payload: 'record' } as const satisfies Fields
export interface ToSocialLogin {
  src: typeof SOCIAL_LOGIN
  type: string
  action: 'revoke'
}
