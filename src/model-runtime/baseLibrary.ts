// The first layer of the function library: what every instance can call by name. Features and the host lay theirs over it.
// What only packages from outside call comes with them.
import type { EventsManager } from './events'

/** Fonts come in bursts: one event when the last of them has arrived. */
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
    /** Until the host brings its logger. */
    captureError: (error: unknown) => console.error(error),
    /** Tells whether it listens. The editor's preview measures fonts itself. */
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
