// Reports beats for external packages. Beats show how far a page has loaded, and have the same numbers as the viewer's
// own.
import { pickBy } from 'es-toolkit'
import { toQueryString, withoutProtocol } from '../../helpers/addresses/address'
import { withoutSecrets } from '../../helpers/addresses/withoutSecrets'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { QuvBiSession } from '../../page/globals'
import { STYLES_PER_PAGE_VER } from '../dataAccess/constants'
import type { SiteData } from '../siteData'
import { sendOwnQuery, shouldIncludeInSampleRatio } from './logger'
import { performanceUtility } from './performance'

/** The names of the beats, by number. */
const MARK_NAMES: Record<number, string> = {
  1: 'Init',
  2: 'visible',
  3: 'interactive',
  4: 'main-r executed',
  5: 'utils loaded',
  6: 'packages loaded',
  7: 'data prepared',
  8: 'rendered',
  12: 'Partially visible',
  14: 'complete',
}
/**
 * The key is the beat that ends the measured span. Beat 3 is looked up as `finish`, and 0 stands
 * for the span before any beat. A beat without an entry is measured under its bare number.
 */
const MEASURE_NAMES = {
  0: 'network',
  4: 'main-r executed',
  5: 'warmup loaded',
  6: 'packages loaded',
  7: 'data prepared',
  8: 'render',
  14: 'progressive reveal',
  16: 'TPAs',
  finish: 'layout',
}
/** The names of what other packages measure. */
const measures = {
  RENDER_PREPARE: 'prepare',
  RE_RENDER: 'reRender',
  RE_LAYOUT: 'reLayout',
  SAVE: { DATA_FIXER: 'save-data-fixer' },
  AUTOSAVE: {
    PRESAVE_OPERATIONS: 'autosave-presave-operations',
    SEND_AJAX: 'autosave-send-ajax',
    CALC_DIFF: 'autosave-calc-diff',
    LOAD_AJAX: 'autosave-load-ajax',
    LOAD_APPLY: 'autosave-load-apply',
  },
  DS_INIT: 'documentServices initMethod',
  PAGE: { INITIALIZE: 'initializePage' },
  TPA: { INITIALIZE: 'tpa.initialize' },
  MOBILE: {
    CONVERT_PAGE: 'convertPage',
    MERGE_ALL_PAGES: 'mergeAllPages',
    CONVERSION_ON_LOAD_AUTOSAVE: 'conversionOnLoadAutosave',
  },
}
export const performanceMetrics = { MARK_NAMES, MEASURE_NAMES, ...measures }

/**
 * The position in this list is the number of the beat, so the order must not change: 'start' is 1,
 * 'visible' 2 and 'finish' 3.
 */
const names = ['No Event Type', 'start', 'visible', 'finish']
/**
 * The position is what gets reported as `st`, so new types can only be added at the end.
 */
const siteTypes = ['No Site Type', 'VidEziz', 'UGC', 'Template']
/** The beats that are reported in every visit. The others are reported in one of a hundred visits. */
const always = new Set([1, 2, 3, 4, 12, 13])

type BeatType = number | string
/**
 * Turns a name into its position, and lets numbers above 3 through: 'finish' gives 3, and both 12
 * and '12' give 12. Anything else gives -1, even the number 2, so the first three beats have to be
 * passed by name.
 */
function codeOf(type: BeatType): number {
  const position = names.indexOf(String(type))
  return position < 0 && Number(type) > 3 ? Number(type) : position
}

/**
 * The beats already handled, for each session object. The weak keys let an entry go together with
 * its session.
 */
const sent = new WeakMap<object, Set<number>>()

export function reportBeatEvent(site: SiteData | undefined, type: BeatType, pageId?: string): void {
  if (!site) return
  const code = codeOf(type)
  const session = site['quvBiSession']
  // The session gets the number of the beat even if the beat is not reported.
  session.et = code
  if (isWanted(site, code)) sendOwnQuery(site, 'bt', toQueryString(pickBy(pairsOf(site, code, pageId), isTold)))
  // Marks don't depend on reporting: in viewer mode a beat is marked even when sampling or a
  // missing session kept it from being sent.
  if (site['isViewerMode']()) markBeat(site, code)
}

/**
 * Not a pure check: it also remembers the beat. Call it once per beat, since for most numbers a
 * second call returns false.
 */
function isWanted(site: SiteData, code: number): boolean {
  const session = site['quvBiSession']
  // These refusals come before the beat is remembered, so a beat that arrives before the session
  // has its id can still be reported later.
  if (
    code < 0 ||
    !session.viewerSessionId ||
    site['isPreviewMode']() ||
    site['currentUrl'].query?.suppressbi === 'true'
  ) {
    return false
  }
  const before = sent.get(session) ?? new Set()
  sent.set(session, before)
  // Beats 1 to 3 and 16 may repeat within a session. The others count once.
  if (code > 3 && code !== 16 && before.has(code)) return false
  // Remembered before the sampling, so a beat that falls outside the sample is not tried again.
  before.add(code)
  return always.has(code) || shouldIncludeInSampleRatio(site, 100)
}

