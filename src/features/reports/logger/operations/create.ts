// Loggers for applications of all kinds, and the first word of one that has no logger yet.
import { encoded, toQueryString } from '../../../../helpers/addresses/address'
import { type Fields, hasBeaconSend, sendBeacon } from '../../biLogger'
import { type AppLoggerOptions, SuvaroAppLogger } from './appLogger'
import { reportHost } from './events'
import { followMeasurements } from './measurements'
import { presetLoader } from './presets'
import { findSessionId, sharedEntry } from './session'

/**
 * A build may leave this undefined. `typeof` can test it without throwing a `ReferenceError`.
 */
declare const __CI_APP_VERSION__: string | undefined

/**
 * An empty name gives null, so callers must check the result.
 */
export function create(appName: string, options: AppLoggerOptions = {}): SuvaroAppLogger | null {
  if (!appName) return null
  // Done before the shared entry is made, so that the entry and the logger use the same key: `a.b`
  // becomes `a-b` in both.
  const name = appName.replaceAll('.', '-')
  sharedEntry(name)
  const version = typeof __CI_APP_VERSION__ === 'string' ? __CI_APP_VERSION__ : '0.0.0'
  const logger = new SuvaroAppLogger(name, version, options)
  if (options.reportBlackbox) {
    // Goes straight to the reporter, so these events carry the head and the record but not the
    // logger's name or `corrId`.
    followMeasurements((evid, record) => void logger.getReporter().report({ ...logger.headOf(evid), ...record }, 'bpm'))
  }
  return logger
}

type StartOptions = Pick<AppLoggerOptions, 'artifactData' | 'presetType' | 'isPersistent' | 'paramsOverrides'>

export function reportAppLoadStarted(appName: string, options: StartOptions = {}): void {
  const { artifactData, presetType, isPersistent, paramsOverrides } = options
  const [page] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  // `responseEnd` is 0 while the page is still arriving. The present time then serves as the
  // start.
  sharedEntry(appName).startLoadTime = page?.responseEnd ? page.responseEnd - page.fetchStart : performance.now()
  const { src, appLoadStart, persistentEndpoint, nonPersistentEndpoint } = presetLoader(presetType)
  const artifact = artifactData && {
    artifactId: artifactData.id,
    artifactVersion: artifactData.version,
    isRollout: artifactData.isRollout,
  }
  const fields: Fields = {
    appName,
    src,
    evid: appLoadStart.eventId,
    session_id: findSessionId(),
    _: Math.random(),
    ...artifact,
    ...paramsOverrides,
  }
  const endpoint = isPersistent === true ? persistentEndpoint : nonPersistentEndpoint
  const address = `//${reportHost()}/${encoded(endpoint)}?${toQueryString(fields as Parameters<typeof toQueryString>[0])}`
  // If there is no beacon, or the browser refuses to queue it, an image request carries the same
  // address.
  if (!hasBeaconSend() || !sendBeacon(address)) new Image().src = address
}
