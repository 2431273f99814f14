// Galleries and open pictures take fingers that go sideways, and popups keep scrolling to themselves. Who has enlarged
// the page wants to look around with one finger.
import { addSheet } from '../../helpers/look/addSheet'
import { isPageEnlarged } from '../../helpers/visitor/enlarged'

/** What counts swipes (see `componentsCore/gestures.ts`). */
const SWIPED = '[style*="pan-y pinch-zoom"]'
/** In a layer that contains its scrolling, browsers don't move the view either: half of a form is out of reach. */
const FREE = `${SWIPED}{touch-action:auto !important}*{overscroll-behavior:auto !important}`

export function leaveFingersWhenEnlarged(window: Window): void {
  const { document, visualViewport } = window
  if (!visualViewport) return
  const sheet = addSheet(document, '')
  visualViewport.addEventListener('resize', () => {
    const rules = isPageEnlarged(window) ? FREE : ''
    // A pinch is many of these events, and new rules make the browser compute all styles.
    if (sheet.textContent !== rules) sheet.textContent = rules
  })
  // Some browsers also tell the page of a finger that moves the view. It would count as a swipe.
  const hide = (event: TouchEvent): void => {
    if (isPageEnlarged(window) && (event.target as Element).closest?.(SWIPED)) event.stopPropagation()
  }
  document.addEventListener('touchend', hide, { capture: true, passive: true })
}
