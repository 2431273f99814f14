// Keys, for components that asked, wherever the focus is.
import { feature } from '../../view-model/feature'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { Registered } from '../pointer'

const handledKeys = ['ArrowRight', 'ArrowLeft', 'Escape', 'Enter', ' ']
/** All keys that go down or come up, or one of them alone. */
type Kind = 'KeyDown' | 'KeyUp' | 'Escape' | 'ArrowLeft' | 'ArrowRight'
type Listener = ((event?: KeyboardEvent) => void) | undefined

function addKeyListener(site: ViewerSite, kind: Kind, component: Registered): void {
  const { id } = component.props
  // Whoever asks again is the last one who asked.
  site.$runInBatch(() => {
    site.setKeyListener(kind, id, undefined)
    site.setKeyListener(kind, id, { listener: component[kind.startsWith('Key') ? `on${kind}` : `on${kind}Key`] })
  })
}
const registering = (kind: Kind) =>
  function (this: ViewerSite, component: Registered): void {
    addKeyListener(this, kind, component)
  }
const removing = (...kinds: Kind[]) =>
  function (this: ViewerSite, { props }: Registered): void {
    this.$runInBatch(() => kinds.forEach(kind => this.setKeyListener(kind, props.id, undefined)))
  }

const fields = 'input, select, textarea, [contenteditable]:not([contenteditable=false])'
/**
 * Who types somewhere, or is on a link or button of another component, keeps his keys. Escape is for everybody. With another key
 * held down they are the browser's: Alt and an arrow lead back.
 */
function isBusy({ key, target, altKey, ctrlKey, metaKey }: KeyboardEvent, id: string): boolean {
  if (altKey || ctrlKey || metaKey) return true
  if (key === 'Escape' || !(target instanceof Element)) return false
  const isElsewhere = !document.getElementById(id)?.contains(target)
  return Boolean(target.closest(fields) || (isElsewhere && target.closest('a[href], button, summary, [role=button]')))
}

function tell(site: ViewerSite, kind: Kind, event: KeyboardEvent, select = (ids: string[]): string[] => ids): void {
  const listeners = site.$model.WindowKeyboardEventAspect.registeredCompIds[kind]
  tellEach(site, select(Object.keys(listeners)), id => {
    const { listener } = listeners[id]!
    if (!listener || isBusy(event, id)) return
    event.preventDefault()
    listener(kind.startsWith('Key') ? event : undefined)
  })
}

export const keyboard = feature({
  state: {
    registeredCompIds: { KeyDown: {}, KeyUp: {}, Escape: {}, ArrowLeft: {}, ArrowRight: {} } as Record<
      Kind, Readonly<Record<string, { listener: Listener }>>
    >,
  },
  setters: { setKeyListener: 'registeredCompIds/*/*' },
  functions: {
    registerToKeyDown: registering('KeyDown'),
    registerToKeyUp: registering('KeyUp'),
    registerToEscapeKey: registering('Escape'),
    registerToArrowLeftKey: registering('ArrowLeft'),
    registerToArrowRightKey: registering('ArrowRight'),
    registerToKeyDownWithFocus(component: Registered, element: HTMLElement): void {
      element.addEventListener('focus', () => addKeyListener(this, 'KeyDown', component))
      element.addEventListener('blur', () => this.setKeyListener('KeyDown', component.props.id, undefined))
    },
    unRegisterKeyDown: removing('KeyDown'),
    unRegisterKeyUp: removing('KeyUp'),
    unRegisterKeys: removing('Escape', 'ArrowRight', 'ArrowLeft'),
    unRegisterAll: removing('KeyDown', 'KeyUp', 'Escape', 'ArrowRight', 'ArrowLeft'),
    propagateKeyboardEvent(kind: 'KeyDown' | 'KeyUp', event: KeyboardEvent): void {
      if (handledKeys.includes(event.key)) tell(this, kind, event)
    },
    propagateKeyDownSpecificKeyEvent(event: KeyboardEvent): void {
      const { key } = event
      if (handledKeys.includes(key)) tell(this, 'KeyDown', event)
      // Of several that wait for Escape, only the last one answers: the window on top closes first.
      if (key === 'Escape' || key === 'ArrowLeft' || key === 'ArrowRight') tell(this, key, event, ids => ids.slice(-1))
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('windowKeyDown', (event: KeyboardEvent) => instance.$call('propagateKeyDownSpecificKeyEvent', event))
    eventsManager.on('windowKeyUp', (event: KeyboardEvent) => instance.$call('propagateKeyboardEvent', 'KeyUp', event))
  },
})
