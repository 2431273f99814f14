/** Moves the focus. Elements that normally can't be focused get a tabindex for this. */
export function giveFocus(element: HTMLElement, options: FocusOptions): void {
  element.focus(options)
  if (element === element.ownerDocument.activeElement) return
  element.tabIndex = -1
  element.style.outline = 'none'
  element.focus(options)
  element.onblur = () => element.removeAttribute('tabindex')
}
