// Beats: numbered steps of a page's loading, each reported when it is reached.
import { cookie } from './attempt'
import type { QuvBiSession } from './globals'
import type { ConsentCategory } from './records'

type Pairs = Record<string, string | number | boolean | undefined | null>

export function sendBeat(window: Window, beat: number, eventName?: string, extra = '', pageNumber = 1): void {
  const { screen, rendererModel } = window
  const session = window.quvBiSession as QuvBiSession
  if (!allows(window, 'essential')) return
  const mayAnalyse = allows(window, 'analytics', 'functional')
  const address = reportable(window.location.href)
  const { siteRevision, siteCacheRevision } = session
  const given = mayAnalyse ? extra : ''

  session.sendBeacon(
    `${window.serviceTopology.biServerUrl}bt?src=29${toQuery({
      evid: 3,
      v: window.feskVersion,
      msid: rendererModel.metaSiteId,
      isp: rendererModel.premiumFeatures.includes('HasDomain'),
      st: ['No Site Type', 'VidEziz', 'UGC', 'Template'].indexOf(rendererModel.siteInfo.documentType),
      dc: session.dc,
      iss: Boolean(window.isStreaming),
      et: beat,
      event_name: eventName,
      ts: beat === 1 ? 0 : Date.now() - session.initialTimestamp,
      tts: window.performance.now() | 0,
      _brandId: window.commonConfig?.brand,
      vsi: session.viewerSessionId,
      rid: session.requestId,
      viewer_name: session.renderType,
      is_rollout: session.is_rollout,
      is_platform_loaded: session.is_platform_loaded,
      sessionId: session.sessionId,
      url: (mayAnalyse ? address : address.split('?')[0]!).replace(/^https?:\/\/(www\.)?/, ''),
    })}${given}${toQuery(
      {
        pn: pageNumber,
        // These values identify the visitor, so they need his consent.
        ...(mayAnalyse && {
          ref: reportable(window.document.referrer),
          client_id: cookie(window, '_quvCIDX'),
          vid: session.visitorId,
          mid: session.siteMemberId,
          sr: size(screen.width, screen.height),
          sar: size(screen.availWidth, screen.availHeight),
          wr: session.wr,
          wor: size(window.outerWidth, window.outerHeight),
          ita: session.checkVisibility(),
        }),
        siterev: (siteRevision || siteCacheRevision) && `${siteRevision}-${siteCacheRevision}`,
        ism: session.isUsingMesh,
        caching: session.caching,
        is_cached: session.isCached,
      },
      given,
    )}`,
  )
}

/** Whether the visitor allows all of these categories. Without a consent manager, everything is allowed. */
export function allows({ consentPolicyManager }: Window, ...categories: ConsentCategory[]): boolean {
  const policy = consentPolicyManager?.getCurrentConsentPolicy().policy
  return !policy || categories.every(category => policy[category])
}

/**
 * The address up to the first secret in it, and without the place on the page. The viewer's own function, which keeps
 * what comes after a secret, is too large for the page's head.
 */
const reportable = (address: string): string =>
  address.split(/#(?!!)|[^/?&=]+(@|%40)|(token|password|instance)[^/?&=]*(=|%3D)|phone[^&=]*=([^&\d]*\d){6}/i)[0]!

export const size = (width: number, height: number) => (width ? `${width}x${height}` : '')

/**
 * Writes pairs as query text, each with "&" in front. Empty ones are left out, and those that `known` already contains.
 */
export const toQuery = (pairs: Pairs, known = ''): string =>
  Object.entries(pairs)
    .filter(([key, value]) => (value ?? '') !== '' && !known.includes(`&${key}=`))
    .map(([key, value]) => `&${key}=${encodeURIComponent(value === true ? 1 : value || 0)}`)
    .join('')
