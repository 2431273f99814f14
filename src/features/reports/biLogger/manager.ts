// Calls handlers for every new logger, whichever factory made it.
import { defined, ok } from './constants'
import type { BiLogger } from './logger'

type Handler = (logger: BiLogger) => void

class BiLoggerManager {
  /**
   * Kept for the whole module, so handlers see loggers of each factory.
   */
  private handlers: Handler[] = []

  onLoggerCreated(handler: Handler): void {
    defined(handler, 'Handler must be provided.')
    ok(typeof handler === 'function', 'Handler must be a function.')
    this.handlers.push(handler)
  }
  /**
   * Handlers hear only of loggers made after they were added. They run in the order of adding, and
   * an exception in one stops the rest.
   */
  notifyLoggerCreated(logger: BiLogger): void {
    this.handlers.forEach(handler => handler(logger))
  }
  reset(): void {
    this.handlers = []
  }
}

export const manager = new BiLoggerManager()
