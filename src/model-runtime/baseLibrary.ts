// The first layer of the function library: functions that every instance can call by name. Those of features and the
// host replace them. Functions that only external packages call are loaded with those packages.
import type { EventsManager } from './events'

export const createBaseLibrary = (events: EventsManager) => ({
  emitEvent: events.emit,
  onEvent: events.on,
  onEventOnce: events.once,
  /** The host replaces it with its logger. */
  captureError: (error: unknown) => console.error(error),
})
