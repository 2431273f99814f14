// What an installed application's frame posts to the page around it, what it hears back, and its address. The frames
// stand on the site of `site.ts`.
import type { ToApplications } from '../../../src/frames/protocol'
import { uuid } from '../../oldSite/records'
import { applications, applicationTable } from './site'

// Frames

const frame = (id: string, type: string, page: string, data: object) => ({
  page,
  part: {
    type: 'Component',
    id,
    componentType: `wysiwyg.viewer.components.tpapps.${type}`,
    skin: 'wysiwyg.viewer.skins.TPAWidgetSkin',
    layout: { x: 0, y: 0, width: 300, height: 60 },
    dataQuery: `#${id}-data`,
  },
  items: { [`${id}-data`]: { type: 'TPAWidget', ...data } },
})

/** Frames name their application by text, where the application table and the pages have a number. */
export const frames = {
  cart: frame('cart', 'TPAWidget', 'masterPage', { applicationId: '14', widgetId: uuid(142) }),
  chat: frame('chat', 'TPAGluedWidget', 'masterPage', { applicationId: '20', widgetId: uuid(201) }),
  forms: frame('forms', 'TPAWidget', 'home', { applicationId: '130', widgetId: uuid(301) }),
  olderForms: frame('olderForms', 'TPAWidget', 'home', { applicationId: '31', widgetId: uuid(301) }),
  section: frame('section', 'TPASection', 'shop', { type: 'TPA', applicationId: '14', widgetId: uuid(141) }),
}

// Messages, all of them JSON text

/** Absent data leaves no field. Every frame counts its calls from 1, so frames share call ids. */
export const from =
  (compId: string) =>
  (type: string, data?: unknown, more: object = {}) =>
    JSON.stringify({ intent: 'TPA2', callId: 1, type, compId, data, version: '1.97.0', namespace: 'Quv', ...more })

/** The first frames told neither version nor name space. */
const older = { intent: 'TPA', version: undefined, namespace: undefined }

/** An answer without a value has no `res`. */
export const reply = (type: string, res?: unknown, more: object = {}) => ({
  intent: 'TPA_RESPONSE',
  callId: 1,
  type,
  ...(res === undefined ? {} : { res }),
  status: true,
  ...more,
})

/**
 * The error travels inside `res`, while `status` stays true as `reply` sets it.
 * `refusal('getValue', 'key size not found in COMPONENT scope')` is thus an ordinary answer whose
 * `res` is `{ error: { message } }`. The call id is fixed at 1, which fits the texts that `from`
 * makes by default. A row that sets its own call ids has to use `reply` with `more` instead.
 */
const refusal = (type: string, message: string) => reply(type, { error: { message } })

/**
 * The type parameter ties `params` to the event's entry in `ToApplications`, so a payload of
 * another shape doesn't compile. An event has neither `callId` nor `status`, because it answers no
 * call, and its `intent` is what tells it from a `TPA_RESPONSE`. The result is a record and not
 * JSON text like that of `from`, since the tests compare it with messages that the frame has
 * already parsed.
 */
export const event = <Type extends keyof ToApplications>(eventType: Type, params: ToApplications[Type]) => ({
  intent: 'addEventListener',
  eventType,
  params,
})

/**
 * `JSON.stringify` drops an undefined field, so `from` leaves `data` out of the text altogether.
 * That differs from null, which arrives as `"data":null` and has a row of its own among the cases.
 * In `dataForms` a list with just this value says that the type exists and comes without data: the
 * type is still compared with the protocol, but no form of it is read. As the value of `reply` it
 * leaves out `res`, and put bare into `sends` it is posted as undefined itself.
 */
const absent = undefined
/**
 * Publisher and listener meet under this full key. An event that is heard has the full key as its
 * `eventType`, but only the part after `TPA_PUB_SUB_` as the `name` in its `params`, so
 * `TPA_PUB_SUB_formSent` gives `formSent`. The name in `sent` is written out and not derived from
 * this key, so the two must be changed together.
 */
