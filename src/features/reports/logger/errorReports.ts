// Errors on their way to the error service, whose client comes with the first of them. Before it, and long before it is there,
// comes the little that sends them for a visitor who leaves.
import type { ErrorContext } from '../../../model-runtime'
import type { PageWindow } from '../../../page/globals'
import type { UnsentError } from './errorInShort'
import type { ErrorClient, ErrorService } from './errorService'
import { lateService, type LateService } from './lateService'
import { createErrorFilter } from './sameErrors'

export interface ErrorReports extends LateService<ErrorService> {
  /** Tells whether it is new. */
  report(error: unknown, context?: ErrorContext): boolean
}

export function createErrorReports(window: PageWindow, isLocal: boolean): ErrorReports {
  const service = lateService(async () => (await import('./errorService')).openErrorService(window, isLocal))
  const leaving = lateService(() => import('./errorInShort'))
  const isNew = createErrorFilter()
  const unsent = new Set<UnsentError>()
  window.SentrySDK = clientBefore(service)
  window.addEventListener('pagehide', () => {
    for (const one of unsent) leaving.tell(({ sendErrorInShort }) => sendErrorInShort(window, isLocal, one))
    unsent.clear()
  })
  return {
    ...service,
    report(error, context) {
      if (!isNew(error)) return false
      const one = { error, context, time: Date.now() }
      unsent.add(one)
      service.tell(({ captureError }) => void (unsent.delete(one) && captureError(error, context, one.time)))
      leaving.load()
      service.load()
      return true
    },
  }
}

/** Packages from outside look for the client on the page. Theirs can be used before it has come, and what they report asks for it. */
function clientBefore({ tell, load }: LateService<ErrorService>): ErrorClient & { forceLoad(): void } {
  const names = ['configureScope', 'withScope', 'captureException', 'captureMessage', 'addBreadcrumb'] as const
  const later = names.map(name => [name, (...given: [any]) => {
    tell(({ outsideClient }) => outsideClient[name](...given))
    if (name.startsWith('capture') || name === 'withScope') load()
  }])
  return { ...Object.fromEntries(later), forceLoad: load }
}

/**
 * What nobody caught stands in the console already. Without an error of its own it tells nothing: browsers hide what scripts
 * from elsewhere do.
 */
export function watchUncaught(window: Window, report: (error: unknown, context: ErrorContext) => void): void {
  window.addEventListener('error', ({ error }) => error && report(error, { tags: { uncaught: 'error' } }))
  window.addEventListener('unhandledrejection', ({ reason }) => reason && report(reason, { tags: { uncaught: 'promise' } }))
}
