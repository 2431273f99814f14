// What the parts of the chat share. The start makes it once, and hands it to everybody.
import type { ThunkAction, ThunkDispatch } from 'redux-thunk'
import type { Identity } from './client/access'
import type { ChatClient } from './client/client'
import type { HostBridge } from './host/bridge'
import type { FrameSize } from './host/frameSize'
import type { StorageBridge } from './host/storage'
import type { ChatBus } from './messages/bus'
import type { RealtimeClient } from './realtime/client'
import type { Operations } from './reports/operations'
import type { Report } from './reports/report'
import type { ChatServer } from './server/chatServer'
import type { Http } from './server/http'
import type { FileHosts } from './server/media'
import type { AvailabilityWatch } from './start/availability'
import type { ChatPage, LanguageSettings } from './start/page'
import type { Phases } from './start/phases'
import type { ChatAction, ChatState } from './store/state'
import type { Translate } from './texts/texts'

/** What the visitor types before the conversation is there. It goes on from there. */
export interface FirstWords {
  text: string
  /** Whether he has sent them already. */
  isSent: boolean
}

export interface Chat {
  window: Window & typeof globalThis & ChatPage
  host: HostBridge
  frame: FrameSize
  bus: ChatBus
  phases: Phases
  http: Http
  /** The service that exchanges sign-in tokens. */
  identityUrl: string
  server: ChatServer
  files: FileHosts
  availability: AvailabilityWatch
  languages: LanguageSettings
  translate: Translate
  firstWords: FirstWords
  report: Report
  operations: Operations
  /** Notes what has happened, for the report of a later error. */
  breadcrumb(category: string, message: string): void
  /** The live connection. Its code comes with the first call. */
  realtime(): Promise<RealtimeClient>
  /** What drives the conversations. It is there as soon as the visitor is signed in. */
  client(): Promise<ChatClient>
  signIn(who: Identity): Promise<void>
  /** What the page around keeps for the chat. */
  storage(): Promise<StorageBridge>
}

export type ChatThunk<Result = void> = ThunkAction<Result, ChatState, Chat, ChatAction>
type ChatDispatch = ThunkDispatch<ChatState, Chat, ChatAction>
export interface ChatStore {
  getState(): ChatState
  dispatch: ChatDispatch
  subscribe(listener: () => void): () => void
}
