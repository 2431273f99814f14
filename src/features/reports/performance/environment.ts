// Measures the surroundings: the device, the connection, the site, and how the page was delivered.
import { withoutProtocol } from '../../../helpers/addresses/address'
import { reportableAddress } from '../../../helpers/addresses/reportable'
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import { whenDocumentReady, whenLoaded } from '../../../helpers/visitor/documentWaits'
import { filled, type Part } from './records'

/**
 * Some browsers lack these properties, so each is optional and has to be checked before use.
 */
interface Device extends Navigator {
  deviceMemory?: number
  connection?: { type?: string; effectiveType?: string; rtt?: number; downlink?: number; saveData?: boolean }
  getBattery?(): Promise<{ charging: boolean; level: number }>
}

const size = (width: number, height: number): string => `${width}x${height}`

export async function device(window: Window): Part {
  const { screen, innerWidth, innerHeight, outerWidth, outerHeight, devicePixelRatio } = window
  // The empty default lets the fields of connection be read as undefined where the browser has
  // none.
  const { connection = {}, deviceMemory, hardwareConcurrency, getBattery } = navigator as Device
  // The method was taken off navigator and throws without it as its receiver, hence call. A
  // missing method and a refusal both give undefined, so the rest of the record survives.
  const battery = await getBattery?.call(navigator).catch(() => undefined)
  const { type, effectiveType, rtt, downlink, saveData } = connection
  // The pixel ratio is told in tenths, so 1.5 becomes 15, and a memory of 0.5 becomes 0.
  // lowBattery is true at 8 % without a charger, false with one, and undefined if the battery is
  // unknown.
  return filled({
    screenRes: size(screen.width, screen.height),
    availScreenRes: size(screen.availWidth, screen.availHeight),
    windowInner: size(innerWidth, innerHeight),
    windowOuter: size(outerWidth, outerHeight),
    devicePixelRatio: Math.round(devicePixelRatio * 10),
    colorDepth: screen.colorDepth,
    orientation: screen.orientation?.type,
    cores: hardwareConcurrency,
    memory: deviceMemory && Math.floor(deviceMemory),
    networkType: type,
    effectiveType,
    rtt,
    download: downlink && Math.min(Math.round(downlink), 10_000),
    saveData,
    reducedMotion: matchMedia('(prefers-reduced-motion:reduce)').matches,
    lowBattery: battery && !battery.charging && battery.level < 0.1,
  })
}

/**
 * The list holds one entry, for the document itself, or none where the browser doesn't offer it.
 */
const pageEntry = ({ performance }: Window): PerformanceNavigationTiming | undefined =>
  performance.getEntriesByType('navigation')[0] as PerformanceNavigationTiming | undefined

const rounded = (times: Record<string, number>): Record<string, number> =>
  Object.fromEntries(Object.entries(times).map(([name, time]) => [name, Math.round(time)]))

export async function navigation(window: Window): Part {
  const page = pageEntry(window)
  // In an async function this rejects the promise of this part instead of throwing at the caller.
  if (!page) throw new Error('navigation')
  const { secureConnectionStart, connectStart, connectEnd, redirectStart, redirectEnd, responseStart } = page
  // Without this consent the query of the address and the whole referrer are kept back.
  const mayAnalyse = mayUseChannel(currentPolicy(window), 'events')
  const shown = (address: string): string => withoutProtocol(reportableAddress(address)).replace(/^www\./, '')
  // Cuts off the query: "shop/a?q=1" gives "shop/a", and an address without "?" stays whole.
  const [place] = shown(window.location.href).split('?')
  // tcp ends where encryption starts. With connectStart 100, secureConnectionStart 130 and
  // connectEnd 180, tcp is 30 and ssl 50. Unencrypted, the start is 0, so tcp is 80 and ssl is
  // missing. ttfb counts from the start of the navigation, response only from the request.
  return filled({
    navigationType: page.type,
    protocol: page.nextHopProtocol,
    ...rounded({
      dns: page.domainLookupEnd - page.domainLookupStart,
      tcp: (secureConnectionStart || connectEnd) - connectStart,
      ...(secureConnectionStart && { ssl: connectEnd - secureConnectionStart }),
      ...(redirectEnd > redirectStart && { redirect: redirectEnd - redirectStart }),
      ttfb: responseStart,
      response: responseStart - page.requestStart,
    }),
    url: mayAnalyse ? shown(window.location.href) : place,
    referrer: mayAnalyse && window.document.referrer ? shown(window.document.referrer).split('?')[0] : undefined,
  })
}

