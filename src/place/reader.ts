// Keeps the visitor's place. Who rests on the page goes on seeing what he sees, whatever changes above it. Who has pressed
// something sees the answer, and still what he has pressed. Who scrolls is left to the browser.
import { decoded } from '../helpers/addresses/address'
import { addSheet } from '../helpers/look/addSheet'
import { coveredHeight } from './covered'
import { holdWindow, isHeldByOthers } from './holders'
import { leaveRoom } from './room'
import { BACKGROUNDS, depthOf, isCovered, isInSight, isOnPage, noteSeen, type Seen, topOf } from './sight'
import { followVisitor, isAwaiting, type Press } from './visitor'

/**
 * What it returns is called after each layout of ours. Of those that the browser does, this hears before they are drawn.
 */
export function keepPlace(window: Window): () => void {
  const { document } = window
  const { documentElement: root } = document
  const visitor = followVisitor(window, look)
  let seen: Seen | undefined
  /** Whether he stays with that. Who hasn't done anything yet is still brought to his place. */
  let isKept = false
  let release: (() => void) | undefined
  let { lang, clientWidth } = root

  /** Notes what he sees now. A film in full screen covers the page, and he comes back to what he saw before. */
  function look(): void {
    if (document.fullscreenElement) return
    // At the page's top there is nothing to keep, and the browser needn't lay out the page for it.
    const isAway = visitor.stands > 0 && !visitor.isMoving
    const named = isAway && !visitor.hasActed ? placeInAddress(window) : null
    seen = isAway ? noteSeen(window, named ?? fieldInUse(document)) : undefined
    // Until our layout comes, the browser holds what he reads, if it knows where that begins.
    if (isAway && visitor.hasActed) leaveRoom(window)
    isKept = seen !== undefined && (visitor.hasActed || named !== null)
    lang = root.lang
    // The browser, too, keeps in its place what is read. But a filter or another order of a list can take that to the
    // list's other end, and the page would go there.
    if (!isAwaiting(visitor)) return void (release = void release?.())
    release ??= holdWindow(document)
    watch()
  }

  /** Brings him back to what he saw. */
  function keep(): void {
    // Who reads in the middle of the page goes on there in another language. He awaits no answer in another place.
    if (root.lang !== lang) visitor.press = undefined
    const isWaiting = isAwaiting(visitor)
    const isFree = !document.fullscreenElement && !isHeldByOthers(document, release)
    if (visitor.isMoving || !(isKept || isWaiting) || !isFree) return
    const { scrollY } = window
    const { stands } = visitor
    // A page that has become too short moves the window, too.
    const isCut = isBelowEnd(window, stands)
    const place = isWaiting ? placeAfter(visitor.press!, window, isCut ? stands : scrollY, isCut) : stands + seen!.way()
    const way = place - scrollY
    if (Math.abs(way) < 1) {
      // The browser may have done it. That was no scrolling of his.
      if (!isWaiting) visitor.stands = scrollY
      // Otherwise it holds on to something else, or a script has scrolled the page.
    } else if (isWaiting || isCut || Math.abs(scrollY - stands) < 1) visitor.keep(way)
  }
  const settle = (): void => {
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
    if (root.clientWidth === clientWidth || document.fullscreenElement) return
    clientWidth = root.clientWidth
    if (seen) visitor.keep(seen.wayInOtherWidth())
    look()
  })
  addSheet(document, `${BACKGROUNDS}{overflow-anchor:none}`)
  look()
  return settle
}

/**
 * Where the window belongs while the answer to a press is awaited. That may move all but what was pressed: where only one
 * answer of a list is open, a long one that closes above would take the pressed question out of sight.
 */
function placeAfter(press: Press, window: Window, stood: number, isCut: boolean): number {
  const { element, depth, last } = press
  const now = isOnPage(element) ? depthOf(element) : undefined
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
