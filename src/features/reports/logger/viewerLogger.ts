// The viewer's one logger: errors, the phases of loading, interactions. The services behind it come late: the one for errors
// with the first of them, the others once the page can be used.
import type { ErrorContext, ViewerLogger as AspectLogger } from '../../../model-runtime'
import type { PageWindow } from '../../../page/globals'
import type { ErrorClient, ErrorService } from './errorService'
import { lateService, type LateService } from './lateService'
import { createErrorFilter } from './sameErrors'

export interface ErrorDetails {
  tags?: Record<string, unknown>
  extra?: Record<string, unknown>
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

/** Stands on an error until it is reported. */
export interface LoggerParams extends ErrorDetails {
  fingerprint: string[]
}

/** Packages from outside look for the client on the page. Theirs can be used before it has come. */
function clientBefore(errors: LateService<ErrorService>): ErrorClient & { forceLoad(): void } {
  const names = ['configureScope', 'withScope', 'captureException', 'captureMessage', 'addBreadcrumb'] as const
  const later = names.map(name => [name, (...given: [any]) => errors.tell(({ outsideClient }) => outsideClient[name](...given))])
  return { ...Object.fromEntries(later), forceLoad: errors.load }
}

const SETTLING = 1000
const PATIENCE = 15_000
type Operation = 'appLoadingPhaseStart' | 'appLoadingPhaseFinish' | 'appLoaded' | 'interactionStarted' | 'interactionEnded'

/** Without a window only the console hears, as on the server. */
export function createViewerLogger(flags: { isDebug: boolean; isLocal: boolean }, window?: PageWindow): ViewerLogger {
  const { isDebug, isLocal } = flags
  const log = (...messages: unknown[]) => void (isDebug && console.log(...messages))
  const errors = window?.errorServiceAddress
    ? lateService(async () => (await import('./errorService')).openErrorService(window, isLocal))
    : undefined
  const isNew = createErrorFilter()
  const operations = window && lateService(async () => (await import('./operations/viewerOperations')).openOperations(window))
  // A page that never stands is told of as well.
  if (operations) window.setTimeout(operations.load, PATIENCE)

  function operation(name: Operation, ...given: [any?, any?]): void {
    log(name, ...given)
    const time = performance.now()
    operations?.tell(service => service.at(time, logger => void logger[name](...(given as [any, any]))))
  }

  if (window && errors) window.SentrySDK = clientBefore(errors)

  function report(error: unknown, context?: ErrorContext): void {
    if (!errors || !isNew(error)) return
    const time = Date.now()
    errors.tell(service => service.captureError(error, context, time))
    errors.load()
    operation('interactionStarted', 'error')
  }
  if (errors) {
    // What nobody caught stands in the console already. Without an error of its own it tells nothing: browsers hide what
    // scripts from elsewhere do.
    window!.addEventListener('error', ({ error }) => error && report(error, { tags: { uncaught: 'error' } }))
    window!.addEventListener('unhandledrejection', ({ reason }) => reason && report(reason, { tags: { uncaught: 'promise' } }))
  }

  return {
    captureError(error, context) {
      console.error(error, ...(context ? [context] : []))
      report(error, context)
    },
    log,
    appLoadingPhaseStart: phase => operation('appLoadingPhaseStart', phase),
    appLoadingPhaseFinish: phase => operation('appLoadingPhaseFinish', phase),
    appLoaded() {
      operation('appLoaded')
      // The page goes first.
      if (operations) window.setTimeout(operations.load, SETTLING)
    },
    interactionStarted: (name, details) => operation('interactionStarted', name, details),
    interactionEnded: (name, details) => operation('interactionEnded', name, details),
    flushAllSuvaroLoggers: () => operations?.tell(service => service.flushAll()),
    enrichError(error, { tags, extra, fingerprint = [] }) {
      const loggerParams: LoggerParams = { ...(tags && { tags }), ...(extra && { extra }), fingerprint: ['{{ default }}', ...fingerprint] }
      if (error instanceof Error) Object.assign(error, { loggerParams })
    },
    setGlobalsForErrors: details => errors?.tell(service => service.setGlobals(details)),
    breadcrumb(message, data = {}) {
      const timestamp = Date.now() / 1000
      errors?.tell(service => service.addBreadcrumb({ message, data, timestamp }))
    },
  }
}
