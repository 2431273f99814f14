// A fake window with what reports need.
import type { PageWindow } from '../../src/page/globals'

export function reportingWindow(address: string, sent: string[]): PageWindow {
  const sendBeacon = (report: string) => sent.push(report) > 0
  const location = new URL(address)
  return {
    location, performance, document: { cookie: '', referrer: location.href, addEventListener() {} }, screen: {},
    navigator: { sendBeacon },
    serviceTopology: { biServerUrl: 'https://bi.example/' },
    rendererModel: { metaSiteId: 'site', premiumFeatures: [], siteInfo: { siteId: 'site', documentType: 'UGC' } },
    quvBiSession: { viewerSessionId: 'a-1', initialTimestamp: 0, sendBeacon },
  } as unknown as PageWindow
}
