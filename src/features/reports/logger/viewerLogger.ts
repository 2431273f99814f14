// The viewer's logger for errors, phases of loading and interactions. The error service's code loads with the first
// error, the other code once the page can be used.
import type { ViewerLogger as AspectLogger, ErrorContext } from '../../../model-runtime'
import { attemptReport } from '../attemptReport'
import { createErrorReports, watchUncaught } from './errorReports'
import type { Operations } from './operations/viewerOperations'
import { createSteps, stepsOnServer } from './steps'
import type { Step } from './stepsInShort'

export interface ErrorDetails {
  tags?: Record<string, unknown>
  extra?: Record<string, unknown>
}
/** The details that `enrichError` attaches to an error, until it is reported. */
export interface LoggerParams extends ErrorDetails {
  fingerprint: string[]
}

export interface ViewerLogger extends AspectLogger {
  /** Attaches details to an error that is thrown on, for its report. */
  enrichError(error: unknown, details: ErrorDetails & { fingerprint?: string[] }): void
  /** Sets details for every later report. */
  setGlobalsForErrors(details: ErrorDetails): void
  breadcrumb(message: string, data?: Record<string, unknown>): void
  /** Sends the waiting events of the page's loggers. */
  flushAllSuvaroLoggers(): void
}

/** Milliseconds between a usable page and the loading of the loggers. */
const SETTLING = 1000

interface Flags {
  isDebug: boolean
  isLocal: boolean
}
/** Without a window, errors are only written to the console. The server passes its own operations. */
export function createViewerLogger({ isDebug, isLocal }: Flags, window?: Window, onServer?: Operations): ViewerLogger {
  const log = (...messages: unknown[]) => void (isDebug && console.log(...messages))
  const errors = window?.errorServiceAddress ? createErrorReports(window, isLocal) : undefined
  const steps = onServer ? stepsOnServer(onServer) : window && createSteps(window)

  const operation =
    (name: Step['operation']) =>
    (...given: [any?, any?]): void => {
      log(name, ...given)
      attemptReport(() => steps?.take(name, given))
    }
  const interactionStarted = operation('interactionStarted')
  const report = (error: unknown, context?: ErrorContext): void => {
    if (errors?.report(error, context) ?? onServer) interactionStarted('error')
  }
  if (window) watchUncaught(window, report)

  return {
    captureError(error, context) {
      console.error(error, ...(context ? [context] : []))
      report(error, context)
    },
    log,
    appLoadingPhaseStart: operation('appLoadingPhaseStart'),
    appLoadingPhaseFinish: operation('appLoadingPhaseFinish'),
    appLoaded() {
      operation('appLoaded')()
      // This code comes with what answers the visitor: who leaves now loses no error.
      errors?.prepare()
      if (steps) window?.setTimeout(steps.load, SETTLING)
    },
    interactionStarted,
    interactionEnded: operation('interactionEnded'),
    flushAllSuvaroLoggers: () => steps?.tell(({ flushAll }) => flushAll()),
    enrichError(error, { tags, extra, fingerprint = [] }) {
      const loggerParams: LoggerParams = {
        ...(tags && { tags }),
        ...(extra && { extra }),
        fingerprint: ['{{ default }}', ...fingerprint],
      }
      if (error instanceof Error) Object.assign(error, { loggerParams })
    },
    setGlobalsForErrors: details => errors?.tell(({ setGlobals }) => setGlobals(details)),
    breadcrumb(message, data = {}) {
      const timestamp = Date.now() / 1000
      errors?.tell(({ addBreadcrumb }) => addBreadcrumb({ message, data, timestamp }))
    },
  }
}
