// The viewer's one logger: errors, the phases of loading, interactions. The services behind it come late: the one for errors
// with the first of them, the others once the page can be used.
import type { ErrorContext, ViewerLogger as AspectLogger } from '../../../model-runtime'
import type { PageWindow } from '../../../page/globals'
import { attemptReport } from '../attemptReport'
import { createErrorReports, watchUncaught } from './errorReports'
import { lateService, type LateService } from './lateService'
import type { Operations } from './operations/viewerOperations'

export interface ErrorDetails {
  tags?: Record<string, unknown>
  extra?: Record<string, unknown>
}
/** Stands on an error until it is reported. */
export interface LoggerParams extends ErrorDetails {
  fingerprint: string[]
}

export interface ViewerLogger extends AspectLogger {
  /** Gives an error, before it is thrown on, what its report should tell. */
  enrichError(error: unknown, details: ErrorDetails & { fingerprint?: string[] }): void
  /** For every later report. */
  setGlobalsForErrors(details: ErrorDetails): void
  breadcrumb(message: string, data?: Record<string, unknown>): void
  /** Sends what waits in the page's loggers. */
  flushAllSuvaroLoggers(): void
}
type Operation = 'appLoadingPhaseStart' | 'appLoadingPhaseFinish' | 'appLoaded' | 'interactionStarted' | 'interactionEnded'

/** The page goes first. */
const SETTLING = 1000
/** A page that never stands is told of as well. */
const PATIENCE = 15_000

type Told = Pick<LateService<Operations>, 'tell' | 'load'>

function createOperations(window: PageWindow): Told {
  const operations = lateService(async () => (await import('./operations/viewerOperations')).openOperations(window))
  window.setTimeout(operations.load, PATIENCE)
  return operations
}

interface Flags {
  isDebug: boolean
  isLocal: boolean
}
/** Without a window only the console hears of errors. The server brings its own operations. */
export function createViewerLogger({ isDebug, isLocal }: Flags, window?: PageWindow, onServer?: Operations): ViewerLogger {
  const log = (...messages: unknown[]) => void (isDebug && console.log(...messages))
  const errors = window?.errorServiceAddress ? createErrorReports(window, isLocal) : undefined
  const operations: Told | undefined = onServer
    ? { tell: act => void attemptReport(() => act(onServer)), load() {} }
    : window && createOperations(window)

  const operation = (name: Operation) => (...given: [any?, any?]): void => {
    log(name, ...given)
    const time = performance.now()
    operations?.tell(({ at }) => at(time, logger => void logger[name](...(given as [any, any]))))
  }
  const interactionStarted = operation('interactionStarted')
  const report = (error: unknown, context?: ErrorContext): void => {
    if (errors?.report(error, context) ?? onServer) interactionStarted('error')
  }
  if (errors) watchUncaught(window!, report)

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
      if (operations) window?.setTimeout(operations.load, SETTLING)
    },
    interactionStarted,
    interactionEnded: operation('interactionEnded'),
    flushAllSuvaroLoggers: () => operations?.tell(({ flushAll }) => flushAll()),
    enrichError(error, { tags, extra, fingerprint = [] }) {
      const loggerParams: LoggerParams = { ...(tags && { tags }), ...(extra && { extra }), fingerprint: ['{{ default }}', ...fingerprint] }
      if (error instanceof Error) Object.assign(error, { loggerParams })
    },
    setGlobalsForErrors: details => errors?.tell(({ setGlobals }) => setGlobals(details)),
    breadcrumb(message, data = {}) {
      const timestamp = Date.now() / 1000
      errors?.tell(({ addBreadcrumb }) => addBreadcrumb({ message, data, timestamp }))
    },
  }
}
