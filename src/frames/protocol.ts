// Who may say what in messages between windows. Both ends compile against these tables: the viewer, and the programs in
// its frames. So this file imports helpers only.
import { isFilled, isRecord } from '../helpers/records'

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
  /** Applications also have hidden frames, the workers. Those may make only the calls with this mark. */
  readonly alsoFromWorkers?: true
  /** Only applications of the hosting service itself may call this. */
  readonly onlyFromOurs?: true
  /** The answer may come much later, when the visitor has done something. */
  readonly mayTakeLong?: true
  /** The data may tell who the visitor is, so it's in no report. */
  readonly isPrivate?: true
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

/** The look of the site, and the choices that its designer made for the application. */
export interface SiteLook {
  /** The style sheets of the site's fonts, and what the fonts are called. */
  fonts: object
  siteTextPresets: object
  siteColors: readonly { name: string; value: string }[]
  style: { colors: object; numbers: object; booleans: object; fonts: object; googleFontsCssUrl: string }
  isVisualFocusEnabled: boolean
}
interface Place {
  left: number
  right: number
  top: number
  bottom: number
  width: number
  height: number
}
/** An event on a topic. The frames of one application tell each other of it. */
export interface TopicEvent {
  data?: unknown
  name: string
  /** The component that has told it. */
  origin: string
}
/** An entry of the site's menu. Links also have the fields of their type. */
export interface MenuEntry {
  title?: string
  subPages?: readonly MenuEntry[]
  url?: string
  [field: string]: unknown
}
/** What a window's application has said when it closed, or nothing if the visitor has closed it. */
export type WindowAnswer = { message: unknown } | Refusal | undefined
/** The window that an application wants to open. */
const opened = { url: 'text', width: 'any', height: 'any', theme: 'text', title: 'text', position: 'record' } as const

