// Events and page views for the owner's services and for listeners on the page.
import { vi } from 'vitest'
import { askForPixels } from '../../src/features/analytics/applicationPixels'
import { reportGoogleAnalytics, reportPage, track } from '../../src/features/analytics/late'
import { parseUrl } from '../../src/helpers/addresses/address'
import type { ApplicationEntry } from '../../src/page/records'
import { testSite } from '../../src/view-model/testSite'
import { reportingWindow } from './window'

export const isCounted = true

const sent: string[] = []
const hear = (...call: unknown[]): void => void sent.push(JSON.stringify(call))
const address = 'https://www.bakery.example/'
const window = Object.assign(reportingWindow(address, sent), {
  dispatchEvent() {},
  addEventListener() {},
  removeEventListener() {},
  ga: hear,
  fbq: hear,
  dataLayer: { push: hear },
  googleAnalytics: 'UA-1',
  googleTagManager: 'GTM-1',
  facebookRemarketing: '1',
  lumbraAnalyticsChannels: [{ name: 'mine', report: hear, events: { CustomEvent: (fields: object) => [[fields]] } }],
})
const site = testSite({
  getWindowObject: () => window,
  currentUrl: parseUrl(address),
  viewerModel: { externalBaseUrl: address },
  rendererModel: { siteInfo: {}, urlFormatModel: { format: 'slash' } },
  parts: { SeoAspect: null },
  library: { reportBI() {} },
})

export default (text: string): string[] => {
  sent.length = 0
  track(site, 'CustomEvent', { event: 'Rain', text, list: [text], record: { text } })
  track(site, 'Lead', { label: text })
  reportGoogleAnalytics(site, 'send', 'event', text, { eventLabel: text })
  if (URL.canParse(text)) visit(text)
  return [...sent]
}

function visit(address: string): void {
  vi.useFakeTimers()
  reportPage.call(site, address)
  askForPixels.call(site, address, [{ pixelUrl: 'https://counter.example/p' } as ApplicationEntry])
  vi.advanceTimersByTime(200)
  vi.useRealTimers()
}
