// What the page's own scripts put on its window, for everyone who reads it there. Types only.
import type { ConsentCategories, PageRecords } from './records'

export interface PageWindow extends Window, PageRecords {
  consentPolicyManager?: ConsentPolicyManager
  quvBiSession?: QuvBiSession
  startWatch?: StartWatch
  trustedTypes?: TrustedTypes
  /** Starts of applications, for the operations logger. */
  suvaro?: {
    apps?: Record<string, { startLoadTime: number; interactions?: Record<string, { timestamp: number }> }>
    sessionId?: string
    /** Ends somebody's watch over the start. */
    clearLoadTimeout?(): void
  }
  /** Window messages that came before the viewer listened, and who collects them. */
  messageBuffer?: MessageEvent[]
  messageHandler?: (event: MessageEvent) => unknown
  /** The same for what broke, and for steps back and forward. */
  earlyFaults?: Event[]
  faultHandler?: (event: Event) => unknown
  /** The visitor's part of the records. An error's body may stand there too: check what came. */
  dynamicModel?: Promise<unknown>
  precreatedFeskWorker?: Worker
  quvFirstPaint?: number
  /** The error service's client, for packages from outside. */
  SentrySDK?: object
  quvEmbedsAPI?: { getAppToken?(appDefinitionId: string): string | undefined }
  /** The settings of the loader for modules from outside, until it comes and takes their place. */
  require?: unknown
}

/** Strict pages take markup and addresses of scripts only from a named policy. Not all browsers know such rules. */
export interface TrustedTypes {
  createPolicy<R extends Record<string, (text: string) => string>>(name: string, rules: R): R
}

/** Looks after the start of the page: it is there before the viewer, and may be all that ever runs. */
export interface StartWatch {
  /** The visitor has gone back or forward: the page that the server wrote is not the one that he wants. */
  isPageLeft: boolean
  /** The viewer has drawn it. */
  pageStands(): void
  /** No viewer will come, or not soon: the visitor keeps what the server drew, or gets the message. */
  giveUp(): void
  /** The message, with a button to try again. */
  tellVisitor(place: Element): void
}

export interface ConsentDetails {
  /** The visitor has not chosen yet. */
  defaultPolicy: boolean
  policy: ConsentCategories
  createdDate?: Date
}
export interface ConsentHeader {
  'consent-policy': string
}
export interface ConsentOptions {
  baseUrl?: string
  /** What the site wants while the visitor has not chosen. */
  consentPolicy?: ConsentCategories | undefined
}

/** Its operations work without their object, too. */
export interface ConsentPolicyManager {
  config: {
    /** Of the site. */
    baseUrl?: string
    /** What the site wants while the visitor has not chosen. */
    consentPolicy?: ConsentCategories | undefined
    /** What holds while neither has said anything. */
    readonly openPolicy: ConsentCategories
    /** The page has an address of the hosting service. */
    readonly isOwnHost: boolean
  }
  /** Choices that were made before the page's body had come. */
  early: Parameters<ConsentPolicyManager['setConsentPolicy']>[]
  getCurrentConsentPolicy(): ConsentDetails
  _getConsentPolicyHeader(): ConsentHeader
  /** The current policy with the categories that the argument decides. */
  getValidPolicy(policy: unknown): ConsentCategories
  shouldTriggerConsentPolicyChanged(options: ConsentOptions): boolean
  /** A text is the base address alone. */
  init(options: string | ConsentOptions): void
  setConsentPolicy(
    policy: ConsentCategories,
    onSuccess?: (details: ConsentDetails) => void,
    onError?: (message: string) => void,
  ): void
  /** Tells whether a stored choice was deleted. */
  resetPolicy(): boolean
}

/** What the server knows of this page view. It stands under `quvBiSession` until the session script completes it. */
export interface ServerSession {
  sessionId?: string
  ssrRequestTimestamp?: number
  /** Label of the data centre that served the page. */
  dc?: string
  /** The viewer that renders the page. */
  renderType?: string
  /** Nothing is reported. */
  suppressbi?: boolean
  siteRevision?: string
  siteCacheRevision?: string
  is_rollout?: 0 | 1
  isSAVrollout?: 0 | 1
  isDACrollout?: 0 | 1
  is_platform_loaded?: 0 | 1
  quvFeskExclusionReason?: string
  quvFeskExclusionReasonMoreInfo?: string
}

/** The page view as every report tells of it. One record for the whole page: change it in place. */
export interface QuvBiSession extends ServerSession {
  /** When this page began to load, in wall-clock time. Each navigation sets it anew. */
  initialTimestamp: number
  initialRequestTimestamp: number
  requestId?: string | undefined
  /** One for each page load. */
  viewerSessionId: string
  /** "hit,none" and the like; "none" where no cache had a part in it. */
  caching?: string
  isCached?: boolean
  /** Label of the edge location that served the page. */
  microPop?: string
  genGUID(): string
  /** Whether the page was in sight all the time so far. */
  checkVisibility(): boolean
  setCaching(isBodyCacheable: boolean): void
  sendBeacon(address: string): void
  /** `extra` is query text that begins with "&". */
  sendBeat(beat: number, eventName?: string, extra?: string, pageNumber?: number): void

  visitorId?: string
  siteMemberId?: string
  isUsingMesh?: boolean
  /** Number of the page within this page load. */
  pn?: number
  maybeBot?: boolean
  /** Tells the console how the page loaded. */
  info?(showsAll?: boolean): void
  /** Number of the last beat, and when the page could be used, on its own clock. */
  et?: number
  tti?: number
  /** The delivery network that served the page's files. */
  cdn?: string
  /** Site code and older packages report with these. */
  sendBI?(endpoint: string, eventId: number, source: number, pairs: object, sampleRatio?: number): void
  sendError?(definition: object, ...values: unknown[]): void
  suspectDeadCode?(value: unknown): void
  /** What these were called with before they had come. */
  earlyReports?: [name: 'sendBI' | 'sendError' | 'suspectDeadCode', given: unknown[]][]
  [property: string]: unknown
}
