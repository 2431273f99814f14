// The settings of the measurement. A page sets them in data attributes of an element with the id "quv-perf-measure".

const defaults = {
  /** Milliseconds without a further file that end a summary of files, and the wait for the largest paint. */
  resourceDebounce: 3000,
  /** Milliseconds without a long task after which the page answers. */
  taskDelta: 300,
  /** The largest paint counts until the page answers, or this long after the first one. */
  lcpMin: 500,
  /** A picture that is painted later than this after its arrival waited for something else. */
  downloadToRenderDelta: 1000,
  /** Where browsers don't tell of long tasks: a pause between frames that counts as one. */
  longTask: 60,
  /** Where browsers don't tell of the first input: one gesture sends several events. */
  eventDelta: 250,
  /** Files whose addresses hold one of these are none of the page's. */
  ignoreResources: 'cdn_detect,-analytics,perf-measure',
  label: 'quvPerformanceMeasurements',
  fcpPolyfill: 'quvFirstPaint',
  fcpPolyfillId: 'quv-first-paint',
  noMeasure: false,
  log: false,
}
export type PerfMeasureSettings = typeof defaults

export function readSettings(element: Pick<HTMLElement, 'dataset'> | null): PerfMeasureSettings {
  const pairs = Object.entries(defaults).map(([name, standard]) => {
    const given = element?.dataset[name]
    if (given === undefined) return [name, standard]
    // For yes-or-no settings, the attribute's presence means yes, whatever its value.
    if (typeof standard === 'boolean') return [name, true]
    if (typeof standard === 'string') return [name, given]
    return [name, given.trim() === '' || Number.isNaN(Number(given)) ? standard : Number(given)]
  })
  return Object.fromEntries(pairs)
}