const topic = 'TPA_PUB_SUB_formSent'
/**
 * The sizes come as a number, as a percentage and as a pixel text, so one record covers the three
 * ways of writing them. The host of `url` matters: the browser test answers requests to
 * `apps.example` with its own small page, and it finds the frame of an opened window by that host.
 * With another host the window would not get that page, and rows that speak from inside it would
 * wait in vain. The modal rows borrow the `url` and set their own sizes.
 */
const popup = { url: 'https://apps.example/sizes', width: 400, height: '50%', position: { x: '12px' }, theme: 'BARE' }

/** Every message type, with each form in which its data comes. */
export const dataForms: Record<string, unknown[]> = {
  appIsAlive: [absent],
  heightChanged: [640, { height: 640, overflow: true }],
  registerEventListener: [
    { eventKey: 'PAGE_NAVIGATION' },
    { eventKey: 'QUICK_ACTION_TRIGGERED' },
    { eventKey: topic },
    { eventKey: topic, receivePastEvents: true },
  ],
  removeEventListener: [{ eventKey: 'PAGE_NAVIGATION' }, { eventKey: topic }],
  publish: [{ eventKey: topic }, { eventKey: topic, eventData: { id: 7 }, isPersistent: true }],
  getValue: [
    { key: 'greeting', scope: 'APP' },
    { key: 'size', scope: 'COMPONENT' },
  ],
  getValues: [{ keys: ['greeting', 'limit'], scope: 'APP' }],
  appStateChanged: ['product/12', { state: 'product/12' }, '{"cmd":"componentReady"}'],
  navigateToSectionPage: [
    'product/12',
    { state: 'product/12' },
    { sectionIdentifier: { sectionId: 'products', state: 'product/12', queryParams: { size: 'L' } } },
    { sectionIdentifier: { appDefinitionId: uuid(140), shouldRefreshIframe: false, noTransition: true } },
  ],
  replaceSectionState: [{ state: 'product/12' }, { state: '', queryParams: { size: 'L' }, ignorePageUriSeo: true }],
  navigateToPage: [{ pageId: 'rooms' }, { pageId: 'rooms', anchorId: 'anchor1', noTransition: true }],
  navigateToAnchor: [{ anchorId: 'anchor1' }],
  navigateToComponent: [{ compId: 'name' }, { compId: 'name', pageId: 'rooms', noPageTransition: true }],
  navigateTo: [{ link: { type: 'PageLink', pageId: '#rooms' } }, {}],
  openPopup: [popup],
  openPersistentPopup: [popup],
  openModal: [{ url: popup.url, width: 400, height: 300 }],
  closeWindow: [absent, { message: 'saved' }],
  resizeWindow: [
    { width: 376, height: 70 },
    { width: '100%', height: '300px' },
  ],
  scrollTo: [
    { x: 0, y: 300 },
    { x: 0, y: 300, scrollAnimation: true },
  ],
  scrollBy: [{ x: 0, y: 300 }],
  smRequestLogin: [absent, { mode: 'login', language: 'en', callOnCancel: true }],
  logOutCurrentMember: [absent, { language: 'en', url: 'rooms' }],
  postActivity: [absent, { activity: { type: 'purchase', info: { items: 2 } } }],
  getSitePages: [absent, { includePagesUrl: true }],
  getSectionUrl: [{ sectionIdentifier: 'products' }],
  getStateUrl: [{ sectionId: 'products', state: 'product/12' }],
  isAppSectionInstalled: [{ sectionId: 'products' }, { sectionId: 'products', appDefinitionId: uuid(140) }],
  getApplicationFields: [{ appDefinitionId: uuid(140) }],
  getAppVendorProductId: [{ appDefinitionId: uuid(140) }],
  getStyleParamsByStyleId: [{ styleId: 'style1' }, { styleId: 'style1', pageId: 'rooms' }],
  setPageMetadata: [absent, { title: 'Tea' }, { fullTitle: 'Tea | Old Mill', description: '' }],
  setMobileActionBarButton: [{ visible: true }, { notifications: false, color: '#2D41A9' }],
  setFullScreenMobile: [{ isFullScreen: true }],
  trackEvent: [{ eventName: 'AddToCart', params: { id: 7 } }],
  applicationLoadingStep: [{ stage: 'data', stageNum: 2 }],
  ...without(
    'applicationLoaded authorizeMemberPages boundingRectAndOffsets clearHeight getAdsOnPage getComponentInfo',
    'getCtToken getCurrentPageAnchors getCurrentPageId getCurrentPageNavigationInfo getExternalId getPublicData',
    'getSiteMap getStyleId getUserSession getViewMode onReady refreshCurrentMember reportVisitorActivity',
    'revalidateSession siteInfo smCurrentMember waitForQuvCodeWorkerToBeReady',
  ),
}

