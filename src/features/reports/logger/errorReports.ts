// Errors on their way to the error service, whose client comes with the first of them.
import type { ErrorContext } from '../../../model-runtime'
import { attemptReport } from '../attemptReport'
import { whenLeaving } from '../whenLeaving'
import type { UnsentError } from './errorInShort'
import type { ErrorClient, ErrorService } from './errorService'
import { type LateService, lateService } from './lateService'
import { createErrorFilter } from './sameErrors'

interface ErrorReports extends LateService<ErrorService> {
  /** Returns whether the error is new. */
  report(error: unknown, context?: ErrorContext): boolean
  /** Loads the code for errors that can't wait for the client. After a release it could no longer be loaded. */
  prepare(): void
}

export function createErrorReports(window: Window, isLocal: boolean): ErrorReports {
  const unsent = new Set<UnsentError>()
  const short = lateService(async () => (await import('./errorInShort')).sendErrorInShort)
  const sendInShort = (): void =>
    short.tell(send => {
      for (const one of unsent) attemptReport(() => send(window, isLocal, one))
      unsent.clear()
    })
  const open = async () => (await import('./errorService')).openErrorService(window, isLocal)
  // After a release, the client's file is gone. Without a connection, the errors wait.
  const service = lateService(open, () => window.navigator.onLine && sendInShort())
  const isNew = createErrorFilter()
  window.SentrySDK = clientBefore(service)
  whenLeaving(window, sendInShort)
  return {
    ...service,
    report(error, context) {
      if (!isNew(error)) return false
      const one = { error, context, time: Date.now() }
      unsent.add(one)
      service.tell(({ captureError }) => void (unsent.delete(one) && captureError(error, context, one.time)))
      service.load()
      short.load()
      return true
    },
    prepare: short.load,
  }
}

/**
 * The client that external packages find on the page. They can use it before the real one has loaded. Their first
 * report loads it.
 */
function clientBefore({ tell, load }: LateService<ErrorService>): ErrorClient & { forceLoad(): void } {
  const names = ['configureScope', 'withScope', 'captureException', 'captureMessage', 'addBreadcrumb'] as const
  const later = names.map(name => [
    name,
    (...given: [any]) => {
      tell(({ outsideClient }) => outsideClient[name](...given))
      if (name.startsWith('capture') || name === 'withScope') load()
    },
  ])
  return { ...Object.fromEntries(later), forceLoad: load }
}

/**
 * Reports uncaught errors, and those that the page kept before the viewer came. Events without an error object are left
 * out: browsers hide the errors of scripts from other origins.
 */
export function watchUncaught(window: Window, report: (error: unknown, context: ErrorContext) => void): void {
  const { earlyFaults = [], faultHandler } = window
  const tell = (event: Event): void => {
    const { type, error, reason } = event as ErrorEvent & PromiseRejectionEvent
    if (error || reason) report(error || reason, { tags: { uncaught: type === 'error' ? type : 'promise' } })
  }
  for (const type of ['error', 'unhandledrejection']) window.addEventListener(type, tell)
  for (const type of ['error', 'unhandledrejection', 'popstate']) window.removeEventListener(type, faultHandler!, true)
  earlyFaults.splice(0).forEach(tell)
}
