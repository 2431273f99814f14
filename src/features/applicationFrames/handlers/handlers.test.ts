/*
 * Runs the handlers of application messages against a small made-up site and checks what an
 * application gets back. `ask` builds a fresh site for each call, takes the handler by its message
 * type and returns its result unawaited, so a test can await it, expect a rejection or look at
 * what happened at once. A table covers the handlers that only read the site. The later tests pass
 * a `library` of fake host functions, whose callbacks decide how a log-in, a log-out, a page load
 * or a request to the server ends.
 */
import { expect, test, vi } from 'vitest'
import type { FunctionLibrary } from '../../../model-runtime'
import type { ClientSpecMap } from '../../../page/records'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { testSite } from '../../../view-model/testSite'
import { frameOf } from '../frame'
import { noFrame } from '../noFrame'
import { handlers } from '.'

const WIDGET = 'wysiwyg.viewer.components.tpapps.TPAWidget'
/**
 * The instance of an application is a signature, a dot and this part in Base64.
 * `getAppVendorProductId` has to find "pro" in it.
 */
const payload = btoa(JSON.stringify({ vendorProductId: 'pro' }))
/**
 * The content is text within the record, as JSON, so the handlers' data has to be parsed before a
 * key can be found.
 */
const stored = (id: string, content: object) => ({ id, type: 'TPAGlobalData', content: JSON.stringify(content) })
const page = (id: string, more = {}) => ({ type: 'Page', title: id, pageUriSEO: id, ...more })
/**
 * An entry without a link leaves the property out altogether. The menu then shows it as a header,
 * as "More" in the expected site map.
 */
const entry = (id: string, link: string | undefined, more = {}) => ({
  type: 'BasicMenuItem',
  label: id,
  isVisible: true,
  ...(link && { link: `#${link}` }),
  ...more,
})

/**
 * A font is stored in a style as JSON text. This family is one that font pickers don't offer, so
 * `withAllFonts` can't return the style as it is and has to work out a new address.
 */
const param_font_title = JSON.stringify({ fontStyleParam: true, preset: 'Custom', family: 'noto+sans+jp', size: 20 })

/** What a widget of the application 7 gets as answer. */
function ask(
  type: keyof typeof handlers,
  data = {},
  { library, isMember }: { library?: FunctionLibrary; isMember?: boolean } = {},
): unknown {
  // The widget `seats` belongs to application 7. Its own data hangs on `tpaData`, and the data of
  // the whole application is under `tpaData-7`, which is what separates the two scopes in the
  // table. The page `courses` is marked to be hidden from the menu, and entry 9 of the map has a
  // member's token only with `isMember`.
  const site = testSite({
    types: [WIDGET],
    nodes: { seats: { componentType: WIDGET, dataQuery: '#seats' } },
    data: {
      document_data: {
        seats: { type: 'TPAWidget', applicationId: '7', tpaData: '#mine' },
        mine: stored('mine', { rows: 2 }),
        'tpaData-7': stored('tpaData-7', { currency: 'EUR', tax: 0 }),
        masterPage: { type: 'Document', mainPageId: 'home' },
        home: page('home'),
        courses: page('courses', { tpaApplicationId: 7, tpaPageId: 'courses$TPA$1' }),
        'to-home': { type: 'PageLink', pageId: '#home' },
        'to-courses': { type: 'PageLink', pageId: '#courses' },
        'to-mail': { type: 'EmailLink', recipient: 'ana@pots.example', body: 'secret' },
        CUSTOM_MAIN_MENU: { type: 'CustomMenu', items: ['#one', '#two', '#three'] },
        one: entry('Home', 'to-home', { items: ['#mail'] }),
        mail: entry('Write', 'to-mail', { isVisible: false }),
        two: entry('Courses', 'to-courses'),
        three: entry('More', undefined),
      },
      theme_data: {
        look: { type: 'ComponentStyle', style: { properties: { param_number_rows: '3', param_font_title } } },
      },
    },
    rendererModel: {
      siteInfo: {},
      metaSiteId: 'pots',
      clientSpecMap: {
        7: {
          applicationId: 7,
          appDefinitionId: 'seats',
          instance: `signature.${payload}`,
          appFields: { plan: 'all' },
          widgets: { list: { appPage: { id: 'courses', hideFromMenu: true } } },
        },
        9: { type: 'sitemembers', ...(isMember && { smtoken: 'ana' }) },
      },
    },
    currentUrl: { protocol: 'https:', host: 'pots.example', full: 'https://pots.example/', query: {} },
    viewerModel: { externalBaseUrl: 'https://pots.example', sessionInfo: { svSession: 'guest' } },
    library: library ?? {},
  })
  // With `noFrame` as its component, the widget has no iframe. That is why `appIsAlive` answers
  // false in the table.
  const frame = frameOf('seats', noFrame, site.$read)
  // Each handler takes data of its own type, so a handler picked by a variable can only be called
  // through a looser type.
  const handler = handlers[type] as (call: object) => unknown
  return handler({ site, frame, data })
}
/**
 * What a `refusal` with this message looks like to the application.
 */
