// Listens to the window and the document, and passes the events on by name through the events manager.
import { listen, tell } from '../../frames/door'
import { openWindow, safeAddress } from '../../helpers/addresses/safeAddress'
import type { EventsManager, Orientation } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input } from '../../view-model/input/inputModel'

const portrait = '(orientation:portrait)'

/** From the browser's names of events to ours. */
const windowNames = {
  touchstart: 'windowTouchStart',
  touchmove: 'windowTouchMove',
  touchend: 'windowTouchEnd',
  touchcancel: 'windowTouchCancel',
  keydown: 'windowKeyDown',
  keyup: 'windowKeyUp',
  consentPolicyChanged: 'consentPolicyChanged',
  LoadingTags: 'LoadingTags',
  TagLoaded: 'TagLoaded',
  TagLoadError: 'TagLoadError',
}
const documentNames = {
  visibilitychange: '__visibilityChange__',
  keyup: 'documentKeyUp',
  blur: 'documentBlur',
  focus: 'documentFocus',
  click: 'documentClick',
}

/** Listeners for touches are passive, so that the browser can scroll without waiting for them. */
const optionsFor = (type: string): AddEventListenerOptions => ({
  passive: type.startsWith('touch'),
  // These two events don't bubble.
  capture: type === 'blur' || type === 'focus',
})

function passOn(window: Window, events: EventsManager): void {
  for (const [target, names] of [
    [window, windowNames],
    [window.document, documentNames],
  ] as const) {
    for (const [type, name] of Object.entries(names)) {
      target.addEventListener(type, event => events.emit(name, event), optionsFor(type))
    }
  }
}

export const windowEvents = feature({
  state: { orientation: 'portrait' as Orientation, readyToFlush: false },
  setters: { updateOrientation: 'orientation', setReadyToFlushWindowMessages: 'readyToFlush' },

  functions: {
    /** Passes on the messages that came before this listener, in their order. */
    flushPostMessages(window: Window, emit: (name: string, event: MessageEvent) => void): void {
      const early = window.messageBuffer ?? []
      window.messageBuffer = []
      for (const event of early) emit('windowMessage', event)
    },
    reload: (window: Window): void => window.location.reload(),
    /** Opens an address. It may come from site code, so script addresses are refused. */
    setWindowLocationHref(window: Window, address: string): void {
      const safe = safeAddress(address)
      if (safe) window.location.href = safe
    },
    windowOpen: openWindow,
    getParentWindow: (window: Window | undefined): Window | undefined =>
      window && window.parent !== window ? window.parent : undefined,
    postWindowMessage(window: Window | undefined, message: unknown, origin: string): void {
      if (window) tell(window, message, origin)
    },
    getCurrentPosition: (window: Window): Promise<GeolocationPosition> =>
      new Promise<GeolocationPosition>((resolve, reject) => {
        const { geolocation } = window.navigator
        if (geolocation) geolocation.getCurrentPosition(resolve, reject)
        else reject(new Error('This browser does not tell where it is.'))
      }),
  },

  init(instance, { eventsManager }) {
    const window = instance.$read(windowObject) as Window | undefined
    if (!window) return
    window.addEventListener('scroll', () => eventsManager.emit('windowScroll', window), { passive: true })
    for (const [type, name] of Object.entries({ blur: 'windowBlur', focus: 'windowFocus', resize: 'windowResize' })) {
      window.addEventListener(type, event => event.target === window && eventsManager.emit(name))
    }
    const query = window.matchMedia(portrait)
    const turn = () => instance.updateOrientation(query.matches ? 'portrait' : 'landscape')
    if (!query.matches) turn()
    query.addEventListener('change', turn)
    passOn(window, eventsManager)
    // Nothing is taken by this: messages still wait for those who answer them.
    listen(window, event => {
      eventsManager.emit('windowMessage', event)
      return false
    })
    // Early messages are passed on after the first render, when all receivers exist.
    instance.$watch(input('WindowObjectAspect/readyToFlush'), () =>
      instance.$call('flushPostMessages', window, eventsManager.emit),
    )
  },
})
