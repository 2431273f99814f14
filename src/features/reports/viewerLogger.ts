// The viewer's one logger: errors, the phases of loading, interactions. For now the console hears them.
import type { ViewerLogger as AspectLogger } from '../../model-runtime'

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
}

export function createViewerLogger({ isDebug }: { isDebug: boolean }): ViewerLogger {
  const log = (...messages: unknown[]) => void (isDebug && console.log(...messages))
  const named = (event: string) => (name: string, ...details: unknown[]) => log(event, name, ...details)
  const nothing = () => {}
  return {
    captureError: (error, context) => console.error(error, ...(context ? [context] : [])),
    log,
    appLoadingPhaseStart: named('phase started:'),
    appLoadingPhaseFinish: named('phase finished:'),
    appLoaded: (...details) => log('loaded', ...details),
    interactionStarted: named('interaction started:'),
    interactionEnded: named('interaction ended:'),
    enrichError: nothing,
    setGlobalsForErrors: nothing,
    breadcrumb: nothing,
  }
}
