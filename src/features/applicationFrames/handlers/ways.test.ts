/*
 * Runs the applications' handlers against a small made-up site, and checks both what they answer
 * and what they make the site do. The site's functions and the frame's keepAt merely note their
 * names and arguments in one shared list, so the order of steps can be compared too. A test opens
 * a site, asks as one of its components, and then reads the list. The table holds requests that
 * must not move the visitor, and the tests after it follow successful and ignored steps.
 */
import { expect, test } from 'vitest'
import { parseUrl } from '../../../helpers/addresses/address'
import { testSite } from '../../../view-model/testSite'
import { frameOf } from '../frame'
import { handlers } from '.'

const types = ['TPAWidget', 'TPASection', 'TPAGluedWidget', 'TPAModal'].map(
  name => `wysiwyg.viewer.components.tpapps.${name}`,
)
/**
 * The names follow the order of the list above; a change in one needs the same in the other.
 */
const [WIDGET, SECTION, GLUED, MODAL] = types as [string, string, string, string]
const page = (fields: object = {}) => ({ type: 'Page', ...fields })

/** A site with an application's widget on the page "home", and the application's own page "learn". */
function openSite(shown = 'home') {
  const did: unknown[] = []
  const note =
    (name: string) =>
    (...given: unknown[]) =>
      void did.push([name, ...given])
  const calls = ['scrollSiteTo', 'navigateTo', 'scrollToAnchor', 'setCompToScrollTo', 'reportBI', 'setPageTitle']
  const nodes = { days: WIDGET, courses: SECTION, glued: GLUED, window: MODAL }
  // Only "courses" stands on the page "learn". The other components are on "home".
  const pageOf = (id: string) => ({ metaData: { pageId: id === 'courses' ? 'learn' : 'home' } })
  // Application 7 owns the page "learn", 8 has just a page that belongs to a router, and 9 has
  // none, which gives the cases for refusals. The widgets' data names the application as text '7'
  // and the page as number 7. The current address carries a token that getSectionUrl must leave
  // out.
  const site = testSite({
    types,
    nodes: {
      learn: { type: 'Page' },
      ...Object.fromEntries(
        Object.entries(nodes).map(([id, componentType]) => [id, { componentType, dataQuery: '#data', ...pageOf(id) }]),
      ),
    },
    data: {
      document_data: {
        data: { applicationId: '7', widgetId: 'w' },
        home: page({ pageUriSEO: 'home' }),
        learn: page({ pageUriSEO: 'learn', tpaApplicationId: 7, tpaPageId: 'courses' }),
        dynamic: page({ tpaApplicationId: 8 }),
      },
    },
    rendererModel: {
      siteInfo: {},
      premiumFeatures: ['HasDomain'],
      urlFormatModel: { format: 'slash' },
      routers: { configMap: { r: { pages: { one: 'dynamic' } } } },
      clientSpecMap: {
        7: { applicationId: 7, appDefinitionId: 'seats', appDefinitionName: 'Seats', widgets: {} },
        8: { applicationId: 8, appDefinitionId: 'shop', appDefinitionName: 'Shop', widgets: {} },
        9: { applicationId: 9, appDefinitionId: 'lost', appDefinitionName: 'Lost', widgets: {} },
      },
    },
    viewerModel: { externalBaseUrl: 'https://bakery.example' },
    currentUrl: parseUrl('https://bakery.example/learn?forgotPasswordToken=s3cr3t'),
    navigationInfos: { primaryPage: { pageId: shown } },
    library: Object.fromEntries(calls.map(name => [name, note(name)])),
  })
  const component = { keepAt: note('keepAt'), getIframe: () => undefined, startListen() {} }
  // Calls the handler directly, with a frame made for the sender. No way is passed, so
  // navigateToSectionPage adds nothing from it.
  const ask = (sender: string, type: string, data: object): unknown =>
    (handlers as any)[type]({ site, frame: frameOf(sender, component as never, site.$read), data })
  // Reports are left out of the comparison, so that the tests see just the steps that move the
  // page or speak to the frame.
  const did_ = () => did.filter(([name]: any) => name !== 'reportBI')
  return { ask, did: did_ }
}
const error = (message: string) => ({ error: { message } })