/** Types that the frame answers for itself. Those that reach the page all the same are never answered. */
export const silent = Object.keys(
  without(
    'toQuvDate getCompId getOrigCompId getWidth isInModal getLocale getCacheKiller getTarget getInstanceId getSignDate',
    'getUid getPermissions getIpAndPort getDemoMode getDeviceType getInstanceValue getSiteOwnerId getImageUrl',
    'getResizedImageUrl getAudioUrl getDocumentUrl getSwfUrl getPreviewSecureMusicUrl getStyleParams getStyleColorByKey',
    'getColorByreference getEditorFonts getSiteTextPresets getFontsSpriteUrl getStyleFontByKey getStyleFontByReference',
    'getSiteColors setUILIBParamValue removeAppMetadata setAppMetadata',
  ),
)

/**
 * The texts are joined by a space and split again, so a long list may run over several arguments.
 * `without('a b', 'c')` gives `a`, `b` and `c`, each with a list that holds one undefined. Names
 * must stand one space apart, because a double space would add a type with an empty name. This has
 * to stay a function declaration: `dataForms` and `silent` call it while the module loads, above
 * this place, where a constant would not be set yet. In `dataForms` its result is spread last, so
 * a name listed here would replace the forms given above.
 */
function without(...types: string[]): Record<string, unknown[]> {
  return Object.fromEntries(
    types
      .join(' ')
      .split(' ')
      .map(type => [type, [absent]]),
  )
}

/** What a listener hears, by event. Each kind needs its own `registerEventListener`. */
export const events = [
  event('SCROLL', {
    x: 0,
    y: 60,
    width: 300,
    height: 60,
    scale: 1,
    scrollTop: 40,
    scrollLeft: 0,
    documentHeight: 768,
    documentWidth: 1024,
  }),
  event('KEY_DOWN', { charCode: 0, keyCode: 27 }),
  event('KEY_UP', { charCode: 0, keyCode: 27 }),
  event('STATE_CHANGED', { newState: 'product/12' }),
  event('SESSION_CHANGED', { userSession: 'f00d' }),
  event('INSTANCE_CHANGED', { instance: applications.shop.instance }),
  event('COMMON_CONFIG_UPDATE', { brand: 'quv', bsi: 'b51|1' }),
  event('CONSENT_POLICY_UPDATE', {
    defaultPolicy: false,
    policy: { essential: true, functional: true, analytics: false, advertising: false, dataToThirdParty: false },
  }),
  event('MEMBER_DETAILS_UPDATED', { id: uuid(7), email: 'ann@old-mill.example' }),
  event('SITE_METADATA_CHANGED', { title: 'Rooms', description: '' }),
  event('QUICK_ACTION_TRIGGERED', { quickAction: uuid(200) }),
]

// Exchanges

