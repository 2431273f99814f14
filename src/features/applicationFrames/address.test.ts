/*
 * Checks the addresses that `frameAddress` works out for frames. Two helpers build a site around
 * one frame, a widget or an application's own page, and parse the result, so that the cases can
 * compare path, query and fragment separately. The last test builds its own site and compares the
 * bare text, because an address with gaps can't be parsed as a URL.
 */
import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { frameAddress } from './address'

const WIDGET = 'wysiwyg.viewer.components.tpapps.TPAWidget'
/**
 * The address brings a query of its own: `own` must survive, while the old `instance` must give
 * way to that of the application. `mobileUrl` has no protocol, so it also shows that the page's
 * protocol is put before it.
 */
const widget = {
  widgetId: 'days',
  widgetUrl: 'https://seats.example/days?own=1&instance=old',
  mobileUrl: '//m.example',
}
const application = { applicationId: 7, appDefinitionId: 'seats', instance: 'signed', widgets: { days: widget } }

/**
 * `fields` changes the application and `page` the primary page. `more` is spread last over the
 * whole site, so a key in it replaces the earlier value entirely instead of being merged with it.
 */
interface Given {
  query?: Record<string, string>
  page?: object
  more?: Record<string, unknown>
  fields?: object
}
function addressWith({ query = {}, page = {}, more = {}, fields = {} }: Given): URL | undefined {
  const site = testSite({
    types: [WIDGET],
    nodes: {
      seats: { componentType: WIDGET, dataQuery: '#data', layout: { width: 440, height: 150 }, originCompId: '' },
    },
    data: { document_data: { data: { applicationId: '7', widgetId: 'days', referenceId: 'ref' } } },
    rendererModel: {
      siteInfo: {},
      languageCode: 'en',
      runningExperiments: { sv_tpaDecodeRouterData: 'true' },
      clientSpecMap: { 7: { ...application, ...fields } },
    },
    viewerModel: { siteRevision: 37, sessionInfo: {} },
    currentUrl: { protocol: 'https:', host: 'bakery.example', query },
    navigationInfos: { primaryPage: { pageId: 'home', ...page } },
    commonConfig: { brand: 'quv' },
    ...more,
  })
  const address = frameAddress(site.$read, 'seats')
  // `undefined` is passed on, because `new URL` would throw on it, and one case expects a widget
  // without an address.
  return address === undefined ? undefined : new URL(address)
}

test('an application hears who and where it is, and what is signed for it', () => {
  const address = addressWith({})!
  expect(address.origin + address.pathname).toBe('https://seats.example/days')
  // This compares the whole query, so a fact that is newly told to applications must be added here
  // too. Facts without a value don't appear at all. The revision 37 shows up twice, as
  // `cacheKiller` and as `siteRevision`.
  expect(Object.fromEntries(address.searchParams)).toEqual({
    own: '1',
    instance: 'signed',
    compId: 'seats',
    viewerCompId: 'seats',
    deviceType: 'desktop',
    locale: 'en',
    viewMode: 'site',
    cacheKiller: '37',
    externalId: 'ref',
    pageId: 'home',
    height: '150',
    width: '440',
    siteRevision: '37',
    'consent-policy': '{{consentPolicy}}',
    commonConfig: '{"brand":"quv"}',
  })
})

test('all else that its own address says stays', () => {
  // The fragment is cut off before the identity parameters are removed, so the `compId` in it
  // stays. `compid` stays as well, because its case differs. `getAll` is needed to see that the
  // old `compId` is gone and not just followed by a second one.
  const own = { ...widget, widgetUrl: 'https://seats.example/days?compId=old&compid=4711#/book?compId=x&id=5' }
  const address = addressWith({ fields: { widgets: { days: own } } })!
  expect([address.searchParams.getAll('compId'), address.searchParams.get('compid'), address.hash]).toEqual([
    ['seats'],
    '4711',
    '#/book?compId=x&id=5',
  ])
})

const queryWith = (given: Given) => Object.fromEntries(addressWith(given)!.searchParams)
const preview = (queryParams: object) => ({ tpaPostMessageAspect: { tpaCompPreviewData: { seats: { queryParams } } } })

test.each<[claim: string, given: Given, expected: Record<string, string | undefined>]>([
  [
    'what a link adds takes no key of ours',
    { more: preview({ instance: 'forged', vsi: 'x' }) },
    { instance: 'signed', vsi: undefined },
  ],
  [
    'a renewed instance counts for new frames',
    { more: { ClientSpecMapAspect: { appInstanceMap: { 7: 'new' } } } },
    { instance: 'new' },
  ],
  [
    'developers may turn on a trace',
    { query: { debugApp: 'true', other: 'x' } },
    { debugApp: 'true', other: undefined },
  ],
  [
    'only the shop gets parameters for the shop',
    { query: { 'ecom-tpa-params': 'x' } },
    { 'ecom-tpa-params': undefined },
  ],
  [
    'a router’s data may be in any language',
    { page: { routerPublicData: { name: 'João' } } },
    { routerData: btoa('{"name":"Jo\\u00e3o"}') },
  ],
  ['long data of a router is left out', { page: { routerPublicData: 'x'.repeat(400) } }, { routerData: undefined }],
  [
    'a preview can show the view for phones',
    { more: preview({ deviceTypeForTPA: 'mobile' }) },
    { deviceType: 'mobile' },
  ],
])('%s', (_, given, expected) => {
  const query = queryWith(given)
  // Only the expected names are compared. One that is absent from the address reads as
  // `undefined`, so `undefined` in the table means that the parameter must be missing.
  expect(Object.fromEntries(Object.keys(expected).map(name => [name, query[name]]))).toEqual(expected)
})

