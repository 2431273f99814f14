// Lets external packages measure their own speed in the browser's timeline. Measurements with a category are only made
// if the page's address asks for that category.
import { queryOf } from '../../helpers/addresses/address'

interface Options {
  category?: string
  additionalData?: Record<string, unknown>
  /** Whether the measurement is also sent to an outside monitoring service. */
  report?: boolean
  retainMarks?: boolean
}
type Agent = Record<'setCustomAttribute' | 'addPageAction' | 'finished', (...given: unknown[]) => void>

const query = (): Record<string, string> => queryOf(location.search)
const now = (): number => performance.now()

/** The monitoring service of this page, or of the page that contains it in an iframe. */
function agent(): Agent | undefined {
  if (query()['suppressbi'] === 'true') return undefined
  try {
    return (window.parent as { newrelic?: Agent }).newrelic
  } catch {
    return (window as { newrelic?: Agent }).newrelic
  }
}
export const newrelic = {
  setCustomAttribute: (...given: unknown[]): void => agent()?.setCustomAttribute(...given),
  addPageAction: (name: string, attributes: object = {}): void =>
    agent()?.addPageAction(name, { ...attributes, timeSinceNavigate: Math.round(now()) }),
  finished(...given: unknown[]): void {
    newrelic.setCustomAttribute('timeSinceNavigate', Math.round(now()))
    agent()?.finished(...given)
  },
}

function isKept({ category }: Options): boolean {
  const { performance: chosen = '', suppressperformance } = query()
  const categories = chosen.toLowerCase().split(',')
  return (
    suppressperformance !== 'true' &&
    (!category || categories.includes('all') || categories.includes(category.toLowerCase()))
  )
}

const entryOf = (name: string, type: string): PerformanceEntry | undefined =>
  performance.getEntriesByName(name, type)[0]
const [starts, ends] = [' start', ' finish']

export const performanceUtility = {
  VERBOSE: 'verbose',
  now,
  timeOrigin: performance.timeOrigin,
  getMark: (name: string) => entryOf(name, 'mark'),
  getMeasure: (name: string) => entryOf(name, 'measure'),
  clearMarks: (name?: string): void => performance.clearMarks(name),
  clearMeasures: (name?: string): void => performance.clearMeasures(name),
  mark: (name: string, options: Options = {}): void => void (isKept(options) && performance.mark(name)),
  /** Measures the time between two marks. Does nothing if one of them is missing. */
  measure(name: string, start?: string, end?: string, options: Options = {}): void {
    if (!isKept(options)) return
    try {
      const { startTime, duration } = performance.measure(name, start, end)
      const isTold = options.report && (!query()['debug'] || query()['sampleratio'] === 'force')
      const times = { measureName: name, startTime: Math.round(startTime), duration: Math.round(duration) }
      if (isTold) newrelic.addPageAction('measure', { ...options.additionalData, ...times })
    } catch {
      // One of the marks was removed or never set.
    }
  },
  start(name: string, options?: Options): void {
    performance.clearMeasures(name)
    performanceUtility.mark(name + starts, options)
  },
  startOnce(name: string, options?: Options): void {
    if (!entryOf(name + starts, 'mark')) performanceUtility.start(name, options)
  },
  finish(name: string, options: Options = {}): PerformanceEntry | undefined {
    if (!entryOf(name + starts, 'mark')) return undefined
    performanceUtility.mark(name + ends, options)
    performanceUtility.measure(name, name + starts, name + ends, options)
    if (!options.retainMarks) for (const end of [starts, ends]) performance.clearMarks(name + end)
    return entryOf(name, 'measure')
  },
  time<T>(name: string, act: (...given: unknown[]) => T, options?: Options, ...given: unknown[]): T {
    performanceUtility.start(name, options)
    try {
      return act(...given)
    } finally {
      performanceUtility.finish(name, options)
    }
  },
  /** The size of a loaded file in bytes, or -1 if the browser doesn't know it. */
  getResourceSize(address: string): number {
    const { transferSize, encodedBodySize } = (entryOf(address, 'resource') ?? {}) as Partial<PerformanceResourceTiming>
    return transferSize || encodedBodySize || -1
  },
}
