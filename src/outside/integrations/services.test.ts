// Checks how external components report to analytics services, and how they start recordings and stores.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { reportingWindow } from '../../../tests/senders/window'
import type { SiteData } from '../siteData'
import { fullStory, lumbraAnalytics, quvappsClassicsLogger, storageBridgeWrapper, thirdPartyAnalytics } from '.'

let page: Record<string, any>
const sent: string[] = []
beforeEach(() => {
  // Empties the same array instead of making a new one, because the window of each test writes
  // into it.
  sent.length = 0
  page = Object.assign(reportingWindow('https://bakery.example/', sent), { dispatchEvent() {} })
  vi.stubGlobal('window', page)
  vi.stubGlobal('document', page['document'])
})
afterEach(() => vi.unstubAllGlobals())

test('an event reaches the services of the site, and those that the page adds later', () => {
  const told: unknown[] = []
  const hear =
    (name: string) =>
    (...call: unknown[]) =>
      void told.push([name, ...call])
  // `isViewerMode` is a plain value here and a function in the next test, as `decorated` accepts
  // both. There is no `googleTagManager` account, so that reporter must stay silent although it is
  // passed.
  const site = { isViewerMode: true, googleAnalytics: 'UA-1', getUserId: () => 'owner', getMetaSiteId: () => 'site' }
  const reporters = {
    reportGoogleAnalytics: hear('ga'),
    reportGoogleTagManager: hear('gtm'),
    reportBiAnalytics: hear('bi'),
  }
  const api = { getSiteData: () => site, ...reporters }
  lumbraAnalytics.trackEvent(api, 'Lead')
  // The channels of the page are read again on each event, so this one hears the page view but not
  // the earlier lead. Its name is not one of ours, so its report gets no visitor details.
  page['lumbraAnalyticsChannels'] = [{ name: 'mine', events: { PageView: () => [['seen']] }, report: hear('mine') }]
  lumbraAnalytics.reportPageView(api, { pageId: 'home' })
  // The user and site ids come from `decorated`, not from the caller. The page view brings no call
  // to "ga", although the account exists.
  expect(told).toEqual([
    ['bi', expect.objectContaining({ evid: 1108, uuid: 'owner', msid: 'site' })],
    ['ga', 'send', 'event', 'Leads', 'Submitted', 'New Lead'],
    ['bi', expect.objectContaining({ evid: 1109, pid: 'home' })],
    ['mine', 'seen'],
  ])
})

test('a blog component reports its start and its end only once', () => {
  const session = {
    viewerSessionId: 'a-1',
    initialTimestamp: 0,
    sendBeacon: (address: string) => void sent.push(address),
  }
  const site = {
    siteId: 's',
    quvBiSession: session,
    rendererModel: page['rendererModel'],
    serviceTopology: page['serviceTopology'],
    dorvoBase: '',
    currentUrl: { query: { sampleratio: 'none' } },
    isMobileView: () => false,
    isDebugMode: () => false,
    isViewerMode: () => true,
  } as unknown as SiteData
  const { reportFirstTimeRenderStart: start, reportFirstTimeRenderFinish: finish, reportError } = quvappsClassicsLogger
  // An end without a start must not be reported. Otherwise the list below would not begin with the
  // start, "516".
  finish(site, 'feed', 'FEED', 'content', 5, 3)
  for (const _ of [1, 2]) start(site, 'feed', 'FEED')
  for (const _ of [1, 2]) finish(site, 'feed', 'FEED', 'content', 5, 3)
  reportError(site, { code: 0, description: 'broken' })
  // Takes the event number from each address, or the error code where the address also has one,
  // since the last match wins.
  expect(
    sent.map(address => /(?:evid|errc)=(-?\d+)(?:.*errc=(-?\d+))?/.exec(address)!.slice(1).filter(Boolean).at(-1)),
  ).toEqual(['516', '517', '-20000'])
})

test('an iframe can only read the store of its own app', () => {
  const start = vi.fn()
  // Calls back at once, so the listener has started by the time `init` returns.
  page['requirejs'] = (_: string[], use: (module: object) => void) =>
    use({
      FrameStorageListener: class {
        start = start
      },
    })
  const frames = ['a', 'b'].map(name => ({ contentWindow: { name }, src: `https://${name}.example/` }))
  const component = (index: number, appDefinitionId?: string) => ({
    getIframe: () => frames[index],
    getAppData: () => (appDefinitionId ? { appDefinitionId } : undefined),
  })
  // "other" has an app but sits in the second frame. "plain" sits in the right frame but has no
  // app. Each fails one of the two conditions in `accepts`.
  const all: Record<string, any> = { own: component(0, 'app'), other: component(1, 'else'), plain: component(0) }
  storageBridgeWrapper.init({ getComponentById: id => all[id], getSiteData: () => ({ getMetaSiteId: () => 'site' }) })
  const [accepts, placed] = start.mock.calls[0]!
  const message = { source: frames[0]!.contentWindow, origin: 'https://a.example' }
  // The component id is the third argument, where `accepts` looks for it. "nobody" has no
  // component, so no app is found.
  expect(['own', 'other', 'plain', 'nobody'].map(id => accepts(message, {}, id))).toEqual([true, false, false, false])
  // The request asked for the scope "another", but the site id replaces it, so an iframe cannot
  // choose the store of another site. Its own `key` stays.
  expect(placed({ key: 'x', scope: 'another' }, message, {}, 'own')).toEqual({
    key: 'x',
    namespace: 'app',
    scope: 'site',
  })
})

test('visitors who have refused it are not recorded', () => {
  const record = vi.fn()
  // The module itself is the function that starts the recording, so the mock takes its place.
  page['requirejs'] = (_: string[], use: (module: unknown) => void) => use(record)
  page['consentPolicyManager'] = { getCurrentConsentPolicy: () => ({ policy: { analytics: false } }) }
  fullStory.start()
  expect(record).not.toHaveBeenCalled()
  // The policy is read on each start. Without a policy manager, the recording may run.
  delete page['consentPolicyManager']
  fullStory.start()
  expect(record).toHaveBeenCalledExactlyOnceWith({ label: 'dorvo-viewer', iframe: true, spec: 'sv_fullstory' })
})

test('reports for the services of the owner go through the viewer, without the site that packages name', () => {
  const $call = vi.fn()
  page['feskInstance'] = { $call }
  const site = { googleAnalytics: 'UA-1' }
  // The leading site is dropped before the call is passed on. `reportYandexPageHit` takes no site,
  // so its address is kept.
  thirdPartyAnalytics.fireFacebookRemarketingPixel(site, 'Lead', { value: 5 })
  thirdPartyAnalytics.reportYandexPageHit('/shop')
  expect($call.mock.calls).toEqual([
    ['fireFacebookRemarketingPixel', 'Lead', { value: 5 }],
    ['reportYandexPageHit', '/shop'],
  ])
  // This looks at the site that the caller passes and does not ask the viewer.
  expect([thirdPartyAnalytics.hasAccount(site, 'googleAnalytics'), thirdPartyAnalytics.hasAccount(site, 'x')]).toEqual([
    true,
    false,
  ])
})
