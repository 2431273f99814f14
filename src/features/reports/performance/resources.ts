// Counts the files of the page.
import { meanBy, medianBy, sum, upperFirst } from 'es-toolkit'
import { observe } from '../pageLoad/observe'
import { quietTimer } from './quietTimer'
import type { Fields, Part } from './records'
import type { PerfMeasureSettings } from './settings'

/**
 * Sorts the page's files into kinds by who asked for them and by their addresses, and sums up
 * their sizes and times. An observer passes on batches without the ignored files, a summary
 * gathers those of its kind, and each such batch restarts a quiet timer. When the timer runs out,
 * the files still queued are added and the numbers computed.
 */
type Entry = PerformanceResourceTiming
type Test = (entry: Pick<Entry, 'initiatorType' | 'name'>) => boolean

/**
 * A link may load a script ahead of its use, so its address decides.
 */
export const isScript: Test = ({ initiatorType, name }) =>
  initiatorType === 'script' || (initiatorType === 'link' && name.endsWith('.js'))
const isImage: Test = ({ initiatorType, name }) =>
  initiatorType === 'img' || (initiatorType === 'css' && /\.(?:jpg|jpeg|png|webp|gif)/i.test(name))
const isFont: Test = ({ initiatorType, name }) =>
  (initiatorType === 'css' && name.includes('font')) || /\.(?:woff2?|ttf|eot)/i.test(name)
/**
 * The kinds may overlap: a '/fonts/a.png' asked for by a style sheet is both an image and a font.
 */
export const kinds = { scripts: isScript, images: isImage, fonts: isFont }

interface Watch {
  /** Stops, and returns the files that weren't passed on yet. */
  end(): Entry[]
}
/** Calls `hear` with the page's files, including earlier ones. */
export function watchResources({ ignoreResources }: PerfMeasureSettings, hear: (entries: Entry[]) => void): Watch {
  // An empty piece is contained in every address and would exclude all files, so it is dropped.
  const ignored = ignoreResources.split(',').filter(Boolean)
  const isOwn = ({ name }: PerformanceEntry): boolean => !ignored.some(piece => name.includes(piece))
  const observer = observe<Entry>('resource', entries => {
    const own = entries.filter(isOwn)
    if (own.length) hear(own)
  })
  return {
    end() {
      // This has to come before `disconnect`, which discards what is queued. Without an observer
      // there is nothing to return.
      const rest = (observer?.takeRecords() ?? []) as Entry[]
      observer?.disconnect()
      return rest.filter(isOwn)
    },
  }
}

/** Sums up the files of one kind once no more arrive. */
export const resourceSummary = (kind: keyof typeof kinds, settings: PerfMeasureSettings): Part =>
  new Promise(resolve => {
    const found: Entry[] = []
    const { end } = watchResources(settings, entries => {
      const own = entries.filter(kinds[kind])
      found.push(...own)
      if (own.length) timer.restart()
    })
    const timer = quietTimer(settings.resourceDebounce, () =>
      resolve(summaryOf(kind, [...found, ...end().filter(kinds[kind])])),
    )
    // Starts the wait even if no file of this kind ever comes, so that the summary can end with a
    // count of 0.
    timer.restart()
  })

export function summaryOf(kind: string, entries: readonly Entry[]): Fields {
  const named = (fields: Fields): Fields =>
    Object.fromEntries(Object.entries(fields).map(([name, value]) => [name + upperFirst(kind), value]))
  if (!entries.length) return named({ count: 0 })
  // Where a browser gives no transferSize, the sum is NaN and tbd is left out below.
  const size = sum(entries.map(({ transferSize }) => transferSize))
  // A start of 0 means that the browser withholds the time, as for files of other origins that
  // don't permit it. It would pull the start of the whole group to 0.
  const starts = entries.map(({ responseStart }) => responseStart).filter(start => start > 0)
  const end = Math.max(...entries.map(({ responseEnd }) => responseEnd))
  // With no usable start this equals `end`, and the duration becomes 0.
  const start = Math.min(...starts, end)
  const waitOf = ({ requestStart, responseStart }: Entry): number => responseStart - requestStart
  const asked = entries.filter(({ requestStart }) => typeof requestStart === 'number')
  return named({
    count: entries.length,
    startTime: Math.round(start),
    duration: Math.round(end - start),
    mttfb: Math.round(medianBy(asked, waitOf)),
    attfb: Math.round(meanBy(asked, waitOf)),
    ...(!Number.isNaN(size) && { tbd: size }),
  })
}