export async function viewer({ quvBiSession: session, rendererModel, commonConfig, feskVersion }: Window): Part {
  if (!session) throw new Error('quv-start')
  return filled({
    msid: rendererModel.metaSiteId,
    _brandId: commonConfig?.brand,
    viewerName: session.renderType,
    v: feskVersion,
    dc: session.dc,
  })
}

export async function delivery(window: Window): Part {
  // The entry fills up while the page loads: read too early, duration and domContentLoadedEventEnd
  // would still be 0.
  await whenLoaded()
  const page = pageEntry(window)
  if (!page) throw new Error('navigation-finish')
  const { duration, transferSize, decodedBodySize, responseEnd, domContentLoadedEventEnd } = page
  return filled({
    duration: Math.round(duration),
    transferSize,
    decodedBodySize,
    ttlb: Math.round(responseEnd),
    dcl: Math.round(domContentLoadedEventEnd),
    caching: cacheOf(page),
  })
}

/**
 * Just the fields that the guess needs, so it can be made from plain numbers too.
 */
type Delivered = Pick<
  PerformanceNavigationTiming,
  'transferSize' | 'encodedBodySize' | 'requestStart' | 'responseStart' | 'responseEnd'
>

/** Guesses from sizes and times which cache the page came from. */
export function cacheOf({
  transferSize,
  encodedBodySize,
  requestStart,
  responseStart,
  responseEnd,
}: Delivered): string | undefined {
  // The order matters: 0 is also smaller than the size of a body, so the next line would take it
  // for an eTag.
  if (transferSize === 0) return 'browser'
  // Fewer bytes than the body has mean that only headers came, as with 300 bytes for a body of
  // 40,000. An undefined size fails this comparison and goes on to the times.
  if (transferSize < encodedBodySize) return 'eTag'
  if (transferSize === undefined && responseStart - requestStart < 13) return 'browser'
  if (transferSize === undefined && responseEnd - responseStart < 13) return 'maybe eTag'
  // A body that arrives within 120 ms gives "maybe CDN"; one that takes 400 ms gives no guess.
  return responseEnd - responseStart < 333 ? 'maybe CDN' : undefined
}

/** How server and viewer made the page. */
export async function viewerFinish(window: Window & { firstPageId?: string }, interactive: Part): Part {
  // Only the end of both waits matters here. Should interactive fail, this part is still made.
  await Promise.allSettled([interactive, whenDocumentReady()])
  const { quvBiSession: session, rendererModel, clientSideRender, firstPageId, ssrInfo } = window
  if (!session) throw new Error('quv-finish')
  // Read after the waits, because some values come late: the network probe sets cdn only once it
  // has an answer.
  const { cdn, microPop, caching, is_rollout, is_platform_loaded, maybeBot } = session
  const flags = { isRollout: is_rollout, isPlatformLoaded: is_platform_loaded }
  // A flag that was never set is left out, while 0 is told as false. So is_rollout 0 gives
  // isRollout false, and undefined gives no field.
  const told = Object.entries(flags)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, Boolean(value)])
  return filled({
    isSsr: !clientSideRender,
    pageId: rendererModel.landingPageId || firstPageId,
    ssrDuration: clientSideRender ? undefined : ssrInfo?.timeSpentInSSR,
    cdn,
    microPop,
    ssrCaching: caching,
    maybeBot,
    ...Object.fromEntries(told),
  })
}
