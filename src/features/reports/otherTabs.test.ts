/*
 * Checks that a consent policy changed elsewhere is announced on this tab's document when the
 * visitor returns. A bare event target stands in for the window, and its consent manager reads
 * `details` at each call, so reassigning that variable plays the other tab.
 */
import { expect, test } from 'vitest'
import { followOtherTabs } from './otherTabs'

test('who has withdrawn his consent in another tab finds that this one follows', () => {
  let details = { defaultPolicy: true, policy: { essential: true, analytics: true } }
  const heard: unknown[] = []
  const document = new EventTarget()
  document.addEventListener('consentPolicyChanged', event => heard.push((event as CustomEvent).detail))
  const consentPolicyManager = { getCurrentConsentPolicy: () => details }
  const window = Object.assign(new EventTarget(), { document, consentPolicyManager }) as unknown as Window
  followOtherTabs(window)
  // Fires both events of a return, yet one change must be announced only once.
  const comeBack = (): void => {
    document.dispatchEvent(new Event('visibilitychange'))
    window.dispatchEvent(new Event('focus'))
  }
  comeBack()
  expect(heard).toEqual([])
  details = { defaultPolicy: false, policy: { essential: true, analytics: false } }
  comeBack()
  expect(heard).toEqual([details])
})
