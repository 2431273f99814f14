// Keys, for components that asked, wherever the focus is.
import { own } from '../../helpers/records'
import { splice } from '../../model-runtime'
import { feature } from '../../view-model/feature'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { Registered } from '../pointer'

const handledKeys = ['ArrowRight', 'ArrowLeft', 'Escape', 'Enter', ' ']
interface KeyListener {
  id: string
  listener?: (event?: KeyboardEvent) => void
}
interface KeyLists {
  KeyDown: KeyListener[]
  KeyUp: KeyListener[]
  specificKeysKeyDown: Record<string, KeyListener[]>
}
const keyLists = (site: ViewerSite): KeyLists => site.$model.WindowKeyboardEventAspect.registeredCompIds

type ListName = 'KeyDown' | 'KeyUp' | 'Escape' | 'ArrowLeft' | 'ArrowRight'
const listSetters = {
  KeyDown: 'setKeyDownListener', KeyUp: 'setKeyUpListener', Escape: 'setEscapeListener',
  ArrowLeft: 'setArrowLeftListener', ArrowRight: 'setArrowRightListener',
} as const
const listOf = (site: ViewerSite, name: ListName): KeyListener[] =>
  (name === 'KeyDown' || name === 'KeyUp' ? keyLists(site)[name] : keyLists(site).specificKeysKeyDown[name]) ?? []

function addKeyListener(site: ViewerSite, name: ListName, component: Registered): void {
  const listener = component[name.startsWith('Key') ? `on${name}` : `on${name}Key`]
  site[listSetters[name]](listOf(site, name).length, 0, { id: component.props.id, listener })
}
function removeKeyListener(site: ViewerSite, name: ListName, component: Registered): void {
  const place = listOf(site, name).findIndex(({ id }) => id === component.props.id)
  if (place >= 0) site[listSetters[name]](place, 1)
}
const registering = (name: ListName) =>
  function (this: ViewerSite, component: Registered): void {
    addKeyListener(this, name, component)
  }
const removing = (...names: ListName[]) =>
  function (this: ViewerSite, component: Registered): void {
    this.$runInBatch(() => names.forEach(name => removeKeyListener(this, name, component)))
  }

function tellAll(site: ViewerSite, listeners: readonly KeyListener[], event: KeyboardEvent): void {
  if (!handledKeys.includes(event.key)) return
  tellEach(site, listeners, ({ listener }) => {
    if (!listener) return
    event.preventDefault()
    listener(event)
  })
}

const below = 'registeredCompIds/specificKeysKeyDown'

export const keyboard = feature({
  state: {
    registeredCompIds: { KeyDown: [], KeyUp: [], specificKeysKeyDown: { Escape: [], ArrowRight: [], ArrowLeft: [] } } as KeyLists,
  },
  setters: {
    setKeyDownListener: splice('registeredCompIds/KeyDown/*'),
    setKeyUpListener: splice('registeredCompIds/KeyUp/*'),
    setEscapeListener: splice(`${below}/Escape/*`),
    setArrowLeftListener: splice(`${below}/ArrowLeft/*`),
    setArrowRightListener: splice(`${below}/ArrowRight/*`),
  },
  functions: {
    registerToKeyDown: registering('KeyDown'),
    registerToKeyUp: registering('KeyUp'),
    registerToEscapeKey: registering('Escape'),
    registerToArrowLeftKey: registering('ArrowLeft'),
    registerToArrowRightKey: registering('ArrowRight'),
    registerToKeyDownWithFocus(component: Registered, element: HTMLElement): void {
      element.addEventListener('focus', () => addKeyListener(this, 'KeyDown', component))
      element.addEventListener('blur', () => removeKeyListener(this, 'KeyDown', component))
    },
    unRegisterKeyDown: removing('KeyDown'),
    unRegisterKeyUp: removing('KeyUp'),
    unRegisterKeys: removing('Escape', 'ArrowRight', 'ArrowLeft'),
    unRegisterAll: removing('KeyDown', 'KeyUp', 'Escape', 'ArrowRight', 'ArrowLeft'),
    propagateKeyboardEvent(name: 'KeyDown' | 'KeyUp', event: KeyboardEvent): void {
      tellAll(this, keyLists(this)[name], event)
    },
    /** Of several that wait for Escape, only the last one answers: the window on top closes first. */
    propagateKeyDownSpecificKeyEvent(event: KeyboardEvent): void {
      tellAll(this, keyLists(this).KeyDown, event)
      const last = own(keyLists(this).specificKeysKeyDown, event.key)?.at(-1)
      if (!last?.listener) return
      event.preventDefault()
      last.listener()
    },
  },
  init(instance, { eventsManager }) {
    eventsManager.on('windowKeyDown', (event: KeyboardEvent) => instance.$call('propagateKeyDownSpecificKeyEvent', event))
    eventsManager.on('windowKeyUp', (event: KeyboardEvent) => instance.$call('propagateKeyboardEvent', 'KeyUp', event))
  },
})
