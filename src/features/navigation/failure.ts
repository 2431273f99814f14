// Shows a notice if the next page couldn't be loaded, with a button to try again. The current page stays.
import { removeNotice, showNotice } from '../../helpers/visitor/notice'

const ID = 'quv-failed-navigation'

/** Shows the notice. Without `tryAgain`, removes it. */
export function offerAnotherTry(document: Document | undefined, tryAgain: (() => void) | null): void {
  if (!document) return
  if (!tryAgain) return removeNotice(document, ID)
  const button = showNotice(document, ID, 'This page didn’t load.', tryAgain)
  // After a second failure, visitors who use the keyboard find the focus on the button again.
  if (document.activeElement === document.body) button.focus()
}
