import { expect, test, vi } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { reports } from '.'

function open(experiments = {}, more = {}) {
  const sent: Record<string, string>[] = []
  const sendBeacon = (address: string) =>
    void sent.push(Object.fromEntries(new URL(address, 'https://a.example').searchParams))
  const runningExperiments = experiments
  const records = {
    rendererModel: { siteInfo: { siteId: 'site' }, runningExperiments, premiumFeatures: [], previewMode: true },
    serviceTopology: { biServerUrl: 'https://bi.example/bi/' },
    quvBiSession: { viewerSessionId: 'a-1', initialTimestamp: 0, sendBeacon },
  }
  vi.stubGlobal('navigator', { sendBeacon: (address: string) => sendBeacon(address) ?? true })
  const window = Object.assign(new EventTarget(), records, {
    document: { cookie: '' },
    location: new URL('https://a.example'),
    performance: {},
    publicModel: {},
    consentPolicyManager: undefined as object | undefined,
  })
  const site = testSite({ ...records, getWindowObject: () => window, ssrModel: {}, ...more })
  return { site, sent, window }
}
const named = (sent: object[]) => sent.flatMap(report => ('word' in report ? [report.word] : []))

test('what is reported before the page can be used is told then, with its own time', async () => {
  const { site, sent } = open()
  const definition = { evid: 1, sampleRatio: 0 }
  expect(site.$call('reportBI', definition, { word: 'early' }).reported).toBe(true)
  expect(sent).toEqual([])
  const before = Date.now()
  site.setPageInteractive(true)
  await vi.waitFor(() => expect(named(sent)).toEqual(['early']))
  expect(Number(sent[0]!['ts'])).toBeLessThanOrEqual(before)
  site.$call('reportBI', definition, { word: 'late' })
  expect(named(sent)).toEqual(['early', 'late'])
})

test("what waits leaves with a visitor who doesn't, unless he has refused since", () => {
  const { site, sent, window } = open()
  reports.init!(site, {} as never)
  const leave = (): boolean => window.dispatchEvent(new Event('pagehide'))
  site.$call('reportBI', { evid: 1, sampleRatio: 0 }, { word: 'early' })
  leave()
  leave()
  expect(sent).toEqual([{ src: '42', evid: '1', ts: expect.any(String), word: 'early', vsi: 'a-1' }])
  site.$call('reportBI', { evid: 1, sampleRatio: 0 }, { word: 'refused' })
  window.consentPolicyManager = { getCurrentConsentPolicy: () => ({ policy: { essential: true } }) }
  leave()
  expect(named(sent)).toEqual(['early'])
})

test("the service's own logger may send, with the browser session", async () => {
  const { site, sent } = open(
    { bv_biLoggerUpgrade: 'new' },
    { biAspect: { bsiManager: { getBsi: (page: number) => `ann|${page}` } } },
  )
  site.$call('reportBI', { evid: 1, sampleRatio: 0 }, { word: 'early' })
  site.setPageInteractive(true)
  await vi.waitFor(() =>
    expect(sent).toEqual([expect.objectContaining({ word: 'early', bsi: 'ann|1', _lv: '2.0.875' })]),
  )
  await site.$call('reportBI', { evid: 1, sampleRatio: 0 }, { word: '100% sure' }).promise
  expect(named(sent)).toEqual(['early', '100% sure'])
})

test('the browser session ends with the consent, before anything else is reported', async () => {
  const getBsi = vi.fn()
  const { site } = open({}, { biAspect: { bsiManager: { getBsi }, pageNumber: 1 } })
  site.setPageInteractive(true)
  await vi.waitFor(() => expect(getBsi).toHaveBeenCalledTimes(1))
  site.updateCommonConfigProperty('consentPolicy', { essential: true })
  await vi.waitFor(() => expect(getBsi.mock.calls).toEqual([[1], [1]]))
})

test('the server reports nothing', () => {
  const { site } = open({}, { ssrModel: { isInSSR: true } })
  expect(site.$call('reportBI', { evid: 1, sampleRatio: 0 })).toEqual({ reported: false })
})
