// How the chat's start goes on, for those who watch over it. The page's operations logger is a script of its own.

interface Logger {
  appLoadingPhaseStart(name: string): void
  appLoaded(): void
  interactionStarted(name: string): void
  interactionEnded(name: string): void
}
export interface OperationsPage {
  suvaroLogger?: { create?(appName: string): Logger | null }
}

export type Operations = Logger

/** What happens before the script is there waits for it. Without it, nobody watches. */
export function createOperations(window: Pick<Window, 'addEventListener' | 'document'> & OperationsPage): Operations {
  let logger: Logger | null | undefined
  let waiting: ((logger: Logger) => void)[] | undefined = []
  const begin = (): void => {
    logger = window.suvaroLogger?.create?.('chat-widget')
    if (logger) for (const tell of waiting ?? []) tell(logger)
    waiting = undefined
  }
  if (window.suvaroLogger || window.document.readyState === 'complete') begin()
  else window.addEventListener('load', begin, { once: true })
  const telling =
    <Name extends keyof Logger>(name: Name) =>
    (...values: Parameters<Logger[Name]>): void => {
      const tell = (to: Logger): void => (to[name] as (...values: unknown[]) => void)(...values)
      if (logger) tell(logger)
      else waiting?.push(tell)
    }
  return {
    appLoadingPhaseStart: telling('appLoadingPhaseStart'),
    appLoaded: telling('appLoaded'),
    interactionStarted: telling('interactionStarted'),
    interactionEnded: telling('interactionEnded'),
  }
}
