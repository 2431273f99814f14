// Shows a notice if the next page couldn't be loaded, with a button to try again. The current page stays.
import { layers } from '../../helpers/look/layers'
import type { TranslateLabel } from '../../view-model/site/languages'

const place =
  `position:fixed;bottom:24px;left:50%;translate:-50%;z-index:${layers.notices};display:flex;align-items:center;` +
  'gap:16px;box-sizing:border-box;max-width:calc(100vw - 32px);padding:12px 16px;border-radius:4px;' +
  'font:16px sans-serif;color:#fff;background:#222;box-shadow:0 0 0 1px #fff6'
const ID = 'quv-failed-navigation'
const look =
  'flex:none;padding:8px 12px;border:1px solid;border-radius:4px;font:inherit;color:inherit;' +
  'background:none;cursor:pointer'

/** Shows the notice. Without `tryAgain`, removes it. */
export function offerAnotherTry(
  document: Document | undefined,
  tryAgain: (() => void) | null,
  translate: TranslateLabel,
): void {
  document?.getElementById(ID)?.remove()
  if (!document || !tryAgain) return
  const notice = document.createElement('div')
  const button = document.createElement('button')
  notice.id = ID
  notice.setAttribute('role', 'alert')
  notice.style.cssText = place
  button.style.cssText = look
  button.textContent = translate('AriaLabels', 'Navigation_Try_Again', 'Try again')
  button.onclick = tryAgain
  notice.append(translate('AriaLabels', 'Navigation_Failed', 'This page didn’t load.'), button)
  document.body.append(notice)
  // After a second failure, visitors who use the keyboard find the focus on the button again.
  if (document.activeElement === document.body) button.focus()
}