/** From applications in frames to the page. */
export const fromApplications = {
  intents: ['TPA2', 'TPA'],
  answers: 'TPA_RESPONSE',
  id: 'callId',
  fields: { compId: 'text', version: 'text', namespace: 'text', originFrame: 'text' },
  calls: {
    // Its life. Without the first call, the page soon shows that the application can't be reached.
    appIsAlive: { reply: {} as SiteLook | false, alsoFromWorkers: true },
    applicationLoaded: { alsoFromWorkers: true },
    applicationLoadingStep: { data: { stage: 'text', stageNum: 'number' }, alsoFromWorkers: true },
    onReady: { reply: undefined },

    // Events of the site, and topics between the frames of one application. The key of a topic begins with
    // "TPA_PUB_SUB_". Only who wants the past events gets an answer.
    registerEventListener: {
      data: { eventKey: 'text', receivePastEvents: 'flag' },
      reply: {} as { data: readonly TopicEvent[]; drain: true } | undefined,
      alsoFromWorkers: true,
    },
    removeEventListener: { data: { eventKey: 'text' }, alsoFromWorkers: true },
    publish: {
      data: { eventKey: 'text', eventData: 'any', isPersistent: 'flag' },
      alsoFromWorkers: true,
      isPrivate: true,
    },

    // Its size and place.
    heightChanged: { data: { height: 'number', overflow: 'flag' }, short: 'height' },
    clearHeight: {},
    /** Numbers are pixels, and texts like "50%" a part of the window. */
    resizeWindow: { data: { width: 'any', height: 'any' }, reply: undefined },
    boundingRectAndOffsets: { reply: {} as { offsets: { x: number; y: number }; rect: Place; scale: number } },

    // What it is.
    getComponentInfo: {
      reply: {} as { compId: string; showOnAllPages: boolean; pageId: string; tpaWidgetId: string; appPageId: string },
    },
    getExternalId: { reply: {} as string | undefined },
    getStyleId: { reply: {} as string | null },

    // The site, the page and the visit.
    siteInfo: {
      reply: {} as {
        pageTitle: string | undefined
        /** Only for libraries before version 1.42. */
        siteTitle?: string | undefined
        /** The title without that of the site. */
        pageTitleOnly: string | undefined
        siteDescription: string | undefined
        siteKeywords: string | undefined
        url: string
        baseUrl: string | undefined
        referer: string | undefined
      },
      alsoFromWorkers: true,
    },
    getViewMode: { reply: {} as { editMode: string }, alsoFromWorkers: true },
    getCurrentPageId: { reply: '' as string | undefined },
    getCurrentPageNavigationInfo: {
      reply: {} as
        | { type: 'PageLink'; pageId: string | undefined }
        | { type: 'DynamicPageLink'; innerRoute: string | undefined; routerId: string },
    },
    getCurrentPageAnchors: { reply: [] as readonly { id: string; title: string }[] },
    getUserSession: { reply: '' as string | undefined },
    getCtToken: { reply: '' as string | undefined, onlyFromOurs: true },
    getAdsOnPage: { reply: {} },
    waitForQuvCodeWorkerToBeReady: { reply: {} as { error?: true } },
    revalidateSession: { reply: {} as { instance: string } | Refusal },

    // Ways to pages, and pages of applications.
    navigateTo: { data: { link: 'record' }, reply: {} as Refusal | undefined },
    navigateToPage: {
      data: { pageId: 'text', anchorId: 'text', noTransition: 'flag' },
      reply: {} as Refusal | undefined,
    },
    navigateToAnchor: { data: { anchorId: 'text' }, reply: {} as Refusal | undefined },
    navigateToComponent: {
      data: { compId: 'text', pageId: 'text', noPageTransition: 'flag' },
      reply: {} as Refusal | undefined,
    },
    navigateToSectionPage: {
      data: { sectionIdentifier: 'record', state: 'text', ignorePageUriSeo: 'flag' },
      short: 'state',
      reply: {} as Refusal | undefined,
      alsoFromWorkers: true,
    },
    appStateChanged: { data: { state: 'text' }, short: 'state' },
    replaceSectionState: { data: { state: 'text', queryParams: 'record', ignorePageUriSeo: 'flag' } },
    isAppSectionInstalled: {
      data: { appDefinitionId: 'text', sectionId: 'text' },
      reply: false as boolean,
      alsoFromWorkers: true,
    },
    getSectionUrl: { data: { sectionIdentifier: 'text' }, reply: {} as { url: string } | Refusal },
    getStateUrl: { data: { sectionId: 'text', state: 'text' }, reply: {} as { url: string } | Refusal },
    setPageMetadata: {
      data: { title: 'text', fullTitle: 'text', description: 'text' },
      reply: {} as Refusal | undefined,
    },
    scrollBy: { data: { x: 'number', y: 'number' }, reply: undefined },
    scrollTo: { data: { x: 'number', y: 'number', scrollAnimation: 'flag' }, reply: undefined },

    // Windows over the page. They are answered when they close, with what their application says then.
    openPopup: { data: opened, reply: {} as WindowAnswer, mayTakeLong: true },
    openPersistentPopup: { data: opened, reply: {} as WindowAnswer, mayTakeLong: true },
    openModal: { data: opened, reply: {} as WindowAnswer, mayTakeLong: true },
    /** The data is for the application that has opened the window. */
    closeWindow: { data: { message: 'any' }, short: 'message' },
    setFullScreenMobile: { data: { isFullScreen: 'flag' }, reply: {} as Refusal | undefined },
    setMobileActionBarButton: {
      data: { visible: 'flag', notifications: 'flag', color: 'text' },
      reply: {} as Refusal | false | undefined,
    },

    // The look of components, the site's menu, and the application's own data.
    getStyleParamsByStyleId: {
      data: { styleId: 'text', pageId: 'text' },
      reply: {} as (SiteLook['style'] & { cssUrls: readonly string[] }) | Refusal,
    },
    getSiteMap: { reply: [] as readonly MenuEntry[], alsoFromWorkers: true },
    getSitePages: { data: { includePagesUrl: 'flag' }, reply: [] as readonly MenuEntry[], alsoFromWorkers: true },
    getValue: { data: { scope: 'text', key: 'text' }, reply: {} as object, alsoFromWorkers: true },
    getValues: { data: { scope: 'text', keys: 'list' }, reply: {} as object, alsoFromWorkers: true },
    getPublicData: { data: { scope: 'text' }, reply: {} as object | null, alsoFromWorkers: true },
    getApplicationFields: { data: { appDefinitionId: 'text' }, reply: {} as object },
    getAppVendorProductId: { data: { appDefinitionId: 'text' }, reply: {} as string | null, alsoFromWorkers: true },

    // Members, and what visitors do.
    smCurrentMember: { reply: {} as object | null, alsoFromWorkers: true, isPrivate: true },
    smRequestLogin: {
      data: { mode: 'text', language: 'text', callOnCancel: 'flag', checkCommunityCheckbox: 'flag' },
      reply: {} as { authResponse: true; data: object | null } | { wasCancelled: true },
      mayTakeLong: true,
    },
    logOutCurrentMember: { data: { language: 'text', url: 'text' }, reply: {} as { onError: string } | undefined },
    authorizeMemberPages: { reply: {} as unknown },
    refreshCurrentMember: { onlyFromOurs: true },
    postActivity: { data: { activity: 'record' }, reply: {} as object, isPrivate: true },
    reportVisitorActivity: { reply: {} as unknown },
    trackEvent: {
      data: { eventName: 'text', params: 'record', options: 'record' },
      reply: {} as unknown,
      isPrivate: true,
    },
  },
  isText: true,
  write: ({ value, isRefused }) => ({ res: value, status: !isRefused }),
  read: ({ res, status }) => ({ value: res, isRefused: !status }),
} as const satisfies Line

