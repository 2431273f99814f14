// Measures how the page loaded, and publishes it record by record. It sends nothing itself.
import { delivery, device, navigation, viewer, viewerFinish } from './environment'
import { firstInput, slowestInput, visibility } from './inputs'
import { measureInteractive } from './interactive'
import { initialPaint, largestPaint, layoutShift } from './paints'
import { combined, type Measurement, measurement } from './records'
import { resourceSummary } from './resources'
import { readSettings } from './settings'
import { drawTimeline } from './timeline'

/** Writes a failure of a console command to the console. */
const orTell = (command: Promise<unknown>): void => void command.catch(() => console.info('Failed to load info'))

/**
 * Promises of the records, in this order: environment, first paint, load, first input, end of the visit, slowest input.
 */
type PerformanceMeasurements = readonly Promise<Measurement>[] & {
  /** Prints the records to the console. */
  info(): void
}

export function startMeasurements(window: Window): PerformanceMeasurements {
  const settings = readSettings(window.document.getElementById('quv-perf-measure'))
  const paint = initialPaint(settings)
  const input = firstInput(settings)
  const interactive = measureInteractive({ paint, firstInput: input, settings })
  const largest = largestPaint(paint, interactive, settings)
  const files = (['scripts', 'images', 'fonts'] as const).map(kind => resourceSummary(kind, settings))
  const results: Promise<Measurement>[] = [
    combined('environment', [device(window), navigation(window), viewer(window)]),
    paint.then(fields => measurement('initial-paint', fields)),
    combined('loaded', [
      interactive,
      largest,
      layoutShift(interactive, largest),
      ...files,
      delivery(window),
      viewerFinish(window, interactive),
    ]),
    input.then(fields => measurement('first-input', fields)),
    visibility().then(fields => measurement('visibility', fields)),
    slowestInput().then(fields => measurement('slowest-input', fields)),
  ]
  // Failures reach those who await a record. This keeps the others from being reported as unhandled.
  for (const result of results) result.catch(() => {})

  const published = Object.freeze(
    Object.defineProperty(results, 'info', {
      value: () => orTell(import('./info').then(({ showMeasurements }) => showMeasurements(results))),
    }),
  ) as PerformanceMeasurements
  if (window.quvBiSession) {
    window.quvBiSession.info = showsAll =>
      orTell(import('./summary').then(({ showSummary }) => showSummary(window, showsAll)))
  }
  const [, first, loaded] = results
  if (!settings.noMeasure)
    void Promise.allSettled([first, loaded]).then(records => drawTimeline(...records.map(valueOf)))
  if (settings.log)
    for (const result of results)
      result.then(
        record => console.log('⏱', record),
        () => {},
      )
  Object.assign(window, { [settings.label]: published })
  window.dispatchEvent(new CustomEvent(settings.label, { detail: published }))
  return published
}

const valueOf = (settled: PromiseSettledResult<Measurement | undefined>): Measurement | undefined =>
  settled.status === 'fulfilled' ? settled.value : undefined
