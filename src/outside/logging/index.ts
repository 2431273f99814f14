// The functions with which external packages report and measure, under the names that they use.
import { performanceMetrics, reportBeatEvent } from './beats'
import { imagesBi } from './images'
import { errors, logger } from './logger'
import { newrelic, performanceUtility } from './performance'
import { suvaroLogger } from './suvaroLogger'

export const loggingUtils = {
  bi: { errors },
  logger: { ...logger, reportBeatEvent },
  performance: performanceUtility,
  newrelic,
  imagesBi,
  performanceMetrics,
  suvaroLogger,
}

/** Reports durations. It does nothing until a package registers its own functions. */
export const trackingReporter = {
  register: (functions: object): void => void Object.assign(trackingReporter, functions),
  reportDuration: (..._: unknown[]): void => {},
}
export { maxScrollHandler } from './scroll'
