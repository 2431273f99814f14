// Prints how the page loaded, in five tables, for `quvBiSession.info()` in the console.
import { orderBy, sum } from 'es-toolkit'
import type { Fields } from './records'

/**
 * Reads what the browser and the page's own globals hold at the moment of the call, and prints it
 * as titled tables. Each section is built by a function that takes the window and returns plain
 * rows. The timing section goes furthest: it joins paints, marks and the page's response times,
 * then looks for the last picture in view that was requested before the page became interactive.
 * Nothing is kept between calls.
 */
type File = PerformanceResourceTiming

const isScript = ({ initiatorType, name }: File): boolean => initiatorType === 'script' || name.endsWith('.js')
const isFont = ({ initiatorType, name }: File): boolean => initiatorType === 'css' && /font/i.test(name)
const isImage = ({ initiatorType, name }: File): boolean =>
  initiatorType === 'img' || (initiatorType === 'css' && /\.(?:jpg|jpeg|png|webp|gif)/i.test(name))

/**
 * Shifting by 10 bits divides by 1024 and drops the remainder, so 2047 bytes give 1. The shift
 * works on 32-bit integers, which limits it to sizes below 2 GB.
 */
const inKB = (bytes: number): number => bytes >> 10
/**
 * A file from the cache has a transferSize of 0, so its encoded size is used instead.
 */
const sizeOf = (files: readonly File[]): string =>
  `${files.length} (${inKB(sum(files.map(({ transferSize, encodedBodySize }) => transferSize || encodedBodySize)))} KB)`

const filesOf = ({ performance }: Window): File[] => performance.getEntriesByType('resource') as File[]
/**
 * The list may be empty, so callers have to check for undefined.
 */
const pageOf = ({ performance }: Window) =>
  performance.getEntriesByType('navigation')[0] as PerformanceNavigationTiming | undefined

/**
 * Not all browsers have these fields, so their rows appear only where there is a value.
 */
type Device = Navigator & { connection?: { effectiveType?: string }; deviceMemory?: number }

function system({ navigator }: Window): Fields {
  const { userAgent, connection, deviceMemory } = navigator as Device
  return {
    'User agent': userAgent,
    ...(connection?.effectiveType && { Network: connection.effectiveType }),
    ...(deviceMemory && { 'Memory (MB)': deviceMemory }),
  }
}

function resources(window: Window): Fields {
  const { document } = window
  const files = filesOf(window)
  // The protocol shown is that of the first script alone. With no scripts it is undefined.
  const scripts = files.filter(isScript)
  return {
    'Script protocol': scripts[0]?.nextHopProtocol,
    'Script files': sizeOf(scripts),
    'Fonts files': sizeOf(files.filter(isFont)),
    'Image files': sizeOf(files.filter(isImage)),
    'iframe count': document.querySelectorAll('iframe').length,
    'Comps count': document.querySelectorAll('#SITE_ROOT [id^="comp-"]').length,
    'Page length (screens)': Math.round(document.body.scrollHeight / document.body.offsetHeight),
  }
}

function response(window: Window): Fields | undefined {
  const page = pageOf(window)
  // `showSummary` leaves out a section that is undefined.
  if (!page) return undefined
  const { dc, microPop } = window.quvBiSession!
  // secureConnectionStart is 0 without TLS. With a connection from 10 to 90 that turns secure at
  // 40, the TCP handshake takes 30 and the SSL handshake 50. Without TLS, the TCP handshake takes
  // all 80 and the other row is missing.
  const { connectStart, connectEnd, secureConnectionStart: secureStart } = page
  return {
    'Load type': page.type,
    'Using DC': dc,
    ...(microPop && { 'Using micro-POP': microPop }),
    'Over the wire (KB)': inKB(page.transferSize),
    'On client (KB)': inKB(page.decodedBodySize),
    'DNS time': Math.round(page.domainLookupEnd - page.domainLookupStart),
    'TCP handshake': Math.round((secureStart || connectEnd) - connectStart),
    ...(secureStart && { 'SSL handshake': Math.round(connectEnd - secureStart) }),
    'Request / response': Math.round(page.responseStart - page.requestStart),
  }
}

