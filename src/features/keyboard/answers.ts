// Passes key events to registered components, wherever the focus is.
import { isOutsidePage } from '../../helpers/look/outsidePage'
import { isComposing } from '../../helpers/visitor/composing'
import { detectedBrowser } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { Registered } from '../pointer'
import type { Kind } from '.'

const handledKeys = ['ArrowRight', 'ArrowLeft', 'Escape', 'Enter', ' ']
function addKeyListener(site: ViewerSite, kind: Kind, component: Registered): void {
  const { id } = component.props
  const listener = component[kind.startsWith('Key') ? `on${kind}` : `on${kind}Key`]
  // A component that registers again becomes the last one.
  site.$runInBatch(() => {
    removeKeyListener(site, kind, id)
    const watcher = kind === 'Escape' ? watchBack(site, component) : undefined
    site.setKeyListener(kind, id, { listener, leavesKeys: component['leavesKeys'], watcher })
  })
}
function removeKeyListener(site: ViewerSite, kind: Kind, id: string): void {
  site.$model.WindowKeyboardEventAspect.registeredCompIds[kind][id]?.watcher?.destroy()
  site.setKeyListener(kind, id, undefined)
}
/**
 * Lets Back close a layer with the prop `closesByBack`, which has no entry in the history. Only on Android: elsewhere this
 * is another way for Escape, and would close the layer behind a window of the owner's tools.
 */
function watchBack(site: ViewerSite, component: Registered & { props: { closesByBack?: boolean } }) {
  const isWanted = component.props.closesByBack && site.$read(detectedBrowser).os.android
  if (!isWanted || !('CloseWatcher' in window)) return undefined
  return Object.assign(new CloseWatcher(), { onclose: () => component['onEscapeKey']() })
}
const registering = (kind: Kind) =>
  function (this: ViewerSite, component: Registered): void {
    addKeyListener(this, kind, component)
  }
const removing = (...kinds: Kind[]) =>
  function (this: ViewerSite, { props }: Registered): void {
    this.$runInBatch(() => kinds.forEach(kind => removeKeyListener(this, kind, props.id)))
  }

const fields = 'input, select, textarea, [contenteditable]:not([contenteditable=false])'
/**
 * Whether a key belongs to something else: to a field, to a link or button of another component, or to the browser,
 * like Alt with an arrow. Escape also works in fields.
 */
function isBusy({ key, target, altKey, ctrlKey, metaKey }: KeyboardEvent, id: string): boolean {
  if (altKey || ctrlKey || metaKey) return true
  if (!(target instanceof Element)) return false
  // Windows of the owner's tools lie above ours, and close alone.
  if (key === 'Escape') return isOutsidePage(target)
  const isElsewhere = !document.getElementById(id)?.contains(target)
  return Boolean(target.closest(fields) || (isElsewhere && target.closest('a[href], button, summary, [role=button]')))
}

function tell(site: ViewerSite, kind: Kind, event: KeyboardEvent, select = (ids: string[]): string[] => ids): void {
  const listeners = site.$model.WindowKeyboardEventAspect.registeredCompIds[kind]
  tellEach(site, select(Object.keys(listeners)), id => {
    const { listener, leavesKeys } = listeners[id]!
    if (!listener || isBusy(event, id)) return
    if (!leavesKeys) event.preventDefault()
    listener(kind.startsWith('Key') ? event : undefined)
  })
}

export const registerToKeyDown = registering('KeyDown')
export const registerToKeyUp = registering('KeyUp')
export const registerToEscapeKey = registering('Escape')
export const registerToArrowLeftKey = registering('ArrowLeft')
export const registerToArrowRightKey = registering('ArrowRight')
export function registerToKeyDownWithFocus(this: ViewerSite, component: Registered, element: HTMLElement): void {
  element.addEventListener('focus', () => addKeyListener(this, 'KeyDown', component))
  element.addEventListener('blur', () => removeKeyListener(this, 'KeyDown', component.props.id))
}
export const unRegisterKeyDown = removing('KeyDown')
export const unRegisterKeyUp = removing('KeyUp')
export const unRegisterKeys = removing('Escape', 'ArrowRight', 'ArrowLeft')
export const unRegisterAll = removing('KeyDown', 'KeyUp', 'Escape', 'ArrowRight', 'ArrowLeft')
export function propagateKeyboardEvent(this: ViewerSite, kind: 'KeyDown' | 'KeyUp', event: KeyboardEvent): void {
  if (handledKeys.includes(event.key)) tell(this, kind, event)
}
export function propagateKeyDownSpecificKeyEvent(this: ViewerSite, event: KeyboardEvent): void {
  const { key } = event
  // With Escape, who writes Japanese takes back a word, not the popup around the field.
  if (isComposing(event)) return
  if (handledKeys.includes(key)) tell(this, 'KeyDown', event)
  // Only the component that registered last gets these keys, so that the topmost window closes first.
  if (key === 'Escape' || key === 'ArrowLeft' || key === 'ArrowRight') tell(this, key, event, ids => ids.slice(-1))
}
