// The instance's own messages: the window-events aspect and the library emit, aspects subscribe.

export type Handler<T = never> = (payload: T) => void

export interface EventsManager {
  emit(event: string, payload?: unknown): void
  on(event: string, handler: Handler): void
  /** Called at most once. */
  once(event: string, handler: Handler): void
  removeListener(event: string, handler: Handler): void
}

/** A handler that throws is reported, and the others still hear. */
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