/**
 * The keys are the beat numbers that `labelOf` finds in the names of marks.
 */
const labels: Record<string, string> = {
  2: 'First reLayout',
  3: 'Viewer Interactive',
  33: 'Page Interactive*',
  101: 'Page Navigation Start',
  103: 'Page Navigation Complete',
}
const ofTools = ['suvaro', 'data-fixer-server', 'drapel', 'hydrate']

interface Row {
  name: string
  startTime: number
}

function timing(window: Window, showsAll: boolean): object[] {
  const { performance } = window
  // Marks whose names contain one of the tools' names are hidden unless `showsAll` is set. Paints
  // are added afterwards and aren't filtered.
  const marks = performance
    .getEntriesByType('mark')
    .filter(({ name }) => showsAll || !ofTools.some(tool => name.includes(tool)))
  const entries = [...performance.getEntriesByType('paint'), ...marks]
  const rows: Row[] = entries.map(({ name, startTime }) => ({ name: labelOf(name), startTime }))
  const page = pageOf(window)
  if (page)
    rows.push({ name: 'TTFB', startTime: page.responseStart }, { name: 'HTML Loaded', startTime: page.responseEnd })
  // Beat 33 is preferred, and beat 3 is used when it is missing. The closing bracket keeps '(beat
  // 3)' from matching '(beat 33)'. The search works on the new names because `labelOf` leaves the
  // beat in them.
  const interactive = ['(beat 33)', '(beat 3)'].map(beat => rows.find(({ name }) => name.includes(beat))).find(Boolean)
  // Without either beat there is no moment to compare with, so the row for pictures is left out.
  const picture = interactive && lastVisiblePicture(window, interactive.startTime)
  if (picture) rows.push({ name: 'Visible Images Received*', startTime: endOf(picture) })
  // Sorts by the exact times and rounds afterwards, so rows that show the same number are still in
  // their true order.
  return orderBy(rows, ['startTime'], ['asc']).map(({ name, startTime }) => ({
    name,
    'start time': Math.round(startTime),
  }))
}

function labelOf(name: string): string {
  // 'x (beat 33)' becomes 'Page Interactive* (beat 33)'. A name without a beat, or with a number
  // that has no label, stays as it is.
  const [beat, number = ''] = /\(beat (\d+)\)/.exec(name) ?? []
  return labels[number] ? `${labels[number]} ${beat}` : name
}

/**
 * A file with a duration of 0 is treated as ending a million milliseconds after its start, which
 * puts it ahead of ordinary files in the descending order below.
 */
const endOf = ({ startTime, duration }: File): number => startTime + (duration || 1_000_000)

function lastVisiblePicture(window: Window, before: number): File | undefined {
  const pictures = filesOf(window).filter(file => isImage(file) && file.startTime < before)
  // Starts with the picture that ended last, so the search can stop at the first one in view and
  // needn't measure the others.
  return orderBy(pictures, [endOf], ['desc']).find(file => isVisible(elementOf(window, file), window))
}

function elementOf({ document, getComputedStyle }: Window, { initiatorType, name }: File): Element | undefined {
  // With several sources for one image, the browser may load another address than `src`, so both
  // are compared.
  if (initiatorType === 'img')
    return [...document.images].find(({ src, currentSrc }) => [src, currentSrc].includes(name))
  const drawn = document.querySelectorAll('.flow-gallery canvas.gallery-item-visible')
  // Computed styles give the address in this form, with double quotes, so the comparison has to
  // match it exactly. Pictures that style sheets draw elsewhere find no element and are passed
  // over.
  return [...drawn].find(element => getComputedStyle(element).backgroundImage === `url("${name}")`)
}

