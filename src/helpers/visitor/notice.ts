// Notices at the bottom of the window, about things that couldn't be loaded, with a button to try again.
import { layers } from '../look/layers'
import { askAgain } from './patience'
import { loadAnew } from './written'

const LIST = 'quv-notices'
const place =
  `position:fixed;bottom:24px;left:50%;translate:-50%;z-index:${layers.notices};display:grid;gap:8px;` +
  // Beginning in the middle of the window, it would have only half the width.
  'width:max-content;max-width:calc(100vw - 32px)'
const look =
  'display:flex;align-items:center;justify-content:space-between;gap:16px;padding:12px 16px;border-radius:4px;' +
  'font:16px sans-serif;color:#fff;background:#222;box-shadow:0 0 0 1px #fff6'
const buttonLook =
  'flex:none;padding:8px 12px;border:1px solid;border-radius:4px;font:inherit;color:inherit;' +
  'background:none;cursor:pointer'

interface Notice {
  text: string
  /** What the button says. */
  label: string
  tryAgain(): void
}
/** Shows a notice, in place of one with the same id, and returns its button. */
export function showNotice(document: Document, id: string, { text, label, tryAgain }: Notice): HTMLButtonElement {
  removeNotice(document, id)
  const list = document.getElementById(LIST) ?? document.body.appendChild(document.createElement('div'))
  const notice = document.createElement('div')
  const button = document.createElement('button')
  list.id = LIST
  list.style.cssText = place
  notice.id = id
  notice.setAttribute('role', 'alert')
  notice.style.cssText = look
  button.style.cssText = buttonLook
  button.textContent = label
  button.onclick = () => {
    removeNotice(document, id)
    tryAgain()
  }
  notice.append(text, button)
  list.append(notice)
  showOneAtATime(document)
  return button
}

export function removeNotice(document: Document, id: string): void {
  document.getElementById(id)?.remove()
  showOneAtATime(document)
}

/** Of a page that doesn't come, its parts are missing too. One notice says enough, and its button asks for both. */
function showOneAtATime(document: Document): void {
  const notice = document.getElementById(MISSING)
  if (notice) notice.style.display = notice.parentElement!.childElementCount > 1 ? 'none' : 'flex'
}

/** What is missing in each window. */
const missing = new WeakMap<Window, Set<unknown>>()

/** The windows whose missing parts went with an older release. Only a reload brings them. */
const outdated = new WeakSet<Window>()
export const followRelease = (window: Window): void => void outdated.add(window)

/** Shows a notice while anything is missing in the page. */
export function tellOfMissingPart(window: Window, thing: unknown, isMissing: boolean): void {
  const { document } = window
  // Offline, the browser would show a page of its own instead.
  const tryAgain = (): void => (outdated.has(window) && window.navigator.onLine ? loadAnew(window) : askAgain(window))
  const all = missing.get(window) ?? new Set()
  missing.set(window, all)
  if (isMissing) all.add(thing)
  else all.delete(thing)
  if (!all.size) removeNotice(document, MISSING)
  // Each further try that fails leaves the notice as it is, with the focus on its button.
  else if (document.body && !document.getElementById(MISSING))
    showNotice(document, MISSING, { ...lackIn(document), tryAgain })
}
const MISSING = 'quv-missing-part'
/** The server writes the texts in the page's language beside the script that watches the start. */
function lackIn(document: Document): { text: string; label: string } {
  const written = document.querySelector<HTMLElement>('script[data-lack]')?.dataset
  const { lack = 'A part of this page didn’t load.', again = 'Try again' } = written ?? {}
  return { text: lack, label: again }
}
