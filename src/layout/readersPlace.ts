// Keeps what the visitor reads at its place in the window, while something above it changes: a list that site code
// fills, a headline that a script rotates, or a translation. Browsers don't do this for components that the layout moves.
import { decoded } from '../helpers/addresses/address'
import type { MeasureMap } from './measures'
import { isDrawn, isInSight, notePlaces, staysInWindow, topOf } from './sight'

/** For so many milliseconds after a click, what changes is the answer to it, such as a longer text after "Read more". */
const ANSWER = 3000
/** The same while he doesn't scroll. After that he reads, and a headline that changes above is no answer. */
const LATE_ANSWER = 10_000
/** By then most servers have answered, also somebody who has scrolled on at once. */
const SERVER_ANSWER = 1500
/** Milliseconds without an event after which nobody scrolls. */
const REST = 200
/** The same before the browser says that the scrolling has ended: slow phones pause between two events. */
const LONGEST_PAUSE = 1500

/**
 * When something above the window changes its height, the browser keeps what it finds first in the window where it is.
 * That must be what the visitor reads, and not a background that begins with the page, a strip or a box.
 */
const ANCHORS = '#SITE_BACKGROUND,[id$=screenWidthBackground],[id$=bg],[id$=backdrop]{overflow-anchor:none}'

type LastRun = Pick<MeasureMap, 'absoluteTop' | 'height'>
/** Notes where the components of the last run are that the visitor sees. What it returns is called after the next one. */
export type HoldPlace = (last: LastRun) => () => void

export function placeHolder(document: Document): HoldPlace {
  const window = document.defaultView!
  const visitor = followVisitor(window)
  document.head.append(Object.assign(document.createElement('style'), { textContent: ANCHORS }))
  letGoOnPress(visitor)
  const { documentElement: root } = document
  let language = root.lang
  return last => {
    // Who reads in the middle of the page goes on there in another language. He awaits no answer in another place.
    if (root.lang !== language) visitor.clicked = -Infinity
    language = root.lang
    // Who has come for a place on the page waits there for the rest.
    const named = !visitor.hasActed && window.scrollY > 0 && placeInAddress(document)
    if (named) return hold(visitor, [named])
    if (!isReading(visitor)) return () => {}
    // Who writes looks at his field.
    const field = document.querySelector<HTMLElement>('#SITE_PAGES input:focus, #SITE_PAGES textarea:focus')
    if (field && isInSight(field)) return hold(visitor, [field])
    return isWaiting(visitor) ? holdPressed(visitor) : hold(visitor, componentsInSight(document, last, visitor.place))
  }
}

/**
 * The browser, too, keeps in its place what is read. But a filter or another order of a list can take that to the list's
 * other end, and the page would go there. So it holds nothing while the answer to a press is awaited. Who scrolls on, or is
 * led to another place, reads there.
 */
function letGoOnPress(visitor: Visitor): void {
  const { window } = visitor
  const style = window.document.getElementById('SITE_CONTAINER')?.style
  if (!style) return
  let timer = 0
  const hold = (): void => {
    window.clearTimeout(timer)
    style.overflowAnchor = ''
  }
  const letGo = (): void => {
    hold()
    if (visitor.clicked < 0) return
    style.overflowAnchor = 'none'
    timer = window.setTimeout(hold, ANSWER)
  }
  const readOn = (): void => {
    if (!style.overflowAnchor) return
    window.clearTimeout(timer)
    timer = window.setTimeout(hold, visitor.clicked + SERVER_ANSWER - performance.now())
  }
  const early = { capture: true, passive: true }
  for (const type of ['click', 'change']) window.addEventListener(type, letGo, early)
  for (const type of ['wheel', 'touchmove']) window.addEventListener(type, readOn, early)
  window.addEventListener('pageglide', hold)
}

/**
 * The browser lays out responsive sites itself, and some browsers keep there what is read. But what they hold on to may be
 * in the answer that closes, and the pressed question leaves the window. So each frame after a press is looked at.
 */
export function followPressed(window: Window): void {
  if (!('ResizeObserver' in window)) return
  const visitor = followVisitor(window, () => start())
  const isAwaited = (): boolean => visitor.clicked > visitor.scrolled && performance.now() - visitor.clicked < ANSWER
  let settle = (): void => {}
  // A new observer reports once: after the layout of the frame, and before that is drawn.
  const frames = new ResizeObserver(() => {
    frames.disconnect()
    if (!isAwaited()) return
    settle()
    settle = holdPressed(visitor)
    requestAnimationFrame(look)
  })
  const look = (): void => frames.observe(window.document.documentElement)
  const start = (): void => {
    settle = holdPressed(visitor)
    look()
  }
}

/**
 * Who turns his phone in the middle of a text reads on there, though on responsive sites the texts above it have other lines
 * then. Browsers that see to this themselves hold on to what lies over the page's top, such as the banner of free sites.
 */
