// Keeps what the visitor reads at its place in the window, while something above it changes: a list that site code
// fills, a headline that a script rotates, or a translation. Browsers don't do this for components that the layout moves.
import { decoded } from '../../helpers/addresses/address'
import type { MeasureMap } from '../../layout/measures'

/** For so many milliseconds after a click, what changes is the answer to it, such as a longer text after "Read more". */
const ANSWER = 3000
/** The same while he doesn't scroll. After that he reads, and a headline that changes above is no answer. */
const LATE_ANSWER = 10_000
/** Milliseconds without an event after which nobody scrolls. */
const REST = 200
/** The same before the browser says that the scrolling has ended: slow phones pause between two events. */
const LONGEST_PAUSE = 1500

type LastRun = Pick<MeasureMap, 'absoluteTop' | 'height'>
/** Notes where the components of the last run are that the visitor sees. What it returns is called after the next one. */
export type HoldPlace = (last: LastRun) => () => void

export function placeHolder(document: Document): HoldPlace {
  const window = document.defaultView!
  const visitor = followVisitor(window)
  return last => {
    // Who has come for a place on the page waits there for the rest.
    const named = !visitor.hasActed && window.scrollY > 0 && placeInAddress(document)
    if (named) return hold(visitor, [named])
    if (!isReading(visitor)) return () => {}
    // Who writes looks at his field.
    const field = document.querySelector<HTMLElement>('#SITE_PAGES :is(input, textarea):focus')
    if (field && isInSight(field)) return hold(visitor, [field])
    return isWaiting(visitor) ? holdPressed(visitor) : hold(visitor, componentsInSight(document, last))
  }
}

// ---- What the visitor does

interface Visitor {
  window: Window
  /** When the page was scrolled last, and after how many milliseconds without an event it rests. */
  scrolled: number
  rest: number
  /** Whether he has done anything since he came, or came back. */
  hasActed: boolean
  /** When he clicked last. */
  clicked: number
  pressed?: HTMLElement | null
  /** How far down the page the pressed thing was. */
  depth: number
  /** Where he was before the answer to his click moved the page. */
  left?: number | undefined
  /** Where this code has left the page. The event for that is none of the visitor's. */
  own: number
}

function followVisitor(window: Window): Visitor {
  const { document } = window
  const never = -Infinity
  const hasActed = isReader(window)
  const visitor: Visitor = { window, scrolled: never, rest: REST, hasActed, clicked: never, depth: 0, own: -1 }
  const noteScroll = (): void => {
    visitor.left = undefined
    visitor.scrolled = performance.now()
    visitor.rest = 'onscrollend' in window ? LONGEST_PAUSE : REST
  }
  const noteClick = ({ target }: Event): void => {
    visitor.left = undefined
    // Drawings have no offsets.
    const pressed = target instanceof Element ? target.closest<HTMLElement>(':not(svg, svg *)') : null
    visitor.pressed = pressed
    if (pressed) visitor.depth = depthOf(visitor, pressed)
    // A popup was the answer to the click before, and a click in it doesn't change the page behind.
    visitor.clicked = pressed?.closest('[aria-modal]') ? -Infinity : performance.now()
  }
  document.addEventListener('scroll', () => window.scrollY !== visitor.own && noteScroll(), { passive: true })
  document.addEventListener('scrollend', () => (visitor.rest = REST))
  // `animatedScrollTo` sends this. The browser itself tells of a glide only a frame later, and a jump would end it.
  window.addEventListener('pageglide', () => {
    noteScroll()
    // Whom a link has led to another place has his answer.
    visitor.clicked = -Infinity
  })
  const early = { capture: true, passive: true }
  for (const type of ['click', 'change']) window.addEventListener(type, noteClick, early)
  for (const type of ['wheel', 'pointerdown', 'keydown', 'popstate'])
    window.addEventListener(type, () => (visitor.hasActed = type !== 'popstate'), early)
  return visitor
}

/**
 * Whether the visitor already reads further down: he has scrolled before this code came, or a link has led him to a text
 * (`#:~:text=`, which scripts never see).
 */
function isReader({ performance, location, scrollY }: Window): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[]
  return scrollY > 0 && !location.hash && visit?.type === 'navigate'
}

/**
 * After Back or a reload, the page is at its old place once its texts are as long as before. And who scrolls doesn't
 * notice, but would be stopped.
 */
const isReading = ({ window, left, hasActed, scrolled, rest }: Visitor): boolean =>
  (window.scrollY > 0 || left !== undefined) && hasActed && performance.now() - scrolled > rest

/** Whether what changes may be the answer to a click. Who doesn't scroll waits longer for it. */
const isWaiting = ({ clicked, scrolled, left }: Visitor): boolean =>
  left !== undefined || performance.now() - clicked < (clicked > scrolled ? LATE_ANSWER : ANSWER)

// ---- How the page stays

