// Keeps the visitor's place. Who rests on the page goes on seeing what he sees, whatever changes above it. Who has pressed
// something sees the answer, and still what he has pressed. Who scrolls is left to the browser.
import { decoded } from '../helpers/addresses/address'
import { coveredHeight } from './covered'
import { holdWindow, isHeldByOthers } from './holders'
import { BACKGROUNDS, depthOf, isCovered, isInSight, isThere, noteSeen, type Seen, topOf } from './sight'
import { followVisitor, isAwaiting, type Press } from './visitor'

/**
 * What it returns is called after each layout of ours. Of those that the browser does, this hears before they are drawn.
 */
export function keepPlace(window: Window): () => void {
  const { document } = window
  const { documentElement: root } = document
  let seen: Seen | undefined
  let release: (() => void) | undefined
  let { lang, clientWidth } = root

  const visitor = followVisitor(window, look)
  /** Notes what he sees now. */
  function look(): void {
    const named = visitor.hasActed ? null : placeInAddress(window)
    const isWaiting = isAwaiting(visitor)
    seen = visitor.isMoving || !window.scrollY ? undefined : noteSeen(window, named ?? fieldInUse(document))
    isKept = seen !== undefined && (visitor.hasActed || named !== null)
    if (isKept || isWaiting) release ??= holdWindow(document)
    else release = void release?.()
    if (isWaiting) watch()
  }
  let isKept = false

  /** Brings him back to what he saw. */
  function keep(): void {
    if (visitor.isMoving || isHeldByOthers(document, release)) return
    // Who reads in the middle of the page goes on there in another language. He awaits no answer in another place.
    if (root.lang !== lang) visitor.press = undefined
    const { scrollY } = window
    const isCut = isBelowEnd(window, visitor.stands)
    // The browser has moved the window already if the page has become too short.
    const stood = isCut ? visitor.stands : scrollY
    const place = isAwaiting(visitor)
      ? placeAfter(visitor.press!, window, stood, isCut)
      : stood + ((isKept && seen?.way()) || 0)
    if (Math.abs(place - scrollY) >= 1) visitor.keep(place - scrollY)
  }
  function settle(): void {
    keep()
    look()
  }

  // An answer can open slowly, or leave the page as high as it was. So each frame after a press is looked at: a new observer
  // reports once, after the layout of the frame, and before that is drawn.
  const frames = new ResizeObserver(() => {
    frames.disconnect()
    if (!isAwaiting(visitor)) return look()
    keep()
    requestAnimationFrame(watch)
  })
  const watch = (): void => frames.observe(root)

  const changes = new ResizeObserver(settle)
  for (const box of [document.body, document.getElementById('SITE_PAGES')]) if (box) changes.observe(box)

  // Who turns his phone in the middle of a text reads on there.
  window.addEventListener('resize', () => {
    // Unlike the window's, its size stays while two fingers make the page larger.
    if (root.clientWidth === clientWidth) return
    clientWidth = root.clientWidth
    if (seen) visitor.keep(seen.wayInOtherWidth())
    look()
  })
  const sheet = document.createElement('style')
  sheet.textContent = `${BACKGROUNDS}{overflow-anchor:none}`
  document.head.append(sheet)
  look()
  return settle
}

/**
 * Where the window belongs while the answer to a press is awaited. That may move all but what was pressed: where only one
 * answer of a list is open, a long one that closes above would take the pressed question out of sight.
 */
function placeAfter(press: Press, window: Window, stood: number, isCut: boolean): number {
  const { element, depth, last } = press
  const now = isThere(element) ? depthOf(element) : undefined
  let place = stood
  // After "Load more", code often empties the list until the longer one has come.
  if (now !== undefined && press.isMoved && now >= depth) {
    press.isMoved = false
    place = press.stood
  } else if (now !== undefined && now < last) {
    const before = topOf(element) + window.scrollY - stood + last - now
    if (before >= 0 && before < window.innerHeight && isCovered(element)) place += now - last
  }
  if (now !== undefined) press.last = now
  if (isCut || place < stood) press.isMoved = true
  return place
}

/** On screens with 1.25 pixels to a point, a page ends at a fraction, which its height doesn't tell. */
const isBelowEnd = ({ document }: Window, scrollY: number): boolean =>
  scrollY > document.documentElement.scrollHeight - document.documentElement.clientHeight + 1

/** Who writes looks at his field. */
function fieldInUse(document: Document): HTMLElement | null {
  const field = document.querySelector<HTMLElement>('#SITE_PAGES :is(input, textarea):focus')
  return field && isInSight(field) ? field : null
}

/** The place that the address names, if the window begins with it. After Back or a reload it may stand elsewhere. */
function placeInAddress(window: Window): HTMLElement | null {
  const place = window.document.getElementById(decoded(window.location.hash.slice(1)))
  return place && Math.abs(topOf(place) - coveredHeight(window)) < 2 ? place : null
}
