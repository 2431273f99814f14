// Shows a notice if the next page couldn't be loaded, with a button to try again. The current page stays.
import type { TranslateLabel } from '../../view-model/site/languages'

const ID = 'quv-failed-navigation'

/**
 * Shows the notice. Without `tryAgain`, removes it. Notices have a file of their own, which the page loads early: they
 * also tell that this code is missing.
 */
export async function offerAnotherTry(
  document: Document | undefined,
  tryAgain: (() => void) | null,
  translate: TranslateLabel,
): Promise<void> {
  if (!document) return
  const { removeNotice, showNotice } = await import('../../helpers/visitor/notice')
  if (!tryAgain) return removeNotice(document, ID)
  const button = showNotice(document, ID, {
    text: translate('AriaLabels', 'Navigation_Failed', 'This page didn’t load.'),
    label: translate('AriaLabels', 'Navigation_Try_Again', 'Try again'),
    tryAgain,
  })
  // After a second failure, visitors who use the keyboard find the focus on the button again.
  if (document.activeElement === document.body) button.focus()
}