/** Where the visitor has gone. The fields about the application concern the page with the frame that is told. */
export interface PageChange {
  toPage: string
  fromPage: string
  isAppOnPage: boolean
  wasAppOnPage: boolean
  didDynamicPageChange: boolean
  didLanguageChange: boolean
  /** What the router of the new page sends to applications. */
  routerData?: unknown
}
interface Key {
  charCode: number
  keyCode: number
}
/** From the page to applications in frames: events, with what they bring. */
export interface ToApplications {
  COMMON_CONFIG_UPDATE: object
  CONSENT_POLICY_UPDATE: { defaultPolicy: boolean; policy: object }
  INSTANCE_CHANGED: { instance: string }
  KEY_DOWN: Key
  KEY_UP: Key
  MEMBER_DETAILS_UPDATED: object
  /** Every change, or only those to the page with the frame, or away from it. */
  PAGE_NAVIGATION: PageChange
  PAGE_NAVIGATION_CHANGE: PageChange
  PAGE_NAVIGATION_IN: PageChange
  PAGE_NAVIGATION_OUT: PageChange
  /** The visitor has used the application's action in the bar of phones. */
  QUICK_ACTION_TRIGGERED: { quickAction: string }
  /** The frame's place on the page, and how far the page is scrolled. */
  SCROLL: {
    x: number
    y: number
    width: number
    height: number
    scale: number
    scrollTop: number
    scrollLeft: number
    documentHeight: number
    documentWidth: number
  }
  SESSION_CHANGED: { userSession: string }
  SITE_METADATA_CHANGED: { title: string; description: string }
  /** The inner route of an application's own page. */
  STATE_CHANGED: { newState: string }
  [topic: `${typeof TOPIC}${string}`]: TopicEvent
}
/** The keys of topics begin with this. */
export const TOPIC = 'TPA_PUB_SUB_'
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

/**
 * Why a call was refused: in words, or as the record that a service has answered with. A failure that says nothing would
 * pass as success.
 */
function reasonOf(reason: unknown): unknown {
  const { message, code, statusText, status } = (reason ?? {}) as Record<string, unknown>
  // What isn't plain data, such as a response, can't be sent.
  if (!message && isRecord(reason) && reason.constructor === Object && isFilled(reason)) {
    return JSON.parse(JSON.stringify(reason))
  }
  const said = [reason, message, code, statusText, status].find(
    word => (typeof word === 'string' && word) || (typeof word === 'number' && word),
  )
  return String(said ?? 'This could not be done.')
}

