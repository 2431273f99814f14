// Types of what the page's scripts put on the window.
import type { ConsentCategories, PageRecords } from './records'

declare global {
  /** The global `window` of a page has all that is listed here. */
  interface Window extends PageGlobals {}
  interface Document {
    /** Whether the browser has loaded the page for a visitor who hasn't asked for it yet. Not all browsers do this. */
    readonly prerendering?: boolean
  }
}

interface PageGlobals extends PageRecords {
  consentPolicyManager?: ConsentPolicyManager
  quvBiSession?: QuvBiSession
  startWatch?: StartWatch
  /** When applications started to load, for the operations logger. */
  suvaro?: {
    apps?: Record<string, { startLoadTime: number; interactions?: Record<string, { timestamp: number }> }>
    sessionId?: string
    /** Cancels a timer that watches over the start. */
    clearLoadTimeout?(): void
  }
  /** Window messages that came before the viewer listened, and the listener that collects them. */
  messageBuffer?: MessageEvent[]
  messageHandler?: (event: MessageEvent) => unknown
  /** The same for clicks. */
  earlyClicks?: (MouseEvent & EarlyAct)[]
  clickHandler?: (event: MouseEvent) => unknown
  /** The same for errors, and for Back and Forward. */
  earlyFaults?: Event[]
  faultHandler?: (event: Event) => unknown
  /** Closes the picture or film that covers the page while it loads. The page's owner or an app around it defines this. */
  requestCloseWelcomeScreen?(): void
  /** Whether the whole page is live. */
  APP_LOADED?: boolean
  /** Why the server could not draw the page. */
  dorvoRenderingError?: { errorInfo?: string; reason?: string }
  /** The records that differ for each visitor. It can also be the body of an error response, so it must be checked. */
  dynamicModel?: Promise<unknown>
  precreatedFeskWorker?: EarlyWorker
  beforeCode?: BeforeCode
  quvFirstPaint?: number
  /** Reports that automated tests of the editor read. */
  _biCalls?: object[]
  /** How far the visitor has scrolled, for external packages. */
  sssr?: { maxScrollData?: { pageLength: number; maxPixelReached: number } }
  /** The error service's client, for external packages. */
  SentrySDK?: object
  quvEmbedsAPI?: { getAppToken?(appDefinitionId: string): string | undefined }
  /** The settings of the loader for external modules. The loader replaces them when it has loaded. */
  require?: unknown
}

/** The worker for site code, with the messages that nobody has heard yet. */
export interface EarlyWorker extends Worker {
  /** Where its program is. */
  program?: string
  messageBuffer?: MessageEvent[]
  messageHandler?: (event: MessageEvent) => unknown
}

export interface EarlyAct extends Event {
  /** The elements around it, from the inside out. Since then, the code may have drawn some of them anew. */
  around?: EventTarget[]
}

/** What the visitor has done before the site's code could answer. */
export interface BeforeCode {
  /** Clicks, keys, and changes of fields. */
  acts: EarlyAct[]
  /** The listener that collects them. */
  hear(act: Event): unknown
  /**
   * How far the page was scrolled when it was left; undefined for who has just come. It is deleted as soon as the visitor
   * does anything himself.
   */
  scrollY?: number
}

/** Strict pages accept markup and script addresses only from named policies. Not all browsers know them. */
export interface StrictWindow {
  trustedTypes?: { createPolicy<R extends Record<string, (text: string) => string>>(name: string, rules: R): R }
}

/** Watches over the page's start. It runs even if the viewer never loads. */
export interface StartWatch {
  /** Whether the visitor has gone back or forward, so that he wants another page than the server drew. */
  isPageLeft: boolean
  /** Whether he has scrolled by hand. */
  hasScrolled?: boolean
  /** Shows what the hosting service hides until the page is laid out. */
  reveal(): void
  /** Called when the viewer has drawn the page. */
  pageStands(): void
  /** Called if the viewer fails. Shows what the server drew, or a message. */
  giveUp(): void
  /** Shows the message, with a button to try again. */
  tellVisitor(place: Element): void
}

export interface ConsentDetails {
  /** Whether the visitor hasn't chosen yet. */
  defaultPolicy: boolean
  policy: ConsentCategories
  createdDate?: Date
}
export interface ConsentHeader {
  'consent-policy': string
}
export interface ConsentOptions {
  baseUrl?: string
  /** The site's default, as long as the visitor hasn't chosen. */
  consentPolicy?: ConsentCategories | undefined
}

/** The consent manager. Its functions don't need `this`. */
export interface ConsentPolicyManager {
  config: {
    /** The site's address. */
    baseUrl?: string
    /** The site's default, as long as the visitor hasn't chosen. */
    consentPolicy: ConsentCategories
    /** Whether the page has an address of the hosting service. */
    readonly isOwnHost: boolean
  }
  getCurrentConsentPolicy(): ConsentDetails
  _getConsentPolicyHeader(): ConsentHeader
  /** The current policy, changed by the categories that the argument sets. */
  getValidPolicy(policy: unknown): ConsentCategories
  shouldTriggerConsentPolicyChanged(options: ConsentOptions): boolean
  /** A text is only the base address. */
  init(options: string | ConsentOptions): void
  setConsentPolicy(
    policy: ConsentCategories,
    onSuccess?: (details: ConsentDetails) => void,
    onError?: (message: string) => void,
  ): void
  /** Returns whether a stored choice was deleted. */
  resetPolicy(): boolean
}

/** What the server writes about this page view, under `quvBiSession`. The session script completes it. */
interface ServerSession {
  sessionId?: string
  ssrRequestTimestamp?: number
  /** Label of the data centre that served the page. */
  dc?: string
  /** The viewer that renders the page. */
  renderType?: string
  /** Turns off all reports. */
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

/** The data about the page view for all reports. Everybody shares this one record, so it is changed in place. */
export interface QuvBiSession extends ServerSession {
  /** When this page began to load, as a timestamp. Each navigation updates it. */
  initialTimestamp: number
  initialRequestTimestamp: number
  requestId?: string | undefined
  /** The id of this page load. */
  viewerSessionId: string
  /** Which caches had the page, such as "hit,none". "none" without a cache. */
  caching?: string
  isCached?: boolean
  /** Label of the edge location that served the page. */
  microPop?: string
  genGUID(): string
  /** Whether the page has been visible all the time so far. */
  checkVisibility(): boolean
  /** The size of the window's content, under its name in reports. */
  wr: string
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
  /** Of so many visits, one reports: that whose number can be divided by them. The second counts in an experiment. */
  coin?: number
  coinByRequestId?: number | undefined
  /** Prints how the page loaded to the console. */
  info?(showsAll?: boolean): void
  /** The number of the last beat, and when the page could be used, in milliseconds since it began. */
  et?: number
  tti?: number
  /** The delivery network that served the page's files. */
  cdn?: string
  /** The functions with which site code and external packages report. */
  sendBI?(endpoint: string, eventId: number, source: number, pairs: object, sampleRatio?: number): void
  sendError?(definition: object, ...values: unknown[]): void
  suspectDeadCode?(value: unknown): void
  /** Calls of these functions from before they had loaded. */
  earlyReports?: [name: 'sendBI' | 'sendError' | 'suspectDeadCode', given: unknown[]][]
  [property: string]: unknown
}