export function followTurns(window: Window): void {
  const { document } = window
  // Unlike the window's, its size stays while two fingers make the page larger.
  const { documentElement: root } = document
  let width = root.clientWidth
  let timer = 0
  let own = -1
  /** What he reads, and how much of it is above the place `at` in the window. */
  let read: { element: Element; part: number; at: number } | undefined
  const note = (): void => {
    const there = document.elementsFromPoint(root.clientWidth / 2, root.clientHeight / 2) as HTMLElement[]
    // Who writes looks at his field.
    const field = document.querySelector<HTMLElement>('input:focus, textarea:focus')
    const isWriting = field && isInSight(field)
    const element = isWriting ? field : there.find(one => !staysInWindow(one))
    if (!element || !window.scrollY) return void (read = undefined)
    const { top, height } = element.getBoundingClientRect()
    const at = isWriting ? top / root.clientHeight : 0.5
    read = { element, part: (root.clientHeight * at - top) / height, at }
  }
  const noteSoon = (): void => {
    window.clearTimeout(timer)
    timer = window.setTimeout(note, REST)
  }
  document.addEventListener('scroll', () => window.scrollY !== own && noteSoon(), { passive: true })
  document.addEventListener('focusin', noteSoon)
  window.addEventListener('resize', () => {
    if (root.clientWidth === width) return
    width = root.clientWidth
    const { top, height } = read?.element.getBoundingClientRect() ?? {}
    if (!read || !height) return
    window.scrollBy({ top: top! + height * read.part - root.clientHeight * read.at, behavior: 'instant' })
    own = window.scrollY
  })
  note()
}

/**
 * Safari holds nothing in its place when something above it grows, such as a table or an application that comes late.
 * This does it on responsive sites, where no layout run of ours does.
 */
export function followGrowth(window: Window): void {
  const { document } = window
  const page = document.getElementById('SITE_PAGES')
  if (!page || CSS.supports('overflow-anchor', 'auto')) return
  const visitor = followVisitor(window)
  const { documentElement: root } = document
  let { clientWidth: width } = root
  let timer = 0
  let settle = (): void => {}
  // Where the layout has put it: what comes in by an animation moves in the window, though nothing above it grows.
  const depthInPage = (element: HTMLElement): number => depthOf(element) - depthOf(page)
  const note = (): void => void (settle = hold(visitor, [firstInSight(page) ?? []].flat(), depthInPage))
  const noteSoon = (): void => {
    if (window.scrollY === visitor.own) return
    settle = () => {}
    window.clearTimeout(timer)
    timer = window.setTimeout(note, REST)
  }
  document.addEventListener('scroll', noteSoon, { passive: true })
  new ResizeObserver(() => {
    // `followTurns` sees to other widths. A script may have scrolled the page in this frame.
    const isSame = root.clientWidth === width && window.scrollY === visitor.place
    if (isSame && isReading(visitor) && !isWaiting(visitor)) settle()
    width = root.clientWidth
    note()
  }).observe(page)
}

/** The first thing that begins in the window, or the innermost that reaches into it. */
function firstInSight(parent: Element): HTMLElement | undefined {
  for (const child of parent.children as HTMLCollectionOf<HTMLElement>) {
    const { display, position } = getComputedStyle(child)
    // The element around a page's sections has no box.
    const isBox = display !== 'contents'
    const isRead = child.offsetHeight && child.getBoundingClientRect().bottom > 0 && /static|relative/.test(position)
    if (isBox && !isRead) continue
    const inner = isBox && topOf(child) >= 0 ? undefined : firstInSight(child)
    if (inner || isBox) return inner ?? child
  }
  return undefined
}

// ---- What the visitor does