// Names such as "constructor" and "__proto__" exist on ordinary objects by inheritance, so these
// rows make sure that they aren't taken for an application, a page or a type of link.
test.each<[claim: string, sender: string, type: string, data: object, answer: unknown]>([
  ['its own page is there', 'days', 'isAppSectionInstalled', { sectionId: 'courses' }, true],
  ['that of a missing application is not', 'days', 'isAppSectionInstalled', { appDefinitionId: 'constructor' }, false],
  [
    'its page has an address, without the visitor’s secrets',
    'days',
    'getSectionUrl',
    {},
    { url: 'https://bakery.example/learn' },
  ],
  [
    'and each place in it, too',
    'days',
    'getStateUrl',
    { sectionId: 'courses', state: 'cups/1' },
    { url: 'https://bakery.example/learn/cups/1' },
  ],
  ['an unknown page', 'days', 'navigateToPage', { pageId: '__proto__' }, error('Page id "__proto__" was not found.')],
  [
    'an anchor of another page',
    'days',
    'navigateToAnchor',
    { anchorId: 'x' },
    error('anchor with id "x" was not found on the current page.'),
  ],
  [
    'a widget in the window',
    'days',
    'navigateToComponent',
    { compId: 'glued' },
    error('Navigation to glued widget not supported.'),
  ],
  [
    'a link without a page',
    'days',
    'navigateTo',
    { link: { type: 'PageLink' } },
    error('missing pageId property for PageLink'),
  ],
  ['a link of no known type', 'days', 'navigateTo', { link: { type: 'constructor' } }, undefined],
  [
    'an application without a page',
    'days',
    'navigateToSectionPage',
    { sectionIdentifier: { appDefinitionId: 'lost' } },
    error('Page with app "Lost" was not found.'),
  ],
  [
    'a page of a router',
    'days',
    'navigateToSectionPage',
    { sectionIdentifier: { appDefinitionId: 'shop' } },
    error("Can't navigate to a dynamic page. Please use the platform app API instead."),
  ],
  [
    'a colour with a style rule in it',
    'days',
    'navigateToSectionPage',
    { sectionIdentifier: { customizeTarget: { pageBackground: 'rgba(1,2,3,0.5);} body{display:none' } } },
    error('Color should be rgba but "rgba(1,2,3,0.5);} body{display:none" is not in rgba format.'),
  ],
  [
    'only an application’s page names the page',
    'days',
    'setPageMetadata',
    { title: 'Mine' },
    error('Setting a page meta data is possible only to TPA Sections and MultiSections'),
  ],
  [
    'a script address',
    'days',
    'openModal',
    { url: 'java\nscript:alert(1)' },
    error('A window needs an address that begins with "http" or "https".'),
  ],
  [
    'the address of links to popups',
    'days',
    'openPopup',
    { url: 'javascript:void()' },
    error('A window needs an address that begins with "http" or "https".'),
  ],
  ['a popup over a modal window', 'window', 'openPopup', { url: 'https://a.example' }, undefined],
])('an application asks for something: %s', (_, sender, type, data, answer) => {
  const { ask, did } = openSite()
  expect(ask(sender, type, data)).toEqual(answer)
  // Besides giving the right answer, a request in the table must leave no noted step behind. For
  // the rows that expect undefined, this is the main check.
  expect(did()).toEqual([])
})

// The visitor starts on "home", so the step to "learn" has no shouldDisableScrollToTop. There is
// no keepAt either, since the page's frame isn't displayed yet and a refresh is the default.
test('an application leads the visitor into the middle of its page', () => {
  const { ask, did } = openSite()
  const customizeTarget = { pageBackground: 'rgba(255, 0, 0, 0.5)' }
  ask('days', 'navigateToSectionPage', {
    sectionIdentifier: { sectionId: 'courses', state: 'cups', queryParams: { from: 'days' }, customizeTarget },
  })
  expect(did()).toEqual([
    [
      'navigateTo',
      {
        pageId: 'learn',
        tpaInnerRoute: 'cups',
        queryParams: { appSectionParams: '{"from":"days"}' },
        hasAppSectionParams: true,
        pageBackgroundColorOverride: 'rgba(255, 0, 0, 0.5)',
      },
    ],
  ])
})

// The page "learn" is already open and follow doesn't ask for the top, so both steps carry
// shouldDisableScrollToTop. The transition 'none' comes from follow as well.
test('the address follows an application on its own page, and the visitor keeps his place there', () => {
  const { ask, did } = openSite('learn')
  ask('courses', 'appStateChanged', { state: 'cups' })
  ask('courses', 'replaceSectionState', { state: 'jugs' })
  // This sender is a widget, not a section, so it must add nothing to the list.
  ask('days', 'replaceSectionState', { state: 'a widget has no page' })
  const step = { pageId: 'learn', transition: 'none', shouldDisableScrollToTop: true }
  // For both steps keepAt comes before navigateTo. Only replaceSectionState sets replaceHistory,
  // and params is empty because no queryParams were given.
  expect(did()).toEqual([
    ['keepAt', { state: 'cups', params: '' }],
    ['navigateTo', { ...step, tpaInnerRoute: 'cups' }],
    ['keepAt', { state: 'jugs', params: '' }],
    ['navigateTo', { ...step, tpaInnerRoute: 'jugs', replaceHistory: true }],
  ])
})

// The section "courses" belongs to "learn" while "home" is shown, so its requests must end before
// any step is noted.
test('an application on a page that was left doesn’t move the visitor', async () => {
  const { ask, did } = openSite('home')
  ask('courses', 'replaceSectionState', { state: 'jugs' })
  // The answer is awaited, so that a step taken later would still be in the list when it is
  // compared.
  await ask('courses', 'scrollTo', { y: 100 })
  expect(did()).toEqual([])
})
