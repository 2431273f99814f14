// Checks how errors and interactions of external packages reach the error service of the page.
import { type ErrorEvent, Scope } from '@sentry/browser'
import { afterEach, expect, test, vi } from 'vitest'
import type { ErrorClient } from '../../features/reports/logger/errorService'
import { suvaroLogger } from '../logging/suvaroLogger'
import { createErrorReporting, type ReportedSite, releaseOf } from './ravenUtils'

// Removes the stubs of `FS` and `window`. A recorder left behind would add "hasFullStory" to the
// fingerprints of later tests.
afterEach(() => vi.unstubAllGlobals())

/**
 * The version gives the release "1.2345.x" and the patch "67". The email address is here so that a
 * later test can check that it does not reach the client.
 */
const site = {
  baseVersion: '1.2345.67',
  siteHeader: { userId: 'owner' },
  publicModel: { externalBaseUrl: 'https://a.example', siteRevision: 3 },
  rendererModel: { pageList: { pages: [{}] }, clientSpecMap: {}, premiumFeatures: ['HasDomain'] },
  documentServicesModel: { editorSessionId: 'e', isPublished: true, userInfo: { email: 'ann@mail.example' } },
} as unknown as ReportedSite
const event = (more: object = {}) => {
  const frames = [
    { filename: 'https://a.example/quv-code/a.js', lineno: 1, colno: 2 },
    { filename: 'a/b/c', lineno: 3, colno: 4 },
  ]
  return { exception: { values: [{ value: 'broken', stacktrace: { frames } }] }, ...more } as ErrorEvent
}

/** Starts error reporting with a fake client. `sent` returns an event in the form in which the client would send it. */
async function openNew(more: object = {}) {
  // `all` stands for the scope of the whole page, and `now` for the scope that applies when an
  // error is captured.
  const all = new Scope()
  let now = all
  const captured: object[] = []
  const SentrySDK: ErrorClient = {
    configureScope: change => change(all),
    withScope(act) {
      // The clone keeps the tags of one error out of `all`, which the first test checks at its
      // end.
      now = all.clone()
      act(now)
    },
    captureException: error => void captured.push({ error, ...now.getScopeData() }),
    captureMessage: (message, level) => void captured.push({ message, level }),
    addBreadcrumb: breadcrumb => void captured.push(breadcrumb),
  }
  const reporting = createErrorReporting()
  // `more` comes last, so a test can replace a value of the site, even with undefined.
  reporting.initSentryUtils({ ...site, SentrySDK, ...more })
  const sent = async (given = event()) => {
    // The processors change the event itself, so `given` holds the result, and what they return is
    // not needed.
    for (const process of all.getScopeData().eventProcessors) await process(given, {})
    return given
  }
  return { reporting, captured, sent, all }
}

test('error reports contain the release, the site and the place in the code', async () => {
  const { reporting, captured, sent, all } = await openNew()
  expect(await sent()).toMatchObject({
    release: '1.2345.x',
    environment: 'production',
    tags: { 'quv-code-error': true },
    fingerprint: ['c', '3', '4'],
    exception: { values: [{ value: 'broken', stacktrace: { frames: [{}, { filename: 'c', abs_path: 'a/b/c' }] } }] },
  })
  expect(all.getScopeData()).toMatchObject({
    user: { id: 'owner' },
    tags: { patchVersion: '67', publicUrl: 'https://a.example', revision: 3, isFromTobril: false },
  })
  // Grouping by values makes the fingerprint "x", "y" from these tags. Grouping by "tags" would
  // take the names "a", "b" instead.
  reporting.captureError('broken', { tags: { a: 'x', b: 'y' }, extra: { widgetId: 'w' }, groupErrorsBy: 'values' })
  reporting.breadcrumb('before')
  expect(captured).toMatchObject([
    { error: 'broken', level: 'error', fingerprint: ['x', 'y'], extra: { widgetId: 'w' }, tags: { a: 'x' } },
    { message: 'before', data: {} },
  ])
  expect(all.getScopeData().tags).not.toHaveProperty('a')
})

test('error reports link to the recording of the visit', async () => {
  vi.stubGlobal('FS', { getCurrentSessionURL: () => 'https://r.example/1', getCurrentSession: () => 'one' })
  // `complete` runs before `groupByPlace`, so the mark of the recording stands before the file,
  // line and column.
  expect(await (await openNew()).sent()).toMatchObject({
    tags: { withFullStory: true },
    extra: { fullstory: { url: 'https://r.example/1', session: 'one' } },
    fingerprint: ['hasFullStory', 'c', '3', '4'],
    exception: { values: [{ value: 'broken (with fullstory)' }] },
  })
})

// Each case leaves the client without a version: the first through `isqa`, the second because a
// patch number must be above 0, the third because the default "unknown" is not a number.
test.each([
  ['that is under test', { currentUrl: { query: { isqa: 'true' } } }],
  ['without a patch number', { baseVersion: '1.2.0' }],
  ['without a version number', { baseVersion: undefined }],
])('a page %s reports as "development"', async (_, more) => {
  const { environment, release } = await (await openNew(more)).sent()
  expect([environment, release]).toEqual(['development', undefined])
})

test('the older client gets the same reports, and unreleased versions send nothing', () => {
  const calls: Record<string, unknown[]> = {}
  const Raven = new Proxy({} as never, {
    // Keeps the arguments under the name of the method. A later call of the same method replaces
    // them, so the checks see the last call.
    get: (_, name) => (name === 'Client' ? undefined : (...given: unknown[]) => void (calls[String(name)] = given)),
  })
  const reporting = createErrorReporting()
  reporting.captureError('nobody hears')
  reporting.initRavenUtils({ ...site, Raven })
  reporting.start()
  expect(calls).toMatchObject({
    setRelease: ['1.2345.x'],
    setUserContext: [{ id: 'owner' }],
    setTagsContext: [{ patchVersion: '67' }],
  })
  expect(JSON.stringify(calls)).not.toContain('ann@')
  const [process] = calls['setDataCallback'] as [(given: object) => ErrorEvent]
  // The tag `errorType` replaces the whole fingerprint. Without it, the place in the code is used.
  expect(process(event({ tags: { errorType: 'lost' } })).fingerprint).toEqual(['errorType'])
  expect(process(event()).fingerprint).toEqual(['c', '3', '4'])

  // A second init replaces both the site and the operations. "unknown" has no patch number, so
  // `start` now turns the client off.
  reporting.initRavenUtils({ ...site, Raven, baseVersion: 'unknown' })
  reporting.start()
  expect([(calls['setShouldSendCallback'] as [() => boolean])[0](), calls['uninstall']]).toEqual([false, []])
  expect(releaseOf({ baseVersion: 'unknown' })).toBeUndefined()
  // Without a client, its calls can still be chained.
  const idle = createErrorReporting().createNewInstance()
  expect(idle.config('place').install()).toBe(idle)
})

test('interactions of external packages are listed in the next error report', () => {
  suvaroLogger.interactionStarted('nobody hears')
  vi.stubGlobal('window', { serviceTopology: { biServerUrl: 'https://bi.example/' } })
  const captureBreadcrumb = vi.fn()
  suvaroLogger.init({ Raven: { captureBreadcrumb } })
  suvaroLogger.interactionEnded(suvaroLogger.INTERACTIONS.AUTOSAVE.CALC_DIFF)
  // The start is missing from the list, because it was reported before `init` set a client.
  expect(captureBreadcrumb.mock.calls).toEqual([
    [{ category: 'interaction end', message: 'interaction autosave-calc-diff ended' }],
  ])
})
