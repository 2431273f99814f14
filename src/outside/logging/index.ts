// Reports and measures of packages from outside, under the names that they know.
import { performanceMetrics, reportBeatEvent } from './beats'
import { imagesBi } from './images'
import { errors, logger } from './logger'
import { newrelic, performanceUtility } from './performance'
import { suvaroLogger } from './suvaroLogger'

export const loggingUtils = {
  bi: { errors },
  logger: { ...logger, reportBeatEvent },
  performance: performanceUtility,
  newrelic, imagesBi, performanceMetrics, suvaroLogger,
}

/** Whoever measures durations puts his own function here. */
export const trackingReporter = {
  register: (functions: object): void => void Object.assign(trackingReporter, functions),
  reportDuration: (..._: unknown[]): void => {},
}
export { maxScrollHandler } from './scroll'
export type { ReportedImage } from './images'
