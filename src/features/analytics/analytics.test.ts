/*
 * Tests the late reporting code against an imitated page whose services only write down how they
 * were called. `open` builds the window and the site around one shared list, `told`, which keeps
 * the calls in the order in which they happen. The tests then drive the code with events, tags,
 * consent and addresses, and check the calls or the state that is left. Timers are faked, so a
 * delayed page view comes only when a test moves the clock or hides the page.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { parseUrl } from '../../helpers/addresses/address'
import type { ConsentCategories } from '../../page/records'
import { testSite } from '../../view-model/testSite'
import * as late from './late'

// `open` installs the fake timers, and this restores the real ones also after a failed test.
afterEach(() => vi.useRealTimers())

/** Opens a page whose services are loaded, and record their calls. */
function open({
  isManaged = false,
  address = 'https://bakery.example/bread',
  ids = {} as object,
  channels = [] as object[],
} = {}) {
  // This comes before any reporting, so that the timers it sets are already the fake ones.
  vi.useFakeTimers()
  const told: unknown[][] = []
  const service =
    (name: string) =>
    (...call: unknown[]) =>
      void told.push([name, ...call])
  // A real EventTarget, because the tests dispatch `pagehide` on it. The account ids are spread in
  // last, as plain properties of the window.
  const window = Object.assign(new EventTarget(), {
    location: { href: address },
    document: { referrer: '' },
    serviceTopology: {},
    ga: service('ga'),
    fbq: service('fbq'),
    dataLayer: { push: service('dataLayer') },
    lumbraAnalyticsChannels: channels,
    ...ids,
  })
  const site = testSite({
    getWindowObject: () => window,
    currentUrl: parseUrl(address),
    viewerModel: { externalBaseUrl: 'https://bakery.example/' },
    rendererModel: {
      siteInfo: {},
      urlFormatModel: { format: 'slash' },
      ...(isManaged && { runningExperiments: { bv_tagManager: 'new' } }),
    },
    parts: { SeoAspect: null },
    library: { reportBI: (_: unknown, fields: { evid: number }) => void told.push(['bi', fields.evid]) },
  })
  // Consent is set in two places, the manager on the window and the site's own configuration, so
  // that both give the same answer whichever is asked.
  const allow = (policy: ConsentCategories): void => {
    Object.assign(window, { consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy }) } })
    site.updateCommonConfigProperty('consentPolicy', policy)
  }
  return { site, told, allow, window }
}
const lead = ['ga', 'send', 'event', 'Leads', 'Submitted', 'New Lead']

// Both leads are held back, including their 'bi' records, and then come in their old order before
// the page view. The pixel has an account id but no loaded tag, so it hears nothing.
test('events wait for the tag manager, and go only to the services that it has brought', () => {
  const { site, told } = open({ isManaged: true, ids: { facebookRemarketing: '1' } })
  const hear = (name: string, detail: unknown): void => late.hearOfTags(site, name, detail)
  const tag = (id: string, type: string) => ({ id, name: `Tag ${id}`, config: { type } })
  late.track(site, 'Lead')
  // Tag 'c' has an unknown type and never gets an answer, yet the events don't wait for it. They
  // wait for 'a' and 'b'.
  hear('LoadingTags', [tag('a', 'googleAnalytics'), tag('b', 'yandexMetrica'), tag('c', 'unknown')])
  hear('TagLoadError', { embed: tag('b', 'yandexMetrica') })
  late.track(site, 'Lead')
  // The failure of 'b' settles only that tag. 'a' is still open, so nothing may go out yet.
  expect(told).toEqual([])
  hear('TagLoaded', { embed: tag('a', 'googleAnalytics') })
  late.track(site, 'PageView', { pagePath: '/bread' })
  expect(told).toEqual([
    ['bi', 1108],
    lead,
    ['bi', 1108],
    lead,
    ['bi', 1109],
    ['ga', 'send', 'pageview', { page: '/bread' }],
  ])
})

test('who leaves before the tag manager has come is counted all the same', () => {
  const { site, told, window } = open({ isManaged: true })
  late.track(site, 'Lead')
  window.dispatchEvent(new Event('pagehide'))
  // The second `pagehide` shows that the waiting event has left the queue and isn't sent again.
  window.dispatchEvent(new Event('pagehide'))
  expect(told).toEqual([['bi', 1108]])
})

// The referrer is changed on the document itself, where services would read it. Only the token
// goes; `lang` stays.
test('no service learns the secrets of the page before', () => {
  const { site, window } = open({ ids: { googleAnalytics: 'UA-1' } })
  window.document.referrer = 'https://bakery.example/reset?forgotPasswordToken=s3cr3t&lang=en'
  late.track(site, 'Lead')
  expect(window.document.referrer).toBe('https://bakery.example/reset?lang=en')
})

test('without any tag that we know the tag manager is ready at once, and later ones hear what follows', () => {
  const { site, told } = open({ isManaged: true })
  late.hearOfTags(site, 'LoadingTags', [{ id: 'c', config: { type: 'unknown' } }])
  expect(site.$model.AnalyticsAspect.isTagManagerReady).toBe(true)
  late.track(site, 'Lead')
  const embed = { id: 'a', config: { type: 'googleAnalytics' } }
  late.hearOfTags(site, 'LoadingTags', [embed])
  late.hearOfTags(site, 'TagLoaded', { embed })
  late.track(site, 'Lead')
  // The first lead went out before the tag existed, so it isn't repeated for the service that came
  // later: two 'bi' records, but one call to `ga`.
  expect(told).toEqual([['bi', 1108], ['bi', 1108], lead])
})