/** A place where site code wants the visitor to go. */
export const linkFields = {
  type: 'text',
  url: 'text',
  pageId: 'text',
  target: 'text',
  anchorDataId: 'text',
  queryParams: 'record',
  tpaInnerRoute: 'text',
  routerId: 'text',
  innerRoute: 'text',
  docId: 'text',
  name: 'text',
  indexable: 'flag',
  phoneNumber: 'text',
  recipient: 'text',
  subject: 'text',
  body: 'text',
} as const
/** What site code says to a topic, or wants to hear of it. */
export const topicCall = {
  eventKey: 'text',
  eventData: 'any',
  isPersistent: 'flag',
  callbackId: 'any',
  receivePastEvents: 'flag',
} as const satisfies Fields
const timeline = { id: 'any' } as const

/** From the site owner's code, in its worker, to the page. */
export const fromSiteCode = {
  intents: ['QUV_CODE_SITE_API'],
  answers: 'QUV_CODE_RESPONSE',
  id: 'callbackId',
  fields: { contextId: 'text', workerId: 'text', compId: 'text', appDefId: 'text', msgData: 'record' },
  calls: {
    // Timelines, which move several components together.
    animTimelineCreate: { data: { ...timeline, params: 'record' }, reply: {} as unknown },
    animTimelineAdd: { data: { ...timeline, compIds: 'any', params: 'any', offset: 'any' }, reply: {} as unknown },
    animTimelinePlay: { data: timeline, reply: {} as unknown },
    animTimelinePlayReverse: { data: timeline, reply: {} as unknown },
    animTimelinePause: { data: timeline, reply: {} as unknown },
    animTimelineClear: { data: timeline, reply: {} as unknown },
    animTimelineSeek: { data: { ...timeline, progress: 'number' }, reply: {} as unknown },
    animTimelineAddEvent: { data: { ...timeline, eventName: 'text', type: 'text' }, reply: {} as unknown },
    animTimelineRemoveEvent: { data: { ...timeline, eventName: 'text' }, reply: {} as unknown },

    // Members.
    smCurrentUser: { reply: {} as unknown },
    smCurrentUserRoles: { reply: [] as readonly { name: unknown; description: unknown }[] },
    smLoginUser: { data: { email: 'text', password: 'text' }, reply: true as boolean },
    smRegisterUser: {
      data: { email: 'text', password: 'text', profilePrivacyStatus: 'any', defaultFlow: 'any', contactInfo: 'record' },
      reply: {} as { status: 'ACTIVE' | 'PENDING'; memberData: object; approvalToken?: unknown },
    },
    smApplySessionToken: { data: { token: 'text' }, reply: true as boolean },
    smForgotPassword: { data: { language: 'text' }, reply: true as boolean },
    smLogout: { data: linkFields, reply: undefined as unknown },

    // Lightboxes.
    openLightbox: { data: { id: 'text', context: 'any' }, reply: {} as unknown },
    closeLightbox: { data: { returnedData: 'any' } },

    // The page, its address, and ways to others.
    /** The link is the data itself, or in it. */
    navigateTo: { data: { ...linkFields, link: 'record' } },
    addQueryParams: { data: { _: 'any' } },
    removeQueryParams: { data: { names: 'list' }, short: 'names' },
    prefetchPageResources: { data: { pageIds: 'list' } },
    mlSetLanguageCode: { data: { languageCode: 'text' } },
    getRoutersSiteMap: { data: { prefix: 'text' }, reply: {} as unknown },
    scrollToComponent: { data: { compId: 'text' }, reply: null },
    getComponentViewportState: { reply: {} as unknown },

    // The window and the browser.
    windowBoundingRect: {
      reply: {} as {
        window: { width: number; height: number }
        scroll: { x: number; y: number }
        document: { width: number; height: number }
      },
    },
    copyToClipboard: { data: { text: 'any' }, reply: {} as unknown },
    getCurrentGeolocation: { reply: {} as { timestamp: number; coords: object } },
    sendMessageToParent: {},
    postHtmlMessage: { data: { id: 'text', msg: 'any' } },
    startFileUpload: { reply: {} as unknown },

    // Contacts and mail.
    crmApplySession: { data: { svSession: 'text' }, reply: {} as unknown },
    crmCreateContact: { data: { contactInfo: 'record' }, reply: {} as unknown },
    sendUserEmail: { data: { emailId: 'any', contactId: 'any', options: 'any', type: 'text' }, reply: {} as unknown },

    googleAnalytics: {},

    // Topics, on which the parts of an application tell each other of events. `msgData` has their arguments.
    subscribePubSubEvent: {},
    publishPubSubEvent: {},
    unsubscribePubSubEvent: {},

    setTPANativeComponentProps: { data: { controllerId: 'text', props: 'record' } },
    openMessageChannel: { data: { appDefinitionId: 'text' }, reply: {} as { appDefinitionId: string } },
    notifyEventToEditorApp: { data: { appDefinitionId: 'text', eventData: 'any' } },

    resetConsentPolicy: { reply: {} as object },
    setConsentPolicy: { reply: {} as unknown },

    // The page's title and its tags.
    setPageMetadata: { data: { title: 'record', description: 'text', jsonLd: 'any', metaTags: 'any' } },
    renderSEOTags: {},
    resetSEOTags: {},
    setSEOTitle: { data: { title: 'any' } },
    setSEODescription: { data: { description: 'any' } },
    setSEOCanonical: { data: { canonical: 'any' } },
    setSEOStructuredData: { data: { structuredData: 'any' } },
    setSEOMetaTags: { data: { metaTags: 'any' } },
    setSEOLinks: { data: { links: 'any' } },
    setSEOStatusCode: { data: { statusCode: 'number' } },
  },
  isText: false,
  write: ({ value, isRefused }, { contextId }) => ({
    contextId,
    result: isRefused ? null : (value ?? null),
    ...(isRefused && { error: reasonOf(value) }),
  }),
  read: ({ result, error }) => ({ value: error ?? result, isRefused: Boolean(error) }),
} as const satisfies Line

