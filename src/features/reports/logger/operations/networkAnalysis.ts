// Sums up the page's requests by kind, for a single event.
import { partition } from 'es-toolkit'

type Entry = PerformanceResourceTiming
type Summary = Record<string, number>

/** The endings of each kind's field names. Only files have a count of those from the cache. */
const kinds = {
  xmlhttprequest: { ending: 'Xhr', cached: undefined, secondVersion: 'h2Xhr' },
  script: { ending: 'Js', cached: 'cachedJs', secondVersion: 'h2Js' },
  link: { ending: 'Css', cached: 'cachedCss', secondVersion: 'h2Css' },
  img: { ending: 'Img', cached: 'cachedImages', secondVersion: 'h2Images' },
} as const
type Kind = keyof typeof kinds

/**
 * Browsers distinguish `fetch` from `XMLHttpRequest`: both count as one kind. `<link>` elements also load fonts and
 * prefetched pages, so style sheets are found by their names.
 */
const isOfKind =
  (kind: Kind) =>
  ({ initiatorType, name }: Entry): boolean =>
    (initiatorType === 'fetch' ? 'xmlhttprequest' : initiatorType) === kind &&
    (kind !== 'link' || /.\.(?:css$|css?.)/.test(name))

/** Other hosts may hide the sizes and times of their files. */
const isSilent =
  (host: string) =>
  ({ name, transferSize, requestStart }: Entry): boolean =>
    Boolean(host) && !name.includes(host) && transferSize === 0 && requestStart === 0

/**
 * A whole percentage: 1 of 3 is 33. An empty whole gives 0 instead of dividing by zero.
 */
const share = (part: readonly Entry[], whole: readonly Entry[]): number =>
  whole.length ? Math.round((part.length / whole.length) * 100) : 0

/**
 * Silent files count only towards the `unsprt` share and the share of HTTP/2. Counts, sizes, times
 * and the cached share come from the others, as zeros of hidden files would look like files from
 * the cache.
 */
function summaryOf(kind: Kind, entries: readonly Entry[], host: string): Summary {
  const { ending, cached, secondVersion } = kinds[kind]
  const silent = entries.filter(isSilent(host))
  const told = entries.filter(entry => !silent.includes(entry))
  const times = told.map(({ startTime, responseEnd }) => responseEnd - startTime)
  // From the first start to the last end, so overlapping requests count once: 0 to 120 and 60 to
  // 140 span 140. With no entries it is `-Infinity`, which is why the count is checked before it
  // is used.
  const span =
    Math.max(...told.map(({ responseEnd }) => responseEnd)) - Math.min(...told.map(({ startTime }) => startTime))
  // An empty kind gives a share of 0. The field is left out only if there are entries and none of
  // them has a protocol.
  const knowsVersion = !entries.length || entries.some(({ nextHopProtocol }) => nextHopProtocol !== undefined)
  return {
    [`count${ending}`]: told.length,
    [`unsprt${ending}`]: share(silent, entries),
    [`time${ending}`]: told.length ? span : 0,
    [`size${ending}`]: told.reduce((sum, { transferSize }) => sum + transferSize, 0),
    ...(cached
      ? {
          [cached]: share(
            told.filter(({ transferSize }) => transferSize === 0),
            told,
          ),
        }
      : { longXhr: Math.max(0, ...times) }),
    ...(knowsVersion && {
      [secondVersion]: share(
        entries.filter(({ nextHopProtocol }) => nextHopProtocol === 'h2'),
        entries,
      ),
    }),
  }
}

interface Page {
  /** The host of the reporting service. Requests to it don't count. */
  reportHost: string
  /**
   * Without a location the host is empty, and then no file counts as silent.
   */
  location?: Pick<Location, 'host' | 'search'> | undefined
}

/**
 * Null means that there was nothing to look at. If only requests to the reporting service were
 * given, the result has zeros instead.
 */
export function analyseNetwork(all: readonly Entry[], { reportHost, location }: Page): Summary | null {
  if (!all.length) return null
  const start = performance.now()
  // The scheme is removed first, so that addresses with and without one compare alike. The closing
  // slash keeps out longer host names that begin the same.
  const entries = all.filter(({ name }) => !name.replace(/^https?:/, '').startsWith(`//${reportHost}/`))
  // Entries with any other initiator are in none of the four groups and so in no sum.
  const byKind = (Object.keys(kinds) as Kind[]).map(kind => [kind, entries.filter(isOfKind(kind))] as const)
  const host = location?.host ?? ''
  const summaries = byKind.map(([kind, own]) => summaryOf(kind, own, host))
  const fields: Summary = Object.assign({}, ...summaries, { overhead: performance.now() - start })
  const whole = Object.entries(fields).map(([name, value]) => [name, Math.trunc(value)] as const)
  // A browser without `transferSize` makes the sums of sizes `NaN`. Such fields are dropped, the
  // others still go out.
  const result = Object.fromEntries(whole.filter(([, value]) => !Number.isNaN(value)))
  if (location?.search.includes('suvaro=dev')) show(result, Object.fromEntries(byKind), host)
  return result
}

function show(result: Summary, byKind: Record<string, Entry[]>, host: string): void {
  const shown = ({ name, responseEnd, startTime, transferSize, nextHopProtocol }: Entry) => ({
    url: name,
    downloadDuration: responseEnd - startTime,
    bytesTransferred: transferSize,
    isHTTP2: nextHopProtocol === 'h2',
  })
  const breakdown = Object.entries(byKind).map(([kind, entries]) => {
    // The same test as in `summaryOf`, so the lists in the console agree with the reported shares.
    const [unsupported, supported] = partition(entries, isSilent(host))
    return [kind, { supported: supported.map(shown), unsupported: unsupported.map(shown) }]
  })
  console.debug(`[suvaro network analysis] [bytes analysis]\n${JSON.stringify(result, null, 4)}`)
  console.debug('[suvaro network analysis] [resources breakdown]\n', Object.fromEntries(breakdown))
}