/** Whether the element is visible without scrolling. */
function isVisible(element: Element | undefined, { getComputedStyle, innerHeight, document }: Window): boolean {
  if (!element) return false
  // `top` is measured from the upper edge of the window, so the answer depends on how far the page
  // is scrolled at the time of the call. An element that starts just above the lower edge counts,
  // even if most of it lies below.
  const { width, height, top } = element.getBoundingClientRect()
  const { visibility, opacity } = getComputedStyle(element)
  const screen = innerHeight || document.documentElement.clientHeight
  return visibility !== 'hidden' && opacity !== '0' && width > 0 && height > 0 && top < screen
}

function session(window: Window): Fields {
  const { rendererModel, feskBase, dorvoBase, clientSideRender, dorvoRenderingError, ssrInfo, timeSpentInSSR } = window
  const { renderType, caching, isUsingMesh, quvFeskExclusionReason } = window.quvBiSession!
  // A session without a renderType counts as 'fesk', and the version row prints it that way too.
  const isFesk = renderType === undefined || renderType === 'fesk'
  // Takes the last part of the address that isn't empty, so 'a/1.2.3/' gives '1.2.3' despite the
  // slash at its end.
  const version = (isFesk ? feskBase : dorvoBase)?.split('/').findLast(Boolean)
  const applications = applicationsOf(window)
  // The table holds either the reason for rendering in the browser or the row on caching, not
  // both. The time spent is taken from ssrInfo first, then from the window.
  return {
    'Metasite ID': `${rendererModel.metaSiteId} (${rendererModel.landingPageId})`,
    Version: `${renderType ?? 'fesk'} (${version})`,
    ...(!isFesk && quvFeskExclusionReason && { 'Fesk exclusion reason': quvFeskExclusionReason }),
    ...(clientSideRender
      ? { 'No SSR reason': dorvoRenderingError?.errorInfo ?? 'Unknown' }
      : {
          'SSR caching': `${caching} (${ssrInfo?.timeSpentInSSR ?? timeSpentInSSR ?? 'unknown'})`,
          ...(caching === 'none' &&
            ssrInfo?.cacheExclusionReason && { 'SSR no cache reason': ssrInfo.cacheExclusionReason }),
        }),
    'Using Mesh': Boolean(isUsingMesh),
    ...(applications.length > 0 && { 'Platform apps': applications.join(',') }),
  }
}

function applicationsOf({ rendererModel }: Window): string[] {
  const { landingPageId, pagesPlatformApplications, platformControllersOnPage, clientSpecMap } = rendererModel
  // The record may have no entry for 'quvCode'. The empty object keeps the `in` check below from
  // throwing.
  const codePages = (pagesPlatformApplications as Record<string, Record<string, true>>)['quvCode'] ?? {}
  const entries = Object.values(clientSpecMap) as { appDefinitionId?: string; appDefinitionName?: string }[]
  // The controllers are listed by application id. An id without a known name is shown itself.
  const names = Object.keys(platformControllersOnPage?.[landingPageId] ?? {}).map(
    id => entries.find(({ appDefinitionId }) => appDefinitionId === id)?.appDefinitionName ?? id,
  )
  return [...(landingPageId in codePages ? ['Lantry'] : []), ...names]
}

export function showSummary(window: Window, showsAll = false): void {
  if (!console.table) return console.log('Old browser')
  // All sections are computed before the first is printed, so an error in one of them leaves the
  // console without any table.
  const sections = {
    'System info': system(window),
    'Resources info': resources(window),
    'Response info': response(window),
    'Timing info': timing(window, showsAll),
    'Session info': session(window),
  }
  for (const [title, rows] of Object.entries(sections)) {
    if (!rows) continue
    console.log(`%c${title}`, 'color:blue; font-weight:bold')
    console.table(rows)
  }
}
