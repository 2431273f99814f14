// Checks the functions that the host and the main entry call at the start.
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { consentHeader } from '../../helpers/visitor/consent'
import { createExperiments } from '../../helpers/visitor/experiments'
import type { ConsentPolicyManager } from '../../page/globals'
import type { PageList } from '../../page/records'
import { createAnalyticsLibrary, getPageInfo, initBeatEvents, isMaybeBot } from './host'

/**
 * The dot in 'b.ead' matters: taken as a pattern, it would also match "bread", which the last row
 * below uses to prove that names are compared literally.
 */
const pageList = {
  mainPageId: 'home',
  pages: [
    { pageId: 'home', pageUriSEO: '' },
    { pageId: 'c1', pageUriSEO: 'contact' },
    { pageId: 'p1', pageUriSEO: 'b.ead' },
  ],
} as unknown as PageList

// Each row gives a path, whether the site has its own domain, and the id of the page expected.
// Without a domain the first segment is the site, so '/user/site/contact' finds 'c1' while
// '/contact' alone falls back to the main page. In the first row the path names 'contact', but the
// fragment's 'p1' wins.
test.each([
  ['the fragment names a page by its id', '/contact#!bread/p1', true, 'p1'],
  ["a free site's page stands behind the site", '/user/site/contact', false, 'c1'],
  ['a free site itself is no page', '/contact', false, 'home'],
  ['a site with a domain has pages at its root', '/contact/more', true, 'c1'],
  ['names are taken literally', '/bread', true, 'home'],
])('%s', (_, path, hasOwnDomain, expected) => {
  const location = new URL(path, 'https://a.example') as unknown as Location
  expect(getPageInfo({ location }, pageList, hasOwnDomain)?.pageId).toBe(expected)
})

// Stack traces name Node here, which would count as a robot.
const { stackTraceLimit } = Error
// The limit belongs to the global Error, so it is changed around each test and put back
// afterwards. The old value is read while the module loads, before a hook can overwrite it.
beforeEach(() => void (Error.stackTraceLimit = 0))
afterEach(() => void (Error.stackTraceLimit = stackTraceLimit))

// The first and last rows differ only in that the list of languages is frozen. Browsers hand out a
// frozen list, so one that still takes entries counts as made up.
test.each([
  ['a browser', { webdriver: false, languages: Object.freeze(['en']) }, false],
  ['a driven browser', { webdriver: true, languages: Object.freeze(['en']) }, true],
  ['no language', { webdriver: false, languages: Object.freeze([]) }, true],
  ['a list that takes more', { webdriver: false, languages: ['en'] }, true],
])('%s is a bot: %s', (_, navigator, expected) => expect(isMaybeBot({ navigator })).toBe(expected))

/**
 * Builds a window just complete enough for `initBeatEvents`. The given records are spread last and
 * replace whole entries: a test that passes its own `quvBiSession` loses the `sendBeat` and
 * `sendBeacon` defined here.
 */
function open(records: object) {
  const sendBeat = vi.fn()
  const postMessage = vi.fn()
  const sent: string[] = []
  // A real EventTarget carries the window, so listeners added by the code under test run when
  // `leave` dispatches its event.
  const window = Object.assign(new EventTarget(), {
    navigator: { languages: Object.freeze(['en']) },
    parent: { postMessage },
    performance,
    location: new URL('https://a.example'),
    rendererModel: { premiumFeatures: [] },
    serviceTopology: { biServerUrl: 'https://bi.example/' },
    quvBiSession: { sendBeat, sendBeacon: (address: string) => sent.push(address) },
    ...records,
  }) as unknown as Window
  const report = initBeatEvents(window, { experiments: createExperiments({}), isBot: false })
  return {
    report,
    sendBeat,
    postMessage,
    session: window.quvBiSession,
    sent,
    leave: () => window.dispatchEvent(new Event('pagehide')),
  }
}

