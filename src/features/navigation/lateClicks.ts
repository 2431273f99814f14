// Clicks that were meant for what stood there before.
import { isSecondClick } from '../../componentsCore/secondClick'
import { nextTask } from '../../frames/nextTask'

/**
 * Many visitors tap or click twice. The second click means what the first one has met, not what has come to its place
 * since: a link or a text of the next page, or the link below a closed popup.
 */
export function ignoreSecondClick(window: Window | undefined): void {
  const first = window?.event
  if (first?.type !== 'click' || !(first.target instanceof Element)) return
  const met = first.target.closest('a, button, [role=button]') ?? first.target
  const check = (event: MouseEvent): void => {
    if (!isSecondClick(event) || met.contains(event.target as Node)) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  // On a text, pressing the button the second time would select a word.
  for (const type of ['mousedown', 'click'] as const) {
    window!.addEventListener(type, check, { capture: true, once: true })
  }
}

/** For so many milliseconds after a page was drawn, slow phones may still tell of taps from before. */
const LATE_TAPS = 1000
/** In milliseconds: so long a slow phone needs for the first frame of a page. */
const DRAWING = 300

/**
 * Who sees nothing happen taps again. A slow phone tells of this tap only once the next page stands, where it would open
 * whatever has come to its place.
 */
export function ignoreEarlierTaps(window: Window, pageId = ''): void {
  let shown = Infinity
  // The finger may already be down.
  let began = 0
  const note = (event: PointerEvent): void => void (began = event.timeStamp)
  window.requestAnimationFrame(() => {
    // The next task tells when the frame is there, but a busy browser may tell of taps on it before.
    shown = performance.now() + DRAWING
    void nextTask().then(() => (shown = Math.min(shown, performance.now())))
  })
  const check = (event: MouseEvent): void => {
    const isOnPage = window.document.getElementById(pageId)?.contains(event.target as Node)
    // Clicks by key have no detail.
    if (!event.isTrusted || !event.detail || !isOnPage || began > shown) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  window.addEventListener('pointerdown', note, true)
  window.addEventListener('click', check, true)
  setTimeout(() => {
    window.removeEventListener('pointerdown', note, true)
    window.removeEventListener('click', check, true)
  }, LATE_TAPS)
}