interface Case {
  /**
   * This is the title of the test. It also counts when the browser test decides between a shared
   * and a fresh page, because that test searches the JSON text of the whole row. A claim with
   * words like `goes to` or `product/12` in it thus gets a page of its own, which costs time but
   * does no harm.
   */
  claim: string
  /** Who posts, and whose ears `expects` tells of. */
  frame: keyof typeof frames | 'tpaWorker_42'
  /** Texts that this frame's window posts, in order. */
  sends: unknown[]
  /** The frame was in the page's markup, and posts before the viewer's code has loaded. */
  early?: true
  /** What another frame posts before these texts, or after them. */
  earlier?: [keyof typeof frames, string]
  /**
   * The pair is the name of a frame and a finished text, which must come from that same frame's
   * function, since a text that names another component gets no answer. The texts of `sends` go
   * out first and this one follows after a short wait, so that a listener is registered by the
   * time a publication comes. With `earlier` the order is the reverse, which is how a row tests
   * events that were kept.
   */
  later?: [keyof typeof frames, string]
  /** What the visitor does then. */
  visitor?: string
  /** The last call of the window that opened. */
  window?: { type: 'closeWindow'; data?: unknown }
  /** Everything that the frame hears, or in words what follows. Answers may overtake each other, events don't. */
  expects: object[] | string
}

/**
 * Each of these makes texts that bear its own component's id. `cart('getViewMode')` gives a `TPA2`
 * call with call id 1 and no data. The call id doesn't count up by itself, so rows with several
 * calls of one type either pass `{ callId }` as the third argument or tell the answers apart by
 * their content. Posting a text of `chat` from the cart's window is how a row lets one frame speak
 * for another.
 */
const [cart, chat, forms] = [from('cart'), from('chat'), from('forms')]
/**
 * `olderForms` has the same widget id as `forms` but another application id, 31 instead of 130,
 * and so plays the second installation of one application. The worker has no entry in `frames`, so
 * nothing here puts it on a page as a component. `Case` therefore names its id separately, and the
 * browser test looks it up by the name of its frame.
 */
const [olderForms, worker] = [from('olderForms'), from('tpaWorker_42')]

/**
 * This is what a listener gets of `publication`: the `eventData` as `data`, the bare name of the
 * topic, and the component that published as `origin`. It is used in two places: as the `params`
 * of an event when the listener was there in time, and as an item in the `data` list of the
 * registration's answer when it came late. It must be kept in step with `publication` by hand. An
 * event that was published without `eventData` has no `data` field at all.
 */
const sent = { data: { id: 7 }, name: 'formSent', origin: 'olderForms' }
/**
 * `isPersistent` asks for the event to be kept, which the row with the late listener depends on:
 * there this text is posted before the registration, and `receivePastEvents` fetches it. The other
 * rows post it afterwards as a live event. The row of the chat does both, and expects an empty
 * list and no event, because the chat belongs to another application.
 */
const publication = olderForms('publish', { eventKey: topic, eventData: { id: 7 }, isPersistent: true })

/**
 * The arguments go from the old page to the new one, although the record lists `toPage` first. All
 * flags are false by default, which describes a plain move such as `navigation('home', 'rooms')`.
 * They are spelled out because the messages are compared field by field, and a flag left out here
 * would fail the row. `more` is spread last, so it can turn a flag over as well as add a field.
 */
const navigation = (fromPage: string, toPage: string, more: object = {}) =>
  event('PAGE_NAVIGATION', {
    toPage,
    fromPage,
    isAppOnPage: false,
    wasAppOnPage: false,
    didDynamicPageChange: false,
    didLanguageChange: false,
    ...more,
  })
/**
 * Given as `more` to `navigation`, this turns `didDynamicPageChange` to true and adds the router's
 * data. The `{ id: 7 }` must agree with `publicData` in the router's answer, which the browser
 * test makes up as `recipe`. Both expected events carry it: the one from `home` to `recipe`, and
 * the second one from `recipe` to itself.
 */
const onRouterPage = { didDynamicPageChange: true, routerData: { id: 7 } }

