// Keyboard and focus: the order of Tab, keys that click, and dialogs that keep the focus.
import { defineMixin } from './defineComponent'

export const addFocusRingClass = (element: Element): void => element.classList.add('focus-ring')

/** Whole number in the attribute, else what the browser says. */
const tabIndexOf = (element: HTMLElement): number =>
  Number.parseInt(element.getAttribute('tabindex') ?? '', 10) || element.tabIndex

/** In the order of the Tab key: numbered elements first, then all others as they stand. */
export function getTabbaleElements(root: Element, includeNegative = false): HTMLElement[] {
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

  const candidates = root.querySelectorAll<HTMLElement>('input,select,a[href],textarea,button,[tabindex]')
  const all = [...candidates].filter(isReachable)
  const numbered = all.filter(tabIndexOf).sort((a, b) => tabIndexOf(a) - tabIndexOf(b))
  return [...numbered, ...all.filter(element => !tabIndexOf(element))]
}

const clickBy =
  (key: string) =>
  (event: KeyboardEvent, target = event.target as HTMLElement): void => {
    if (event.key !== key) return
    event.preventDefault()
    event.stopPropagation()
    target.click()
  }
const activateByEnterButton = clickBy('Enter')
const activateBySpaceButton = clickBy(' ')
export const keyboardInteractions = {
  activateByEnterButton,
  activateBySpaceButton,
  activateBySpaceOrEnterButton(event: KeyboardEvent): void {
    activateByEnterButton(event)
    activateBySpaceButton(event)
  },
}

/** `preventTabbingOut` on the root's key-down keeps the focus inside the component. */
export const cyclicTabbingMixin = defineMixin({
  preventTabbingOut(event: KeyboardEvent) {
    if (event.key !== 'Tab') return
    event.stopPropagation()
    const order = getTabbaleElements(this.refs[''])
    const [end, next] = event.shiftKey ? [order[0], order.at(-1)] : [order.at(-1), order[0]]
    // A dialog that has just opened has the focus itself.
    if (order.length && ![end, this.refs['']].includes(document.activeElement)) return
    event.preventDefault()
    next?.focus()
  },
})