test("each way out asks the visitor's choice anew for each event", () => {
  const heard: unknown[] = []
  const own = (name: string, events?: object) => ({
    name,
    events,
    report: (...call: unknown[]) => void heard.push([name, ...call]),
  })
  // The first channel has no events of its own and relies on the table for its name. The second
  // brings its own table, which knows only `PageView`.
  const channels = [own('vkRetargeting'), own('mine', { PageView: () => [['seen']] })]
  const { site, told, allow } = open({ ids: { googleAnalytics: 'UA-1', facebookRemarketing: '1' }, channels })
  const tell = (policy: ConsentCategories): unknown[] => {
    allow(policy)
    for (const event of ['Lead', 'PageView']) late.track(site, event, {}, { context: true })
    // `splice(0)` empties both lists, so each result holds only the calls since the last choice.
    // Calls in `told` come first, whatever the real order was.
    return [...told.splice(0), ...heard.splice(0)].filter(([name]: any) => name !== 'bi')
  }
  const [pixel, vk] = [['fbq', 'track', 'Lead', {}], ['vkRetargeting']]
  // The page's tag manager has loaded the service, but for its own account.
  expect(tell({ analytics: true })).toEqual([['ga', 'create', 'UA-1', 'auto'], lead])
  expect(tell({ advertising: true })).toEqual([pixel, vk])
  // 'mine' isn't listed in `kinds`, so it needs consent to everything and appears only here. `ga`
  // isn't created a second time, since its preparation runs once.
  expect(tell({ analytics: true, advertising: true })).toEqual([pixel, lead, vk, ['mine', 'seen']])
  expect(tell({})).toEqual([])
})

// Every address is reported twice and must give one page view. The mail address disappears as a
// parameter, also where it is encoded in `utm_id`, and becomes *** within a "#!" path, while
// harmless parameters stay.
test('one address is one page view, without the secrets in it, also when the visitor leaves at once', () => {
  const { site, told, window } = open({ ids: { googleAnalytics: 'UA-1' } })
  const visit = (path: string): void => {
    late.reportPage.call(site, `https://bakery.example${path}`)
    late.reportPage.call(site, `https://bakery.example${path}`)
    vi.advanceTimersByTime(200)
  }
  ;[
    '',
    '/bread?mail=ann@a.example&lang=fr&utm_source=autumn+letter&utm_id=ann%40a.example',
    '/#!rolls/r1/ann@a.example?x=1',
  ].forEach(visit)
  // Here `pagehide` comes before the clock moves, so the page view can't wait for its timer.
  // Moving the clock afterwards shows that it isn't sent twice.
  late.reportPage.call(site, 'https://bakery.example/cakes')
  window.dispatchEvent(new Event('pagehide'))
  vi.advanceTimersByTime(200)
  // The fourth entry of a call such as ['ga', 'send', 'pageview', { page }] is the object with the
  // page.
  const pages = told.filter(([name, command]) => name === 'ga' && command === 'send').map(([, , , page]) => page)
  expect(pages).toEqual([
    { page: '/' },
    { page: '/bread?lang=fr&utm_source=autumn+letter' },
    { page: '/#!rolls/r1/***?x=1' },
    { page: '/cakes' },
  ])
})

test("the owner's own services learn the first page's title, and from where the visitor has come", () => {
  const heard: unknown[] = []
  const events = { PageView: ({ pageTitle, pagePath }: Record<string, unknown>) => [[pageTitle, pagePath]] }
  const mine = { name: 'mine', events, report: (...call: unknown[]) => void heard.push(call) }
  const { site, window } = open({ channels: [mine] })
  Object.assign(window.document, { title: 'Bread' })
  late.reportPage.call(site, 'https://bakery.example/bread?utm_source=letter&gclid=x1')
  vi.advanceTimersByTime(200)
  // The campaign parameters `utm_source` and `gclid` must survive in the path, as they tell where
  // the visitor has come from.
  expect(heard).toEqual([['Bread', '/bread?utm_source=letter&gclid=x1']])
})

test('a service that the visitor allows later hears of the page on which he is, once', () => {
  const { site, told, allow, window } = open({ ids: { googleAnalytics: 'UA-1', googleTagManager: 'GTM-1' } })
  const tell = (policy: ConsentCategories): unknown[] => {
    allow(policy)
    late.reportToOwner.call(site)
    // Calls that only set up a service are left out, so the lists hold page views alone.
    return told.splice(0).filter(([, command]: any) => command === 'send' || command.event === 'Pageview')
  }
  Object.assign(window.document, { querySelector: () => ({}) })
  allow({ analytics: true })
  late.reportPage.call(site, 'https://bakery.example/bread')
  vi.advanceTimersByTime(200)
  expect(tell({ analytics: true })).toEqual([['ga', 'send', 'pageview', { page: '/bread' }]])
  const all = { analytics: true, advertising: true }
  // Only the newly allowed service hears of the page; `ga` already has.
  expect(tell(all)).toEqual([['dataLayer', { event: 'Pageview', url: '/bread' }]])
  // Withdrawing the consent and giving it again must not count the same page twice.
  expect([...tell({}), ...tell(all)]).toEqual([])
})
