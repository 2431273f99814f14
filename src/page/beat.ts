// Beats: numbered steps on the road of a page, reported as they are reached.
import type { PageWindow, QuvBiSession } from './globals'
import { cookiesOf } from './quietly'

const siteTypes = ['No Site Type', 'VidEziz', 'UGC', 'Template']

type Pairs = Record<string, string | number | undefined | null | false>

export function createSendBeat(window: PageWindow): QuvBiSession['sendBeat'] {
  const markBeat = createMarks(window)
  return (beat, eventName = '', extra = '', pageNumber = 1) => {
    const { consentPolicyManager, serviceTopology, performance, location } = window
    const session = window.quvBiSession as QuvBiSession
    if (eventName) markBeat(`${eventName} (beat ${beat})`)

    const allowed = consentPolicyManager?.getCurrentConsentPolicy().policy
    if (allowed && !allowed.essential) return
    const mayAnalyse = !allowed || (allowed.analytics && allowed.functional)
    const address = reportable(location.href)
    const page = (mayAnalyse ? address : address.split('?')[0]!).replace(/^https?:\/\/(www\.)?/, '')

    const fixed: Pairs = {
      ...sitePairs(window, session),
      et: beat,
      event_name: eventName,
      ts: beat === 1 ? 0 : Date.now() - session.initialTimestamp,
      tts: Math.round(performance.now()),
      ...sessionPairs(window, session),
      url: page,
    }
    let more = mayAnalyse ? extra : ''
    const add = (pairs: Pairs) => (more += toQuery(pairs, more))
    add({ pn: pageNumber })
    if (mayAnalyse) add(visitorPairs(window, session))
    add(cachePairs(session))
    session.sendBeacon(`${serviceTopology.biServerUrl}bt?${toQuery(fixed).slice(1)}${more}`)
  }
}

/**
 * Tokens stand in values, in a query without names and in the fragment, and mail addresses anywhere. The viewer's own masks
 * are too large for the page's head.
 */
const reportable = (address: string): string =>
  address
    .replace(/#.*/, '')
    .replace(/[^/?&=]+/g, part => (/@|%40/.test(part) ? '***' : part))
    .replace(/[?&][^?&=]*=*(?=[?&]|$)|=[^?&]*/g, '')

/** Without the empty ones, and without those that the text has already. */
const toQuery = (pairs: Pairs, known = ''): string =>
  Object.entries(pairs)
    .filter(([key, value]) => (value || value === 0) && !known.includes(`&${key}=`))
    .map(([key, value]) => `&${key}=${encodeURIComponent(value as string)}`)
    .join('')

const sitePairs = ({ rendererModel, feskVersion, isStreaming }: PageWindow, { dc }: QuvBiSession): Pairs => ({
  src: 29,
  evid: 3,
  v: feskVersion,
  msid: rendererModel.metaSiteId,
  isp: rendererModel.premiumFeatures.includes('HasDomain') ? 1 : 0,
  st: siteTypes.indexOf(rendererModel.siteInfo.documentType),
  dc,
  iss: isStreaming ? 1 : 0,
})

const sessionPairs = ({ commonConfig }: PageWindow, session: QuvBiSession): Pairs => ({
  _brandId: commonConfig?.brand,
  vsi: session.viewerSessionId,
  rid: session.requestId,
  viewer_name: session.renderType,
  is_rollout: session.is_rollout,
  is_platform_loaded: session.is_platform_loaded,
  sessionId: session.sessionId,
})

/** What tells of the visitor: only with consent. */
const visitorPairs = (window: PageWindow, session: QuvBiSession): Pairs => {
  const { document, screen } = window
  return {
    ref: reportable(document.referrer),
    client_id: /(?:^|;\s*)_quvCIDX=([^;]*)/.exec(cookiesOf(document))?.[1],
    vid: session.visitorId,
    mid: session.siteMemberId,
    sr: size(screen.width, screen.height),
    sar: size(screen.availWidth, screen.availHeight),
    wr: size(window.innerWidth, window.innerHeight),
    wor: size(window.outerWidth, window.outerHeight),
    ita: session.checkVisibility() ? 1 : 0,
  }
}

const size = (width: number, height: number) => width && `${width}x${height}`

const cachePairs = ({ siteRevision, siteCacheRevision, isUsingMesh, caching, isCached }: QuvBiSession): Pairs => ({
  siterev: (siteRevision || siteCacheRevision) && `${siteRevision}-${siteCacheRevision}`,
  ism: isUsingMesh === undefined ? undefined : Number(isUsingMesh),
  caching,
  is_cached: caching === undefined ? undefined : Number(Boolean(isCached)),
})

/** Each beat leaves a mark in the browser's timeline, and a measure from the one before. */
function createMarks({ performance }: PageWindow): (name: string) => void {
  const [navigation] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  let previous = navigation?.fetchStart ?? 0
  return name => {
    const { startTime } = performance.mark(name)
    performance.measure(`⭐${name}`, { start: previous, end: startTime })
    previous = startTime
  }
}