interface Visitor {
  window: Window
  /** When the page was scrolled last, and after how many milliseconds without an event it rests. */
  scrolled: number
  rest: number
  /** Where the page was when he saw it last. The browser may hold the cards of a list, and has moved it already. */
  place: number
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

/**
 * Where a style sheet opens the answer, the page has its new look before anybody hears that a radio button was pressed, or
 * its label. So who wants to hear of each press (`onPress`) hears when the finger goes up, and nothing more of the button.
 */
function followVisitor(window: Window, onPress?: () => void): Visitor {
  const { document } = window
  const never = -Infinity
  const hasActed = isReader(window)
  const visitor: Visitor = {
    window,
    scrolled: never,
    rest: REST,
    place: window.scrollY,
    hasActed,
    clicked: never,
    depth: 0,
    own: -1,
  }
  const noteScroll = (): void => {
    visitor.left = undefined
    visitor.scrolled = performance.now()
    visitor.rest = 'onscrollend' in window ? LONGEST_PAUSE : REST
  }
  const noteClick = ({ type, target }: Event): void => {
    if (onPress && type !== 'pointerup' && isChoice(target)) return
    visitor.left = undefined
    // Drawings have no offsets.
    let pressed = target instanceof Element ? target : null
    while (pressed && !(pressed instanceof HTMLElement)) pressed = pressed.parentElement
    visitor.pressed = pressed
    if (pressed) visitor.depth = depthOf(pressed)
    visitor.clicked = pressed && isOverPage(pressed) ? -Infinity : performance.now()
    onPress?.()
  }
  const follow = (): void => {
    visitor.place = window.scrollY
    if (visitor.place !== visitor.own) noteScroll()
  }
  document.addEventListener('scroll', follow, { passive: true })
  document.addEventListener('scrollend', () => (visitor.rest = REST))
  // `animatedScrollTo` sends this. The browser itself tells of a glide only a frame later, and a jump would end it.
  window.addEventListener('pageglide', () => {
    noteScroll()
    // Whom a link has led to another place has his answer.
    visitor.clicked = -Infinity
  })
  const early = { capture: true, passive: true }
  for (const type of ['click', 'change', ...(onPress ? ['pointerup'] : [])])
    window.addEventListener(type, noteClick, early)
  for (const type of ['wheel', 'pointerdown', 'keydown', 'popstate'])
    window.addEventListener(type, () => (visitor.hasActed = type !== 'popstate'), early)
  return visitor
}

/**
 * A popup was the answer to the click before, and a click in it doesn't change the page behind. Nor does one in a notice
 * that somebody else has put over the site: the advertisements that it allows are no answer.
 */
const isOverPage = (pressed: HTMLElement): boolean =>
  pressed.closest('[aria-modal]') !== null || (!pressed.closest('#SITE_CONTAINER') && staysInWindow(pressed))

const isChoice = (target: EventTarget | null): boolean =>
  target instanceof HTMLInputElement && ['radio', 'checkbox'].includes(target.type)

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
function hold(visitor: Visitor, elements: HTMLElement[], placeOf?: (element: HTMLElement) => number): () => void {
  const { window } = visitor
  const wayOf = notePlaces(elements, placeOf)
  return () => {
    const way = wayOf()
    if (Math.abs(way) < 1) return
    window.scrollBy({ top: way, behavior: 'instant' })
    visitor.own = visitor.place = window.scrollY
  }
}

/**
 * The answer to a click may move all but what was pressed. Where only one answer of a list is open, a long one that closes
 * above would take the pressed question out of sight.
 */
function holdPressed(visitor: Visitor): () => void {
  const { window, pressed } = visitor
  const { scrollY } = window
  const stay = hold(visitor, pressed && isInSight(pressed) ? [pressed] : [])
  const before = pressed ? depthOf(pressed) : 0
  return () => {
    // Many lists hide far above the page, and a collapsed button leaves its place, too.
    const isThere = pressed && isDrawn(pressed) && getComputedStyle(pressed).visibility === 'visible'
    const now = isThere ? depthOf(pressed) : -1
    const { left, own, depth } = visitor
    // After "Load more", code often empties the list until the longer one has come.
    if (now >= 0 && left !== undefined && scrollY === own && now >= depth) {
      window.scrollTo({ top: left, behavior: 'instant' })
      visitor.left = undefined
    } else {
      const moved = window.scrollY
      if (now >= 0 && now < before && isCovered(pressed!)) stay()
      // A page that has become too short moves, too. Otherwise a script has scrolled it.
      if (window.scrollY !== moved || isBelowEnd(window, scrollY)) visitor.left ??= scrollY
    }
    if (window.scrollY !== scrollY) visitor.own = window.scrollY
  }
}

/** On screens with 1.25 pixels to a point, a page ends at a fraction, which its height doesn't tell. */
const isBelowEnd = ({ document }: Window, scrollY: number): boolean =>
  scrollY > document.documentElement.scrollHeight - document.documentElement.clientHeight + 1

// ---- What the visitor sees

/** None if something that he saw has made room for something else, such as the next step of a form: that must be seen. */
function componentsInSight(document: Document, { absoluteTop, height }: LastRun, place: number): HTMLElement[] {
  const { innerHeight, scrollY } = document.defaultView!
  const page = document.getElementById('SITE_PAGES')
  // What the browser has just kept in its place may be behind the header. Without it, the page would move twice.
  const start = scrollY === place ? endOfHeader(document) : 0
  const drawn: HTMLElement[] = []
  const seen: HTMLElement[] = []
  const unseen: HTMLElement[] = []
  for (const [id, top = 0] of Object.entries(absoluteTop)) {
    const element = document.getElementById(id)
    // A closed menu of phones has a place behind the page, too.
    if (element && !page?.contains(element)) continue
    // A text has its new height already, so the last one tells.
    const wasSeen = top + (height[id] ?? 0) > place + start
    if (element && isDrawn(element)) {
      drawn.push(element)
      if (wasSeen) seen.push(element)
      else if (height[id]) unseen.push(element)
    } else if (height[id] && wasSeen && top >= place && top < place + innerHeight) return []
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

/** How far down the page the layout has put an element, wherever a box scrolls it or an animation moves it. */
const depthOf = ({ offsetTop, offsetParent }: HTMLElement): number =>
  offsetTop + (offsetParent ? depthOf(offsetParent as HTMLElement) : 0)

/** Whether the element begins above the window, or behind something that stays there, such as a header. */
function isCovered(element: HTMLElement): boolean {
  const { left, top, width } = element.getBoundingClientRect()
  const seen = element.ownerDocument.elementFromPoint(left + width / 2, top + 1)
  return !seen || !(seen.contains(element) || element.contains(seen))
}
