// Helpers for the keyboard: keys that click, and the mark of what has the focus.

export const addFocusRingClass = (element: Element): void => element.classList.add('focus-ring')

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
