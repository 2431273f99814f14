// Passes clicks, touches and the loss of focus anywhere on the page to registered components.
import { feature } from '../../view-model/feature'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'

/** A mounted component with its handlers. */
export interface Registered {
  props: { id: string }
  [handler: string]: any
}
const components = (site: ViewerSite): Record<string, Registered | undefined> =>
  site.$model.ComponentsRenderAspect.compRefs as Record<string, Registered | undefined>

export const clicks = feature({
  state: { registeredCompsIds: {} as Record<string, true | undefined> },
  setters: { setClickEventListener: 'registeredCompsIds/*' },
  functions: {
    registerToDocumentClickEventById(id: string): void {
      this.setClickEventListener(id, true)
    },
    unRegisterToDocumentClickEvent(id: string): void {
      this.setClickEventListener(id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('documentClick', (event: MouseEvent) => {
      const ids = Object.keys(instance.$model.WindowClickEventAspect.registeredCompsIds)
      tellEach(instance, ids, id => components(instance)[id]?.['onDocumentClick']?.(event))
    })
  },
})

type Listeners = Record<string, Record<string, Registered>>

export const windowFocus = feature({
  state: { listeners: { blur: {} } as Listeners },
  setters: { windowFocusSetListener: 'listeners/*/*' },
  functions: {
    registerToFocusEvent(event: string, component: Registered): void {
      if (event !== 'blur') throw new Error(`${event} event does not exist!`)
      this.windowFocusSetListener(event, component.props.id, component)
    },
    unregisterToFocusEvent(event: string, component: Registered): void {
      this.windowFocusSetListener(event, component.props.id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('windowBlur', () => {
      const { blur = {} } = instance.$model.WindowFocusAspect.listeners
      tellEach(instance, Object.values(blur), component => component['onBlur']?.())
    })
  },
})

const touches = ['TouchStart', 'TouchMove', 'TouchEnd', 'TouchCancel'] as const
const capitalized = (name: string): string => name.charAt(0).toUpperCase() + name.slice(1)

export const touch = feature({
  state: { listeners: Object.fromEntries(touches.map(name => [name, {}])) as Listeners },
  setters: { windowTouchEventsSetListener: 'listeners/*/*' },
  functions: {
    registerToWindowTouchEvent(name: string, component: Registered): void {
      this.windowTouchEventsSetListener(capitalized(name), component.props.id, component)
    },
    unregisterFromWindowTouchEvent(name: string, component: Registered): void {
      this.windowTouchEventsSetListener(capitalized(name), component.props.id, undefined)
    },
  },
  init(instance, { eventsManager }) {
    for (const name of touches) {
      eventsManager.on(`window${name}`, (event: TouchEvent) => {
        const { [name]: listeners = {} } = instance.$model.WindowTouchEvents.listeners
        tellEach(instance, Object.values(listeners), component => component[`onWindow${name}`]?.(event))
      })
    }
  },
})
