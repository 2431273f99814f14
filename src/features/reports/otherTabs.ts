// The visitor may choose anew in another tab or window. When he returns to this one, it follows.
import { currentPolicy } from '../../helpers/visitor/consent'

export function followOtherTabs(window: Window): void {
  const { document, consentPolicyManager } = window
  if (!consentPolicyManager) return
  const read = (): string => JSON.stringify(currentPolicy(window))
  let known = read()
  const compare = (): void => {
    if (read() === known) return
    const detail = consentPolicyManager.getCurrentConsentPolicy()
    document.dispatchEvent(new CustomEvent('consentPolicyChanged', { bubbles: true, detail }))
  }
  document.addEventListener('consentPolicyChanged', () => {
    known = read()
  })
  document.addEventListener('visibilitychange', compare)
  window.addEventListener('focus', compare)
}