/** The visitor is on the home page, and not logged in, unless a row tells otherwise. */
export const cases: Case[] = [
  {
    claim: 'a frame that says it is alive gets the styles of the site',
    frame: 'cart',
    sends: [cart('appIsAlive')],
    expects: 'one answer: its res has fonts, siteTextPresets, siteColors, style and isVisualFocusEnabled',
  },
  {
    claim: 'a frame may be faster than the viewer, and is answered later',
    frame: 'cart',
    early: true,
    sends: [cart('getCurrentPageId')],
    expects: [reply('getCurrentPageId', 'home')],
  },
  {
    claim: 'a height is a bare number',
    frame: 'cart',
    sends: [cart('heightChanged', 640)],
    expects: 'the frame is 640 pixels high, and hears nothing',
  },
  {
    claim: 'a height of 0 hides a glued frame, and no other',
    frame: 'chat',
    sends: [chat('heightChanged', { height: 0 })],
    later: ['cart', cart('heightChanged', { height: 0 })],
    expects: 'the chat has no height, and the cart keeps its 60 pixels',
  },
  {
    claim: 'call ids come back as they were, 0 and texts too',
    frame: 'cart',
    sends: [cart('getCurrentPageId', absent, { callId: 0 }), cart('getCurrentPageId', absent, { callId: 'a1' })],
    expects: [reply('getCurrentPageId', 'home', { callId: 0 }), reply('getCurrentPageId', 'home', { callId: 'a1' })],
  },
  {
    claim: 'frames share call ids, and each hears its own answer',
    frame: 'cart',
    sends: [cart('getViewMode')],
    earlier: ['chat', chat('getCurrentPageId')],
    expects: [reply('getViewMode', { editMode: 'site' })],
  },
  {
    claim: 'older frames put null for no data',
    frame: 'cart',
    sends: [cart('getSitePages', null, older)],
    expects: [
      reply('getSitePages', [
        { title: 'Home', id: 'home', hide: false, isHomepage: true },
        {
          isHomepage: false,
          subPages: [
            { title: 'Rooms', id: 'rooms', hide: false, isHomepage: false },
            { title: 'Café', id: 'cafe', hide: false, isHomepage: false },
          ],
        },
        { title: 'Shop', id: 'shop', hide: true, isHomepage: false },
        { isHomepage: false },
      ]),
    ],
  },
  {
    claim: 'older frames know the site by two titles',
    frame: 'cart',
    sends: [cart('siteInfo', absent, older)],
    expects: 'one answer: its res has siteTitle beside pageTitle, url, baseUrl and referer',
  },
  {
    claim: 'an application that is installed twice shares its topics, and the event has the bare name',
    frame: 'forms',
    sends: [forms('registerEventListener', { eventKey: topic })],
    later: ['olderForms', publication],
    expects: [event(topic, sent)],
  },
  {
    claim: 'an event may carry nothing',
    frame: 'forms',
    sends: [forms('registerEventListener', { eventKey: topic }), forms('publish', { eventKey: topic })],
    expects: [event(topic, { name: 'formSent', origin: 'forms' })],
  },
  {
    claim: 'a late listener gets what was kept for it',
    frame: 'forms',
    earlier: ['olderForms', publication],
    sends: [forms('registerEventListener', { eventKey: topic, receivePastEvents: true })],
    expects: [reply('registerEventListener', { data: [sent], drain: true })],
  },
  {
    claim: 'topics of other applications are out of earshot, and nothing kept is an empty list',
    frame: 'chat',
    earlier: ['olderForms', publication],
    sends: [chat('registerEventListener', { eventKey: topic, receivePastEvents: true })],
    later: ['olderForms', publication],
    expects: [reply('registerEventListener', { data: [], drain: true })],
  },
  {
    claim: 'a listener hears of page changes, and not of its own registration',
    frame: 'cart',
    sends: [cart('registerEventListener', { eventKey: 'PAGE_NAVIGATION' })],
    visitor: 'goes to Rooms',
    expects: [navigation('home', 'rooms')],
  },
  {
    claim: 'a page of a router is told twice, with the data that the router made public',
    frame: 'cart',
    sends: [cart('registerEventListener', { eventKey: 'PAGE_NAVIGATION' })],
    visitor: 'goes to /recipes/cake',
    expects: [navigation('home', 'recipe', onRouterPage), navigation('recipe', 'recipe', onRouterPage)],
  },
  {
    claim: 'a window that the visitor closes answers its opener without a value',
    frame: 'cart',
    sends: [cart('openModal', { url: popup.url, width: 400, height: 300 })],
    visitor: 'presses Escape',
    expects: [reply('openModal')],
  },
  {
    claim: 'a window that closes itself without a word does the same',
    frame: 'cart',
    sends: [cart('openPopup', popup)],
    window: { type: 'closeWindow' },
    expects: [reply('openPopup')],
  },
  {
    claim: 'a window may leave a message',
    frame: 'cart',
    sends: [cart('openPopup', popup)],
    window: { type: 'closeWindow', data: { message: 'saved' } },
    expects: [reply('openPopup', { message: 'saved' })],
  },
  {
    claim: 'a popup goes with its page, and answers its opener',
    frame: 'cart',
    sends: [cart('openPopup', popup)],
    visitor: 'goes to Rooms',
    expects: [reply('openPopup')],
  },
  {
    claim: 'a second modal takes the place of the first, and each answers its opener',
    frame: 'cart',
    sends: [1, 2].map(callId => cart('openModal', { url: popup.url, width: 400, height: 300 }, { callId })),
    visitor: 'presses Escape',
    expects: [1, 2].map(callId => reply('openModal', absent, { callId })),
  },
  {
    claim: 'a stored 0 is a value, and a missing key is an ordinary answer that tells of an error',
    frame: 'cart',
    sends: [
      cart('getValue', { key: 'limit', scope: 'APP' }),
      cart('getValues', { keys: ['greeting', 'gone', 'lost'], scope: 'APP' }),
      cart('getValue', { key: 'size', scope: 'COMPONENT' }),
    ],
    expects: [
      reply('getValue', { limit: 0 }),
      refusal('getValues', 'keys gone,lost not found in APP scope'),
      refusal('getValue', 'key size not found in COMPONENT scope'),
    ],
  },
  {
    claim: 'a text instead of a record is the state of the section, and success is silent',
    frame: 'cart',
    sends: [cart('navigateToSectionPage', 'product/12')],
    expects: 'the page has the address /shop/product/12, and the cart hears nothing',
  },
  {
    claim: 'a section that is gone is told by name',
    frame: 'cart',
    sends: [cart('navigateToSectionPage', { sectionIdentifier: { sectionId: 'gone' } })],
    expects: [refusal('navigateToSectionPage', 'App page with sectionId "gone" was not found.')],
  },
  {
    claim: 'an application that is not installed has no section',
    frame: 'cart',
    sends: [cart('isAppSectionInstalled', { sectionId: 'products', appDefinitionId: uuid(999) })],
    expects: [reply('isAppSectionInstalled', false)],
  },
  {
    claim: 'the product is read from the signed instance, whose letters are those of addresses',
    frame: 'cart',
    sends: [cart('getAppVendorProductId', { appDefinitionId: uuid(140) })],
    expects: [reply('getAppVendorProductId', 'Premium~Yearly')],
  },
  {
    claim: 'nobody is null, no reference is no value, and no site code is an error without a message',
    frame: 'cart',
    sends: [cart('smCurrentMember'), cart('getExternalId'), cart('waitForQuvCodeWorkerToBeReady')],
    expects: [
      reply('smCurrentMember', null),
      reply('getExternalId'),
      reply('waitForQuvCodeWorkerToBeReady', { error: true }),
    ],
  },
  {
    claim: 'nobody can be logged out',
    frame: 'cart',
    sends: [cart('logOutCurrentMember')],
    expects: [reply('logOutCurrentMember', { onError: 'No member is logged in' })],
  },
  {
    claim: 'tokens are for applications of the house, and some types are never answered',
    frame: 'cart',
    sends: [cart('getCtToken'), cart('getLocale'), cart('constructor')],
    expects: [],
  },
  {
    claim: 'a hidden worker frame may ask for less',
    frame: 'tpaWorker_42',
    sends: [worker('getCurrentPageId'), worker('getViewMode')],
    expects: [reply('getViewMode', { editMode: 'site' })],
  },
  {
    claim: 'frames also post what is not for the page, and their next call is answered',
    frame: 'cart',
    sends: ['', 'null', '7', '[]', '{"intent":"TPA_RESPONSE"}', { intent: 'TPA' }, absent, cart('getCurrentPageId')],
    expects: [reply('getCurrentPageId', 'home')],
  },
  { claim: 'a frame cannot speak for another', frame: 'cart', sends: [chat('getCurrentPageId')], expects: [] },
  {
    claim: 'only a section may name the page',
    frame: 'cart',
    sends: [cart('setPageMetadata', { title: 'Tea' })],
    expects: [
      refusal('setPageMetadata', 'Setting a page meta data is possible only to TPA Sections and MultiSections'),
    ],
  },
]

