// Events inside one viewer instance, such as `fontLoad`: features and the library emit them, and features listen.
type Handler<T = never> = (payload: T) => void

export interface EventsManager {
  emit(event: string, payload?: unknown): void
  on(event: string, handler: Handler): void
  /** Called at most once. */
  once(event: string, handler: Handler): void
  removeListener(event: string, handler: Handler): void
}

/** When a handler throws, the error is reported and the other handlers are still called. */
export function createEventsManager(onError: (error: unknown, event: string) => void): EventsManager {
  const handlers = new Map<string, Map<Handler, boolean>>()
  const add = (event: string, handler: Handler, isOnce: boolean): void => {
    const known = handlers.get(event) ?? new Map<Handler, boolean>()
    handlers.set(event, known.set(handler, isOnce))
  }
  return {
    emit(event, payload) {
      for (const [handler, isOnce] of [...(handlers.get(event) ?? [])]) {
        if (isOnce) handlers.get(event)!.delete(handler)
        try {
          handler(payload as never)
        } catch (error) {
          onError(error, event)
        }
      }
    },
    on: (event, handler) => add(event, handler, false),
    once: (event, handler) => add(event, handler, true),
    removeListener: (event, handler) => void handlers.get(event)?.delete(handler),
  }
}
