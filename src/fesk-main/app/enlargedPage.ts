// Galleries and open pictures take fingers that go sideways. Who has enlarged the page wants to look around with them.

/** What counts swipes (see `componentsCore/gestures.ts`). */
const SWIPED = '[style*="pan-y pinch-zoom"]'

export function leaveFingersWhenEnlarged({ document, visualViewport }: Window): void {
  if (!visualViewport) return
  const isEnlarged = (): boolean => document.documentElement.clientWidth > 1.02 * visualViewport.width
  const sheet = document.createElement('style')
  document.head.append(sheet)
  visualViewport.addEventListener('resize', () => {
    sheet.textContent = isEnlarged() ? `${SWIPED}{touch-action:auto !important}` : ''
  })
  // Some browsers also tell the page of a finger that moves the view. It would count as a swipe.
  const hide = (event: TouchEvent): void => {
    if (isEnlarged() && (event.target as Element).closest?.(SWIPED)) event.stopPropagation()
  }
  document.addEventListener('touchend', hide, { capture: true, passive: true })
}