test.each<[claim: string, given: Given, place: string | undefined]>([
  [
    'phones get the address for phones',
    { more: { isMobileView: true }, fields: { widgets: { days: { ...widget, mobilePublished: true } } } },
    'https://m.example/',
  ],
  ['but not before it is published', { more: { isMobileView: true } }, 'https://seats.example/days'],
  [
    'a developer tries his own build',
    { query: { tpaWidgetUrlOverride: 'days=https://localhost:1/x' } },
    'https://localhost:1/x',
  ],
  [
    'nobody else’s page takes its place',
    { query: { tpaWidgetUrlOverride: 'days=https://localhost.evil.example/x' } },
    'https://seats.example/days',
  ],
  ['an unknown widget has no frame', { fields: { widgets: {} } }, undefined],
])('%s', (_, given, place) => {
  // `overrideOf` hands `console.warn` on for its complaints, which would clutter the output of the
  // tests.
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const address = addressWith(given)
  expect(address && address.origin + address.pathname).toBe(place)
})

const SECTION = 'wysiwyg.viewer.components.tpapps.TPASection'
/**
 * The route and the parameters come in through the primary page, the parameters as JSON text in
 * its query. The widget's address ends in a slash and has a query, so its first page `all` must be
 * put before the "?", without doubling the slash.
 */
function sectionAddress(route: string, params?: object, type = SECTION): URL {
  const site = testSite({
    types: [type],
    nodes: { courses: { componentType: type, dataQuery: '#data' } },
    data: {
      document_data: { data: { applicationId: '7', widgetId: 'courses' }, home: { type: 'Page', pageUriSEO: 'learn' } },
    },
    rendererModel: {
      siteInfo: {},
      urlFormatModel: { format: 'slash' },
      clientSpecMap: {
        7: {
          ...application,
          widgets: {
            courses: {
              widgetId: 'courses',
              widgetUrl: 'https://seats.example/app/?own=1',
              appPage: { defaultPage: 'all' },
            },
          },
        },
      },
    },
    viewerModel: { externalBaseUrl: 'https://bakery.example' },
    navigationInfos: {
      primaryPage: {
        pageId: 'home',
        tpaInnerRoute: route,
        ...(params && { queryParams: { appSectionParams: JSON.stringify(params) } }),
      },
    },
  })
  return new URL(frameAddress(site.$read, 'courses')!)
}

// Names are decoded before they are encoded, so `%C3%BC` doesn't become `%25C3%25BC`, while a lone
// "%" becomes `%25`. In the last case the steps upwards are dropped, also the encoded one, and
// "?", "&" and "#" are encoded as parts of a name. Only a "#" at the very beginning makes a
// fragment.
test.each<[claim: string, route: string, path: string, hash: string]>([
  ['the rest of the page’s address is the path in the application', 'cups/12', '/app/all/cups/12', ''],
  ['without a rest the application begins with its first page', '', '/app/all', ''],
  ['a fragment stays one', '#/cups', '/app/all', '#/cups'],
  ['a name is encoded once', 'gr%C3%BCn & blau/100%', '/app/all/gr%C3%BCn%20%26%20blau/100%25', ''],
  [
    'a route leads nowhere else, and adds no query',
    '../../x?instance=forged&a=#b/%2e%2e',
    '/app/all/x%3Finstance%3Dforged%26a%3D%23b',
    '',
  ],
])('an application’s own page: %s', (_, route, path, hash) => {
  const address = sectionAddress(route)
  expect([address.pathname, address.hash]).toEqual([path, hash])
  expect(address.searchParams.get('instance')).toBe('signed')
})

test('a link can bring parameters for an application’s own page, but none that we set', () => {
  // `mine` is the only one that no fact of ours claims. `height` is dropped although the component
  // has no layout, because the fact is there with the value `undefined`.
  const { searchParams } = sectionAddress('', {
    mine: 'yes',
    instance: 'forged',
    vsi: 'x',
    height: 1,
    'section-url': 'x',
  })
  const read = (...names: string[]) => names.map(name => searchParams.get(name))
  expect(read('mine', 'instance', 'vsi', 'height', 'target')).toEqual(['yes', 'signed', null, null, '_top'])
  // The address of the page gets exactly one slash at its end.
  expect(searchParams.get('section-url')).toBe('https://bakery.example/learn/')
})

test('a page that is kept for all visitors has gaps for what differs, and says nothing about one of them', () => {
  // Gaps appear only if the page is both rendered on the server and cacheable. The session id
  // `ann` is put in two places from which it could reach the address.
  const site = testSite({
    types: [WIDGET],
    nodes: { seats: { componentType: WIDGET, dataQuery: '#data' } },
    data: { document_data: { data: { applicationId: '7', widgetId: 'days' } } },
    rendererModel: { siteInfo: {}, clientSpecMap: { 7: application } },
    viewerModel: { cacheable: true },
    ssrModel: { isInSSR: true },
    quvBiSession: { viewerSessionId: 'ann' },
    commonConfig: { bsi: 'ann' },
  })
  const address = frameAddress(site.$read, 'seats')
  // The widget's address already has a query, so "&" follows its gap, not "?". The gap for the
  // instance must stay readable, so its encoded form in the query is turned back.
  expect(address).toMatch(
    /^\$\{7\.widgets\.days\.widgetUrl\}&compId=seats&.*&deviceType=desktop&instance=\$\{7\.instance\}&/,
  )
  expect(address).not.toMatch(/ann|signed/)
})
