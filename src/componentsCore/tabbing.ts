// The order of the Tab key, and dialogs that keep the focus.
import { defineMixin } from './defineComponent'

/** The `tabindex` attribute as a number, or else the browser's own value. */
const tabIndexOf = (element: HTMLElement): number =>
  Number.parseInt(element.getAttribute('tabindex') ?? '', 10) || element.tabIndex

const CONTROLS = 'input,select,a[href],textarea,button,[tabindex]'
/** The Tab key goes through them, from one of their own controls to the next. */
const FRAMES_AND_PLAYERS = 'iframe,audio[controls],video[controls]'
export const ALL_STOPS = `${CONTROLS},${FRAMES_AND_PLAYERS}`

/** The elements that the Tab key reaches, in its order: those with a positive `tabindex` first, then all others. */
export function getTabbaleElements(root: Element, includeNegative = false, wanted = CONTROLS): HTMLElement[] {
  const isInside = new Map<Element, boolean>()
  const isDisplayed = (element: Element | null): boolean => {
    if (!element || element === document.documentElement) return true
    const known = isInside.get(element)
    if (known !== undefined) return known
    const isSo = getComputedStyle(element).display !== 'none' && isDisplayed(element.parentElement)
    isInside.set(element, isSo)
    return isSo
  }
  const isReachable = (element: HTMLElement): boolean =>
    (includeNegative || tabIndexOf(element) >= 0) &&
    !(element as HTMLInputElement).disabled &&
    (element as HTMLInputElement).type !== 'hidden' &&
    getComputedStyle(element).visibility !== 'hidden' &&
    isDisplayed(element)

  const candidates = root.querySelectorAll<HTMLElement>(wanted)
  const all = [...candidates].filter(isReachable)
  const numbered = all.filter(tabIndexOf).sort((a, b) => tabIndexOf(a) - tabIndexOf(b))
  return [...numbered, ...all.filter(element => !tabIndexOf(element))]
}

/** Keeps the focus inside a component: call `preventTabbingOut` on `keydown` of its root element. */
export const cyclicTabbingMixin = defineMixin({
  preventTabbingOut(event: KeyboardEvent) {
    if (event.key !== 'Tab') return
    event.stopPropagation()
    const order = getTabbaleElements(this.refs[''], false, ALL_STOPS)
    const [end, next] = event.shiftKey ? [order[0], order.at(-1)] : [order.at(-1), order[0]]
    // Only at the ends of the order must the focus jump, and only the browser knows where a player ends. A dialog that has
    // just opened has the focus on its root.
    const ends = [this.refs[''], !end?.matches(FRAMES_AND_PLAYERS) && end]
    if (order.length && !ends.includes(document.activeElement)) return
    event.preventDefault()
    next?.focus()
  },
})