type Pair = string | number | boolean | null | undefined
/**
 * Drops just undefined and null. Values such as 0, false and an empty string are reported.
 */
const isTold = (value: Pair): boolean => value !== undefined && value !== null

const pairsOf = (site: SiteData, code: number, pageId?: string): Record<string, Pair> => ({
  et: code,
  event_name: MARK_NAMES[code],
  src: 29,
  evid: 3,
  pid: pageId,
  ...sessionPairs(site['quvBiSession'], site['ssr']),
  ...sitePairs(site),
  ...timePairs(site, code),
  sr: `${screen.width}x${screen.height}`,
  wr: `${innerWidth}x${innerHeight}`,
  // These two are the longest. They are last, so that a server that shortens the address doesn't lose the other values.
  url: withoutProtocol(withoutSecrets(location.href))
    .replace(/^www\./, '')
    .slice(0, 256),
  ref: withoutSecrets(document.referrer),
})

const flag = (value: unknown): number => Number(Boolean(value))

function sessionPairs(session: QuvBiSession, ssr?: { afterQuvCode?: boolean }): Record<string, Pair> {
  // The user id is the part after the last '|', so 'a|b|c' gives 'c'. Without the cookie this is
  // undefined, and `vuuid` is left out of the report.
  const user = parseCookieString(document.cookie)['_quvUIDX']?.split('|').at(-1)
  // `is_cached` is null while it is unknown, which omits it. Passing undefined through `flag`
  // would report 0, the same as "not cached".
  return {
    is_rollout: session.is_rollout ?? 0,
    is_platform_loaded: flag(session['usingPlatform'] ?? ssr?.afterQuvCode),
    is_cached: session.isCached === undefined ? null : flag(session.isCached),
    viewer_name: session.renderType,
    vuuid: user === 'null-user-id' || user === 'null' ? '' : user,
    vid: session.visitorId,
    mid: session.siteMemberId,
    dc: session.dc ?? '',
    vsi: session.viewerSessionId,
    rid: session.requestId,
    isjp: flag(session.maybeBot),
    ita: session.checkVisibility?.(),
  }
}

function sitePairs(site: SiteData): Record<string, Pair> {
  const { userId, metaSiteId, siteInfo } = site['rendererModel']
  // 'UGC' gives 2. A type that is not in the list gives -1, and then the type itself is reported.
  const type = siteTypes.indexOf(siteInfo.documentType)
  return {
    ispp: flag(site['getMasterPageStyleSettings']?.()?.stylesPerPage === STYLES_PER_PAGE_VER),
    uuid: userId,
    sid: site['siteId'],
    msid: metaSiteId,
    iss: site['isClientAfterSSR'](),
    pn: site['biData'].getPageNumber(),
    st: type < 0 ? siteInfo.documentType : type,
    isp: site['isPremiumDomain'](),
    v: site['baseVersion'] ?? 'unknown',
  }
}

function timePairs(site: SiteData, code: number): Record<string, Pair> {
  // Beat 1 is the zero point of the times, so `biData` is not asked.
  const { loadingTime, totalLoadingTime } =
    code === 1 ? { loadingTime: 0, totalLoadingTime: 0 } : site['biData'].getTime()
  return {
    ts: loadingTime,
    tts: totalLoadingTime,
    c: Date.now(),
    ssr_fb: code === 3 ? window.dorvoRenderingError?.reason : null,
  }
}

/**
 * Marks are found again by this exact text, so marking and measuring must both use this function.
 * Beat 8 gives 'rendered (beat 8)', and a beat without a name, such as 16, gives 'beat 16'.
 */
const markOf = (code: number): string => (MARK_NAMES[code] ? `${MARK_NAMES[code]} (beat ${code})` : `beat ${code}`)
/** The steps before the first beat. */
const earlier = [
  [0, 'fetchStart', 'domLoading'],
  [4, 'domLoading', markOf(4)],
  [5, markOf(4), markOf(5)],
] as const
/**
 * The mark of the latest beat, where the next span starts. It belongs to the module, so all sites
 * on the page share it.
 */
let previous: string | undefined

function markBeat(site: SiteData, code: number): void {
  const { mark, measure } = performanceUtility
  const view = site['getViewMode']?.()
  const measureTo = (type: number, start: string, end: string): void => {
    const name = (MEASURE_NAMES as Record<string, string>)[type === 3 ? 'finish' : type] ?? type
    // A view other than 'site' is added to the name, which keeps its measurements apart.
    measure(view && view !== 'site' ? `${name} ${view}` : String(name), start, end)
  }
  // Only the first beat finds `previous` empty, so the earlier steps are measured once.
  if (!previous) for (const [type, start, end] of earlier) measureTo(type, start, end)
  mark(markOf(code))
  // The mark has to be set before this, because the span ends at it. The first beat is measured
  // from the mark of beat 5.
  measureTo(code, previous ?? markOf(5), markOf(code))
  previous = markOf(code)
}
