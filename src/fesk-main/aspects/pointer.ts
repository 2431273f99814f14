// Clicks, touches and the loss of focus anywhere on the page, for components that asked.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { tellEach } from './tellEach'

/** A mounted component, with the handlers that it wants called. */
export interface Registered {
  props: { id: string }
  /**
   * Handlers are looked up by name when an event comes, such as `onDocumentClick`, `onBlur` or
   * `onWindowTouchStart`. One that is missing is skipped.
   */
  [handler: string]: any
}
/**
 * Reads the mounted components afresh at each call, and gives an empty table while there are none.
 */
const components = (site: FeskInstance): Record<string, Registered | undefined> =>
  site.$model['ComponentsRenderAspect']?.compRefs ?? {}

/**
 * Keeps ids only, unlike the focus and touch aspects, which keep the component itself. The
 * component is looked up at the click, so one that was mounted again under the same id is found,
 * and an id with nothing mounted is passed over.
 */
export const clickAspect: Aspect<FeskInstance> = {
  name: 'WindowClickEventAspect',
  defaultModel: { registeredCompsIds: {} },
  functionLibrary: {
    registerToDocumentClickEventById(this: FeskInstance, id: string): void {
      this.setClickEventListener(id, true)
    },
    unRegisterToDocumentClickEvent(this: FeskInstance, id: string): void {
      this.setClickEventListener(id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('documentClick', (event: MouseEvent) => {
      const ids = Object.keys(instance.$model['WindowClickEventAspect'].registeredCompsIds)
      tellEach(instance, ids, id => components(instance)[id]?.['onDocumentClick']?.(event))
    })
  },
}

/**
 * By event name first, then by the component's id.
 */
type Listeners = Record<string, Record<string, Registered>>

export const focusAspect: Aspect<FeskInstance> = {
  name: 'WindowFocusAspect',
  defaultModel: { listeners: { blur: {} } },
  functionLibrary: {
    registerToFocusEvent(this: FeskInstance, event: string, component: Registered): void {
      // The check comes before the listener is stored, because `init` below passes on no other
      // event than the loss of focus.
      if (event !== 'blur') throw new Error(`${event} event does not exist!`)
      this.windowFocusSetListener(event, component.props.id, component)
    },
    // The entry is found by the component's id, so a different object with the same id removes it
    // as well.
    unregisterToFocusEvent(this: FeskInstance, event: string, component: Registered): void {
      this.windowFocusSetListener(event, component.props.id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('windowBlur', () => {
      const { blur = {} } = instance.$model['WindowFocusAspect'].listeners as Listeners
      tellEach(instance, Object.values(blur), component => component['onBlur']?.())
    })
  },
}

/**
 * These names serve three purposes: `TouchStart` is the key in the state, `windowTouchStart` the
 * event, and `onWindowTouchStart` the handler. A change to one spelling has to fit all three.
 */
const touches = ['TouchStart', 'TouchMove', 'TouchEnd', 'TouchCancel'] as const
/**
 * Lets callers write `touchStart` for the key `TouchStart`. Only the first letter changes, so
 * `touchstart` would become `Touchstart`, which is none of the keys above.
 */
const capitalized = (name: string): string => name.charAt(0).toUpperCase() + name.slice(1)

export const touchAspect: Aspect<FeskInstance> = {
  name: 'WindowTouchEvents',
  defaultModel: { listeners: Object.fromEntries(touches.map(name => [name, {}])) },
  functionLibrary: {
    registerToWindowTouchEvent(this: FeskInstance, name: string, component: Registered): void {
      this.windowTouchEventsSetListener(capitalized(name), component.props.id, component)
    },
    unregisterFromWindowTouchEvent(this: FeskInstance, name: string, component: Registered): void {
      this.windowTouchEventsSetListener(capitalized(name), component.props.id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    for (const name of touches) {
      eventsManager.on(`window${name}`, (event: TouchEvent) => {
        // The listeners are read at each event, so those registered after the start are called
        // too.
        const { [name]: listeners = {} } = instance.$model['WindowTouchEvents'].listeners as Listeners
        tellEach(instance, Object.values(listeners), component => component[`onWindow${name}`]?.(event))
      })
    }
  },
}