// The last argument is the page number, 2 where the details give one and 1 otherwise. 'ann|1'
// leads to fis=true and 'ann|12' to fis=false, and pid appears only in the call that names a page.
test('beats tell the browser session and the page', () => {
  const { report, sendBeat, postMessage, session } = open({ publicModel: {} })
  report(4, 'main-r executed')
  report(3, 'interactive', { pageId: 'home', pageNumber: 2, bsi: 'ann|1' })
  report(33, 'page interactive', { bsi: 'ann|12' })
  expect(sendBeat.mock.calls).toEqual([
    [4, 'main-r executed', '&isjp=0', 1],
    [3, 'interactive', '&isjp=0&fis=true&bsi=ann|1&pid=home', 2],
    [33, 'page interactive', '&isjp=0&fis=false&bsi=ann|12', 1],
  ])
  expect([session!.maybeBot, postMessage.mock.calls]).toEqual([false, []])
})

test('site code and packages find on the session which samples the visit belongs to', () => {
  // The part of the first id before the hyphen, read as hexadecimal, is 11. The part of the second
  // before the dot is 17.
  const quvBiSession = { viewerSessionId: '0000000b-1', requestId: '17.5' }
  expect(open({ quvBiSession }).session).toMatchObject({ coin: 11, coinByRequestId: 17 })
})

// The order of `sent` counts: what was said early comes first, the report of the departure last.
// In the first address 'blog' becomes the path, 2 the evid and 12 the src.
test('who leaves before the viewer has come is told of, with all that site code said', () => {
  const { session, sent, leave } = open({ publicModel: {} })
  session!.sendBI!('blog', 2, 12, { word: 'early' })
  session!.sendError!({ errorCode: 3 }, 'lost')
  leave()
  expect(sent).toEqual([
    expect.stringMatching(/\/blog\?src=12&evid=2&.*word=early/),
    expect.stringMatching(/\/trg\?src=44&.*errc=3.*p1=lost/),
    expect.stringMatching(/\/ugc-viewer\?src=42&evid=323&/),
  ])
})

test('the editor hears that its preview starts, with or without a session', () => {
  // Unlike the test of the beats, this one has neither a session nor a `publicModel`. A single
  // report must then post both messages, in this order.
  const { report, postMessage } = open({ quvBiSession: undefined })
  report(4, 'main-r executed')
  expect(postMessage.mock.calls).toEqual([
    ['dorvoStart', '*'],
    ['viewerStart', '*'],
  ])
})

test('the host follows the consent, and is ready whatever happens', () => {
  // One list takes the news and the readiness alike, so that their order can be checked.
  // `splice(0)` empties it after each part.
  const told: unknown[] = []
  const start = (manager?: Partial<ConsentPolicyManager>) => {
    const document = new EventTarget()
    const { initConsent } = createAnalyticsLibrary({ document, consentPolicyManager: manager } as unknown as Window)
    // The same function serves as both listeners, so a policy and its header land in the list one
    // after the other.
    const [onReady, tell] = [() => void told.push('ready'), (news: unknown) => void told.push(news)]
    initConsent('https://a.example', undefined, onReady, tell, tell)
    return document
  }
  const [before, after] = [
    { defaultPolicy: true, policy: {} },
    { defaultPolicy: false, policy: {} },
  ]
  const header = { 'consent-policy': 'header' }
  const manager = { init: vi.fn(), getCurrentConsentPolicy: () => before, _getConsentPolicyHeader: () => header }
  start()
  expect(told.splice(0)).toEqual(['ready'])

  // The manager goes on returning `before`, so `after` can only come from the event's detail. The
  // second round has no 'ready', as that is told once.
  const document = start(manager)
  document.dispatchEvent(new CustomEvent('consentPolicyChanged', { detail: after }))
  expect(told.splice(0)).toEqual([before, header, 'ready', after, header])

  const broken = {
    ...manager,
    // The error still reaches the caller, but 'ready' must have been told by then, and no policy
    // with it.
    init: () => {
      throw new Error('broken')
    },
  }
  expect(() => start(broken)).toThrow('broken')
  expect(told).toEqual(['ready'])
})

test('the host writes the consent header as the page does', () => {
  // Only three consents are given. The two that the policy leaves out are written as 0, and the
  // text is compared whole, so the order of its keys counts, too.
  const policy = { essential: true, analytics: true, advertising: false }
  expect(decodeURIComponent(consentHeader(policy)['consent-policy']!)).toBe(
    '{"func":0,"anl":1,"adv":0,"dt3":0,"ess":1}',
  )
})