/** The hosting service refuses an activity: the one answer whose status is false. */
export const failedActivity = {
  claim: 'a refused activity is a failed answer that tells why',
  frame: 'cart',
  sends: [cart('postActivity')],
  server: { status: 503, statusText: 'Service Unavailable', responseText: 'later' },
  expects: [
    reply(
      'postActivity',
      { status: false, response: { status: 503, statusText: 'Service Unavailable', responseText: 'later' } },
      { status: false },
    ),
  ],
}

// Styles that the site's owner chose for an application, as they are stored, and as the frame reads them

export const styleCase = {
  claim: 'numbers and flags are stored as texts, colours by reference, and an opacity of 0 counts',
  theme: { color_11: '#FFFFFF', color_12: '16,32,48' },
  sends: {
    param_color_back: 'color_11',
    'alpha-param_color_back': 0,
    param_color_text: 'color_12',
    param_color_line: '#102030',
    param_color_none: null,
    param_number_item_gap: '12',
    param_boolean_wide: 'false',
    param_boolean_open: '',
  },
  expects: {
    colors: {
      back: { themeName: 'color_11', value: 'rgba(255,255,255,0)' },
      text: { themeName: 'color_12', value: '#102030' },
      line: { value: '#102030' },
      none: {},
    },
    numbers: { item_gap: 12 },
    booleans: { wide: false, open: true },
  },
}