const error = (message: string) => ({ error: { message } })

// Each row gives the end of the test's name, the message type, its data and the expected answer.
// These rows use no `library`, so a handler that needs a host function doesn't belong here.
test.each<[claim: string, type: keyof typeof handlers, data: object, answer: unknown]>([
  ['data of the application', 'getValue', { scope: 'APP', key: 'tax' }, { tax: 0 }],
  ['data of the component', 'getValues', { scope: 'COMPONENT', keys: ['rows'] }, { rows: 2 }],
  [
    'which data is missing',
    'getValues',
    { scope: 'APP', keys: ['tax', 'x', 'y'] },
    error('keys x,y not found in APP scope'),
  ],
  [
    'that a built-in name is no key',
    'getValue',
    { scope: 'APP', key: 'constructor' },
    error('key constructor not found in APP scope'),
  ],
  ['all its data', 'getPublicData', {}, { APP: { currency: 'EUR', tax: 0 }, COMPONENT: { rows: 2 } }],
  ['the plan of an application', 'getAppVendorProductId', { appDefinitionId: 'seats' }, 'pro'],
  ['that others have none', 'getAppVendorProductId', { appDefinitionId: '__proto__' }, null],
  ['its registered fields', 'getApplicationFields', { appDefinitionId: 'seats' }, { plan: 'all' }],
  [
    'the choices in a style, and where its fonts are, also one that font pickers don’t offer',
    'getStyleParamsByStyleId',
    { styleId: 'look' },
    expect.objectContaining({
      numbers: { rows: 3 },
      googleFontsCssUrl: expect.stringContaining('?family=Noto+Sans+JP:n,b,i,bi'),
    }),
  ],
  ['that a style is missing', 'getStyleParamsByStyleId', { styleId: 'gone' }, error('Style id "gone" was not found.')],
  ['nothing of the look without a frame', 'appIsAlive', {}, false],
  ['nor events', 'registerEventListener', { eventKey: 'PAGE_NAVIGATION' }, undefined],
  ['that nobody is signed in', 'smCurrentMember', {}, null],
  ['and that nobody can sign out', 'logOutCurrentMember', {}, { onError: 'No member is logged in' }],
  ['that the site has no code', 'waitForQuvCodeWorkerToBeReady', {}, { error: true }],
  ['that there is no banner', 'getAdsOnPage', {}, {}],
  [
    'the menu, without pages that their application hides, and without more of a link than its target',
    'getSiteMap',
    {},
    [
      {
        type: 'PageLink',
        pageId: '#home',
        title: 'Home',
        hidden: false,
        isHomePage: true,
        url: 'https://pots.example',
        subPages: [{ type: 'EmailLink', recipient: 'ana@pots.example', title: 'Write', hidden: true }],
      },
      { type: 'MenuHeader', title: 'More', hidden: false },
    ],
  ],
  [
    'the pages',
    'getSitePages',
    { includePagesUrl: true },
    [
      {
        title: 'Home',
        id: 'home',
        hide: false,
        isHomepage: true,
        url: 'https://pots.example',
        subPages: [{ title: 'Write', id: '', hide: true, isHomepage: false }],
      },
      { isHomepage: false },
    ],
  ],
])('an application hears %s', async (_, type, data, answer) => {
  // Some handlers answer at once and others with a promise; `await` takes both. `toEqual` ignores
  // properties that are undefined, but an extra one with a value fails, such as the body of the
  // mail link.
  expect(await ask(type, data)).toEqual(answer)
})

test('a style on a page that nobody has opened yet is looked up there', async () => {
  const style = { id: 'look', type: 'ComponentStyle', style: { properties: { param_number_rows: '5' } } }
  // The fake host hands over the document without adding it to the site's own data. The style can
  // thus only be found by the last lookup of `findStyle`, in the document itself.
  const hostApi_setPagesToLoad = vi.fn((_: string, { successCallback }: { successCallback(page: object): void }) =>
    successCallback({ data: { theme_data: { far: style } } }),
  )
  // The site has no structure for the page "story", which is the condition for loading it. The
  // style is found by its key "far", not by the id within it.
  const answer = await ask(
    'getStyleParamsByStyleId',
    { styleId: 'far', pageId: 'story' },
    { library: { hostApi_setPagesToLoad } as FunctionLibrary },
  )
  expect(answer).toMatchObject({ numbers: { rows: 5 } })
})

test.each([
  ['signs in', 'successCallback', { authResponse: true, data: null }],
  ['closes the dialog', 'cancelCallback', { wasCancelled: true }],
])('an application that asks for a log-in hears that the visitor %s', async (_, callback, expected) => {
  // The fake dialog calls just the callback that the row names, at once and without arguments. For
  // a log-in that leaves no member to report, so `data` is null.
  const showAuthenticationDialog = vi.fn((options: Record<string, any>) => options[callback]())
  const library = { showAuthenticationDialog } as FunctionLibrary
  expect(await ask('smRequestLogin', { mode: 'login', callOnCancel: true }, { library })).toEqual(expected)
  // The mode "login" becomes a flag for the dialog, and the application is named by its definition
  // id "seats", not by its number 7.
  expect(showAuthenticationDialog.mock.calls[0]![0]).toMatchObject({ showLoginDialog: true, appId: 'seats' })
})

