// Tells the visitor that the next page couldn't be loaded, with a button to try again. The page that is shown stays.
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'

const failedNavigation = input('NavigationBaseAspect/failedNavigation')
const place = 'position:fixed;bottom:24px;left:50%;translate:-50%;z-index:2147483647;display:flex;align-items:center;gap:16px;' +
  'box-sizing:border-box;max-width:calc(100vw - 32px);padding:12px 16px;border-radius:4px;font:16px sans-serif;color:#fff;background:#222'
const look = 'flex:none;padding:8px 12px;border:1px solid;border-radius:4px;font:inherit;color:inherit;background:none;cursor:pointer'

function noticeIn(document: Document, tryAgain: () => void): HTMLElement {
  const notice = document.createElement('div')
  const button = document.createElement('button')
  notice.setAttribute('role', 'alert')
  notice.style.cssText = place
  button.style.cssText = look
  button.textContent = 'Try again'
  button.onclick = tryAgain
  notice.append('This page didn’t load.', button)
  document.body.append(notice)
  // After a second failure, visitors who use the keyboard find the focus on the button again.
  if (document.activeElement === document.body) button.focus()
  return notice
}

/** `end` ends the failed navigation, and returns a function that starts it again. */
export function offerAnotherTry(site: ViewerSite, end: (failed: NavigationInfo) => () => void): void {
  let notice: HTMLElement | undefined
  site.$watch(failedNavigation, () => {
    notice?.remove()
    const [failed, window] = [site.$read(failedNavigation), site.$read(windowObject)]
    if (!failed) return
    const tryAgain = end(failed)
    notice = window && noticeIn(window.document, tryAgain)
  })
}