// Addresses

const everyFrame = ['instance', 'cacheKiller', 'vsi', 'commonConfig']

/** `query` tells keys with their texts, `present` keys whose texts vary, and `absent` keys that must not come. */
export const frameAddressCases = [
  {
    claim: 'a frame on every page is told so; a phone address that is not published is not used',
    frame: 'cart',
    phone: true,
    expects: {
      address: 'https://apps.example/cart',
      query: {
        compId: 'cart',
        viewerCompId: 'cart',
        deviceType: 'mobile',
        locale: 'en',
        viewMode: 'site',
        pageId: 'masterPage',
        height: '60',
        width: '300',
      },
      present: everyFrame,
      absent: ['externalId', 'lang', 'isPrimaryLanguage', 'currency', 'routerData', 'consent-policy'],
    },
  },
  {
    claim: 'a section has its state in the path, its parameters in the query, and knows its page',
    frame: 'section',
    visitor: 'goes to /shop/product/12?appSectionParams=%7B%22size%22%3A%22L%22%7D',
    expects: {
      address: 'https://apps.example/shop/product/12',
      query: {
        theme: '2',
        compId: 'section',
        deviceType: 'desktop',
        pageId: 'shop',
        size: 'L',
        'section-url': 'https://www.old-mill.example/shop/',
        target: '_top',
      },
      present: everyFrame,
      absent: ['appSectionParams'],
    },
  },
  {
    claim: 'gaps in an older address are filled, and it takes the protocol of the page',
    frame: 'chat',
    expects: {
      address: `https://apps.example/${uuid(20)}/chat`,
      query: { frame: 'chat', compId: 'chat', deviceType: 'desktop' },
      present: everyFrame,
      absent: [],
    },
  },
  {
    claim: 'an application that left the table has no frame, and nothing tells visitors of it',
    frame: 'cart',
    table: applicationTable(applications.chat),
    expects: null,
  },
  {
    claim: 'an application that no longer has the widget leaves its place empty',
    frame: 'cart',
    table: applicationTable({ ...applications.shop, widgets: {} }),
    expects: null,
  },
]