test('it hears him too where the dialog has forgotten it, as for another application or until he confirms his address', async () => {
  const library = {
    // This dialog calls none of its callbacks. It only puts a member's token into the map, so the
    // answer has to come from that change. Host functions get the site as `this`, hence a method
    // and not an arrow function.
    showAuthenticationDialog(this: ViewerSite) {
      const entry = { type: 'sitemembers', applicationId: 9, smtoken: 'ana' }
      this.updateClientSpecMap({ 9: entry } as unknown as ClientSpecMap)
    },
    // The member's details come from a second host function, after the log-in has been noticed.
    getMemberDetails: (tell: (member: object) => void) => tell({ name: 'Ana' }),
  } as unknown as FunctionLibrary
  expect(await ask('smRequestLogin', {}, { library })).toEqual({ authResponse: true, data: { name: 'Ana' } })
})

// `isMember` puts a token into the page's map at first, but the reload replaces the entry with
// what the row gives. Without a token the session has ended; with one it lasts.
test.each([
  ['has ended, the dialog opens', {}, { wasCancelled: true }],
  ['lasts, he is logged in', { smtoken: 'ana' }, { authResponse: true, data: { name: 'Ana' } }],
])('where the application knows no member, the server is asked: if his session %s', async (_, entry, expected) => {
  const library = {
    reloadClientSpecMap(this: ViewerSite, done: () => void) {
      this.updateClientSpecMap({ 9: { type: 'sitemembers', applicationId: 9, ...entry } } as unknown as ClientSpecMap)
      done()
    },
    getMemberDetails: (tell: (member: object) => void) => tell({ name: 'Ana' }),
    // Cancelling at once tells the two rows apart: if the dialog opened although the session
    // lasts, the answer would be `wasCancelled` and not the member.
    showAuthenticationDialog: ({ cancelCallback }: { cancelCallback(): void }) => cancelCallback(),
  } as unknown as FunctionLibrary
  expect(await ask('smRequestLogin', { callOnCancel: true }, { library, isMember: true })).toEqual(expected)
})

test('after a log-out, the member goes where the application says, with or without a "/"', () => {
  const left: (string | undefined)[] = []
  const library = {
    // Only the fourth argument matters here. Calling its `navigateToPage` stands for a log-out
    // that has succeeded.
    logout: (_: unknown, __: unknown, ___: unknown, way: { navigateToPage(): void }) => way.navigateToPage(),
    navigateTo: ({ href }: { href?: string }) => void left.push(href),
  } as unknown as FunctionLibrary
  // The calls aren't awaited, so the navigation has to happen before `ask` returns. Both spellings
  // must lead to the same address, with a single "/" before "pots".
  for (const url of ['pots', '/pots']) ask('logOutCurrentMember', { url }, { library, isMember: true })
  expect(left).toEqual(['https://pots.example/pots', 'https://pots.example/pots'])
})

test('what a visitor does in an application is told to the hosting service, and a failure to the application', async () => {
  const sent: any[] = []
  // With an answer the fake `fetch` reports success, without one a failure with status 503. Either
  // way it first records the address and the parsed body.
  const answering = (answer: object | undefined) => ({
    fetch(
      address: string,
      { body }: { body: string },
      _: string,
      done: (a: unknown) => void,
      failed: (a: unknown) => void,
    ) {
      sent.push([new URL(address), JSON.parse(body)])
      if (answer) done(answer)
      else failed({ status: 503, statusText: 'Busy' })
    },
  })
  const activity = { type: 'seats/booked', info: { wheel: 7 } }
  const options = (answer?: object) => ({ library: answering(answer) as unknown as FunctionLibrary })
  expect(await ask('postActivity', { activity }, options({ activityId: 'a', contactId: 'c' }))).toEqual({
    status: true,
    response: { activityId: 'a', contactId: 'c' },
  })
  const [address, body] = sent[0]
  // `sent[0]` is the first request, the one that succeeded. The application is named in the query
  // by its definition id.
  expect(Object.fromEntries(address.searchParams)).toMatchObject({ 'application-id': 'seats', hs: 'NO_HS' })
  // `contactUpdate` is sent as an object even though the activity has none.
  expect(body).toMatchObject({ activityType: 'seats/booked', activityInfo: { wheel: 7 }, contactUpdate: {} })
  // A failed request rejects, and the application gets the status of the response, here 503.
  await expect(ask('postActivity', {}, options())).rejects.toMatchObject({ status: false, response: { status: 503 } })
  // A request can succeed and still carry an error code instead of an activity's id. That rejects
  // as well, with the whole answer as text in `responseText`.
  await expect(ask('postActivity', {}, options({ errorCode: 7 }))).rejects.toMatchObject({
    status: false,
    response: { responseText: '{"errorCode":7}' },
  })
})
