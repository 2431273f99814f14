// A fake window with what reports need.
import { vi } from 'vitest'

/** Reports leave as beacons, or as the addresses of pictures. */
export function reportingWindow(address: string, sent: { push(report: string): number }): Window {
  const sendBeacon = (report: string) => sent.push(report) > 0
  const location = new URL(address)
  const createElement = () => Object.defineProperty({}, 'src', { set: (source: string) => void sent.push(source) })
  return {
    location,
    performance,
    addEventListener() {},
    screen: {},
    document: { cookie: '', referrer: location.href, addEventListener() {}, createElement, querySelector: () => null },
    navigator: { sendBeacon },
    serviceTopology: { biServerUrl: 'https://bi.example/' },
    rendererModel: { metaSiteId: 'site', premiumFeatures: [], siteInfo: { siteId: 'site', documentType: 'UGC' } },
    quvBiSession: { viewerSessionId: 'a-1', initialTimestamp: 0, sendBeacon },
  } as unknown as Window
}

/** A report with every kind of value. */
export const reportWith = (text: string, sent: string[]) => ({
  source: { window: reportingWindow('https://www.bakery.example/', sent), query: {}, isMobileView: false },
  values: { text, list: [text], record: { text }, description: { text }, dsOrigin: text, esi: text },
})

/** What was sent by `fetch`. The error service's client looks that function up only once, so all senders share this. */
export const fetched: string[] = []
vi.stubGlobal('fetch', async (_: string, { body }: { body: string }) => {
  fetched.push(body)
  return new Response('{}')
})