/** Notes where the elements are. What it returns brings them back there. */
function hold(visitor: Visitor, elements: HTMLElement[]): () => void {
  const { window } = visitor
  const before = elements.map(element => [element, topOf(element)] as const)
  return () => {
    const ways = before.filter(([element]) => isDrawn(element)).map(([element, top]) => topOf(element) - top)
    // Where something in the window has stayed, such as the column beside a list, the page stays, too.
    const way = ways.reduce((least, one) => (Math.abs(one) < Math.abs(least) ? one : least), ways[0] ?? 0)
    if (Math.abs(way) < 1) return
    window.scrollBy({ top: way, behavior: 'instant' })
    visitor.own = window.scrollY
  }
}

/**
 * The answer to a click may move all but what was pressed. Where only one answer of a list is open, a long one that closes
 * above would take the pressed question out of the window.
 */
function holdPressed(visitor: Visitor): () => void {
  const { window, pressed } = visitor
  const { scrollY } = window
  const stay = hold(visitor, pressed && isInSight(pressed) ? [pressed] : [])
  return () => {
    const shown = pressed && isDrawn(pressed) ? pressed : undefined
    const { left, own, depth } = visitor
    // After "Load more", code often empties the list until the longer one has come.
    if (shown && left !== undefined && scrollY === own && depthOf(visitor, shown) >= depth) {
      window.scrollTo({ top: left, behavior: 'instant' })
      visitor.left = undefined
    } else {
      if (shown && topOf(shown) < 0) stay()
      // A page that has become too short moves, too.
      if (window.scrollY !== scrollY) visitor.left ??= scrollY
    }
    if (window.scrollY !== scrollY) visitor.own = window.scrollY
  }
}

// ---- What the visitor sees

/** None if something that he saw has made room for something else, such as the next step of a form: that must be seen. */
function componentsInSight(document: Document, { absoluteTop, height }: LastRun): HTMLElement[] {
  const { scrollY, innerHeight } = document.defaultView!
  const page = document.getElementById('SITE_PAGES')
  const start = endOfHeader(document)
  const drawn: HTMLElement[] = []
  const seen: HTMLElement[] = []
  const unseen: HTMLElement[] = []
  for (const [id, top = 0] of Object.entries(absoluteTop)) {
    const element = document.getElementById(id)
    // A closed menu of phones has a place behind the page, too.
    if (element && !page?.contains(element)) continue
    // A text has its new height already, so the last one tells.
    const wasSeen = top + (height[id] ?? 0) > scrollY + start
    if (element && isDrawn(element)) {
      drawn.push(element)
      if (wasSeen) seen.push(element)
      else if (height[id]) unseen.push(element)
    } else if (height[id] && wasSeen && top >= scrollY && top < scrollY + innerHeight) return []
  }
  // What reaches into the window from above may show more there, such as an application that nobody hears clicks in. A
  // container may have grown above the window, so only what is in it counts. What has become so short that it left the
  // window comes back with what is below it.
  const reachesIn = (element: HTMLElement): boolean =>
    topOf(element) < 0 &&
    element.getBoundingClientRect().bottom > start &&
    !staysInWindow(element) &&
    !drawn.some(other => other !== element && element.contains(other))
  // Hidden slides can be higher than their slide show.
  const isHidden = (element: HTMLElement): boolean => unseen.some(other => other.contains(element))
  return seen.filter(element => (isInSight(element) || reachesIn(element)) && !isHidden(element))
}

/** Nobody sees what is behind a header that stays. */
function endOfHeader(document: Document): number {
  const header = document.getElementById('SITE_HEADER')
  return header && staysInWindow(header) ? Math.max(0, header.getBoundingClientRect().bottom) : 0
}

/** The place that the address names, if the window begins with it. After Back or a reload it may stand elsewhere. */
function placeInAddress(document: Document): HTMLElement | null {
  const place = document.getElementById(decoded(document.location.hash.slice(1)))
  const room = Number.parseFloat(document.documentElement.style.scrollPaddingTop) || 0
  return place && Math.abs(topOf(place) - room) < 2 ? place : null
}

const topOf = (element: Element): number => element.getBoundingClientRect().top
const depthOf = ({ window }: Visitor, element: Element): number => topOf(element) + window.scrollY
const isDrawn = (element: Element): boolean => element.getClientRects().length > 0
/** Whether the element begins in the window, and moves with the page. */
const isInSight = (element: HTMLElement): boolean => {
  const top = topOf(element)
  return top >= 0 && top < element.ownerDocument.defaultView!.innerHeight && !staysInWindow(element)
}

/** Whether the element, or one around it, keeps its place in the window while the page scrolls. */
function staysInWindow(element: HTMLElement): boolean {
  const { offsetParent } = element
  return offsetParent ? staysInWindow(offsetParent as HTMLElement) : element !== element.ownerDocument.body
}
