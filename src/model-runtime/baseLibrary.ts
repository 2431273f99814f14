// The first layer of the function library: functions that every instance can call by name. Those of features and the
// host replace them. Functions that only external packages call are loaded with those packages.
import type { EventsManager } from './events'

/** Several fonts often load together. After this many milliseconds without another one, we send one event for all. */
const FONT_BURST = 32

export function createBaseLibrary(events: EventsManager) {
  let waiting: ReturnType<typeof setTimeout> | undefined
  const fontLoad = (): void => {
    clearTimeout(waiting)
    waiting = setTimeout(() => events.emit('fontLoad'), FONT_BURST)
  }
  return {
    emitEvent: events.emit,
    onEvent: events.on,
    onEventOnce: events.once,
    /** The host replaces it with its logger. */
    captureError: (error: unknown) => console.error(error),
    /** Returns whether it listens for loaded fonts. The editor's preview doesn't need it: it measures fonts itself. */
    initFontLoadingApiRegistration(window: Window | undefined, isPreview: boolean): boolean {
      if (!window?.document.fonts?.addEventListener || isPreview) return false
      window.document.fonts.addEventListener('loadingdone', fontLoad)
      return true
    },
    onFontLoad(this: { markFontAsLoaded(family: string, isLoaded: boolean): void }, family: string): void {
      this.markFontAsLoaded(family, true)
      fontLoad()
    },
  }
}