/** Modes of the editor's live preview. */
interface CodeModes {
  livePreviewMode: boolean
  shouldSendMoreThanOnce: boolean
}
/** What site code is told when it starts, and from then on. Answers to its calls are no part of it. */
export type ToSiteCode =
  | ({ type: 'quv_code_worker_init'; id: string; apps: object; livePreviewOptions: object } & CodeModes)
  | ({ type: 'quv_code_worker_start'; id: string; context: object } & CodeModes)
  /** New values: component id -> field -> value. Here, and for events, `contextId` is the id of the page. */
  | { intent: 'QUV_CODE'; type: 'update'; contextId: string; updates: Record<string, Record<string, unknown>> }
  | ({ intent: 'QUV_CODE'; type: 'quv_code_run_user_function'; contextId: string } & CodeEvent)
  | { intent: 'TPA_NATIVE_EVENT'; contextId: string; callbackId: unknown; compId: string; eventArgs: unknown }
  /** The code has chosen the type itself. */
  | { intent: 'QUV_CODE_ANIMATE'; type: string | undefined; contextId: string }
  /** What has changed around the code. `contextId` is the context's own id. */
  | { intent: 'QUV_CODE'; type: CodeNews; contextId: string; updates: unknown }
  | { type: 'update_quv_code_model_data_after_login'; contextId: string; vornashArguments: object }
  | { type: 'storageWasUpdated'; storageValue: string }
  | { type: 'invoke_worker_subscribers'; appDefId: string; data: ToldTopic }
  | { intent: 'QUV_CODE'; type: 'trigger_app_studio_widget_on_props_changed'; contextId: string }
  | { intent: 'UPDATE_QUEUE'; type: 'reset_editor_worker_queue_to_wait_for_load'; contextId: string }
export type CodeNews =
  | 'update_apps_data'
  | 'update_site_member'
  | 'update_session_info'
  | 'update_consent_data'
  | 'update_common_config'
  | 'update_navigation'
  | 'quv_code_worker_bi_data_update'
/** An event for which the code has a function. */
export interface CodeEvent {
  callbackId: unknown
  compId: string
  event: object
}
/** One event of a topic, or all that were kept for a late subscriber. */
type ToldTopic =
  | { eventKey: string; eventData: TopicEvent }
  | { eventKey: string; callbackId: unknown; eventDataArray: readonly TopicEvent[]; invokePastEvents: true }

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
