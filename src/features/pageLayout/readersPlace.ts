// Keeps what the visitor reads at its place in the window, while something above it changes: a list that site code
// fills, a headline that a script rotates, or a translation. Browsers don't do this for components that the layout moves.
import { decoded } from '../../helpers/addresses/address'
import type { MeasureMap } from '../../layout/measures'

/** For so many milliseconds after a click, what changes is the answer to it, such as a longer text after "Read more". */
const ANSWER = 3000
/** Milliseconds without an event after which nobody scrolls. */
const REST = 200
/** The same before the browser says that the scrolling has ended: slow phones pause between two events. */
const LONGEST_PAUSE = 1500

/** Notes where the components of the last run are that the visitor sees. What it returns is called after the next one. */
export type HoldPlace = (last: Pick<MeasureMap, 'absoluteTop' | 'height'>) => () => void

export function placeHolder(document: Document): HoldPlace {
  const window = document.defaultView!
  let [scrolled, clicked, own, rest, hasActed] = [-Infinity, -Infinity, -1, REST, false]
  const noteScroll = ({ type }: Event): void => {
    if (type === 'scroll' && window.scrollY === own) return
    left = undefined
    scrolled = performance.now()
    rest = 'onscrollend' in window ? LONGEST_PAUSE : REST
  }
  document.addEventListener('scroll', noteScroll, { passive: true })
  document.addEventListener('scrollend', () => (rest = REST))
  // `animatedScrollTo` sends this. The browser itself tells of a glide only a frame later, and a jump would end it.
  window.addEventListener('pageglide', event => {
    noteScroll(event)
    // Whom a link has led to another place has his answer.
    clicked = -Infinity
  })
  let pressed: HTMLElement | null
  const depthOf = (element: Element): number => element.getBoundingClientRect().top + window.scrollY
  /** How far down the page the pressed thing was. */
  let depth = 0
  /** Where the visitor was before the answer to his click moved the page. */
  let left: number | undefined
  const noteClick = ({ target }: Event): void => {
    left = undefined
    // Drawings have no offsets.
    pressed = target instanceof Element ? target.closest<HTMLElement>(':not(svg, svg *)') : null
    if (pressed) depth = depthOf(pressed)
    // A popup was the answer to the click before, and a click in it doesn't change the page behind.
    clicked = pressed?.closest('[aria-modal]') ? -Infinity : performance.now()
  }
  for (const type of ['click', 'change']) window.addEventListener(type, noteClick, { capture: true, passive: true })
  for (const type of ['wheel', 'pointerdown', 'keydown', 'popstate'])
    window.addEventListener(type, () => (hasActed = type !== 'popstate'), { capture: true, passive: true })
  return ({ absoluteTop, height }) => {
    const { scrollY, innerHeight } = window
    // After Back or a reload, the page is at its old place once its texts are as long as before. And who scrolls doesn't
    // notice, but would be stopped.
    const isReading = (scrollY > 0 || left !== undefined) && hasActed && performance.now() - scrolled > rest
    // Who has come for a place on the page waits there for the rest.
    const named = scrollY > 0 && !hasActed && placeInAddress(document)
    if (!isReading && !named) return () => {}
    const page = document.getElementById('SITE_PAGES')
    const seen = new Map<Element, number>()
    const note = (element: HTMLElement, highest = 0): void => {
      const { top } = element.getBoundingClientRect()
      if (top < highest || top >= innerHeight) return
      if (!staysInWindow(element)) seen.set(element, top)
    }
    const stay = (): void => {
      const drawn = [...seen].filter(([element]) => element.getClientRects().length)
      const ways = drawn.map(([element, top]) => element.getBoundingClientRect().top - top)
      // Where something in the window has stayed, such as the column beside a list, the page stays, too.
      const way = ways.reduce((least, one) => (Math.abs(one) < Math.abs(least) ? one : least), ways[0] ?? 0)
      if (Math.abs(way) < 1) return
      window.scrollBy({ top: way, behavior: 'instant' })
      own = window.scrollY
    }
    if (named) note(named)
    // Who writes looks at his field.
    const field = page?.querySelector<HTMLElement>(':is(input, textarea):focus')
    if (field) note(field)
    if (seen.size) return stay
    // Who doesn't scroll waits longer for the answer to his click.
    if (clicked > scrolled || performance.now() - clicked < ANSWER) {
      // Where only one answer of a list is open, a long one that closes above would take the pressed question away.
      if (pressed) note(pressed)
      return () => {
        const isDrawn = pressed?.getClientRects().length
        // After "Load more", code often empties the list until the longer one has come.
        if (isDrawn && left !== undefined && scrollY === own && depthOf(pressed!) >= depth) {
          window.scrollTo({ top: left, behavior: 'instant' })
          left = undefined
        } else {
          if (isDrawn && pressed!.getBoundingClientRect().top < 0) stay()
          // A page that has become too short moves, too.
          if (window.scrollY !== scrollY) left ??= scrollY
        }
        if (window.scrollY !== scrollY) own = window.scrollY
      }
    }
    const drawn: HTMLElement[] = []
    const cut: HTMLElement[] = []
    for (const [id, before] of Object.entries(absoluteTop)) {
      const element = document.getElementById(id)
      // A closed menu of phones has a place behind the page, too.
      if (element && !page?.contains(element)) continue
      const isDrawn = element?.getClientRects().length
      // What he saw has made room for something else, such as the next step of a form. That must stay in the window.
      if (!isDrawn && height[id] && before! >= scrollY && before! < scrollY + innerHeight) return () => {}
      if (!isDrawn) continue
      drawn.push(element)
      note(element)
      // A text has its new height already, so the last one tells.
      if (before! < scrollY && before! + (height[id] ?? 0) > scrollY) cut.push(element)
    }
    // What reaches into the window from above may show more there, such as an application that nobody hears clicks in. A
    // container may have grown above the window, so only what is in it counts.
    // Nobody sees what is behind a header that stays.
    const header = document.getElementById('SITE_HEADER')
    const covered = header && staysInWindow(header) ? Math.max(0, header.getBoundingClientRect().bottom) : 0
    for (const element of cut) {
      const isContainer = drawn.some(other => other !== element && element.contains(other))
      // What has become so short that it left the window comes back with what is below it.
      if (!isContainer && element.getBoundingClientRect().bottom > covered) note(element, -Infinity)
    }
    return stay
  }
}

/** The place that the address names, if the window begins with it. After Back or a reload it may stand elsewhere. */
function placeInAddress(document: Document): HTMLElement | null {
  const place = document.getElementById(decoded(document.location.hash.slice(1)))
  const room = Number.parseFloat(document.documentElement.style.scrollPaddingTop) || 0
  return place && Math.abs(place.getBoundingClientRect().top - room) < 2 ? place : null
}

/** Whether the element, or one around it, keeps its place in the window while the page scrolls. */
function staysInWindow(element: HTMLElement): boolean {
  const { offsetParent } = element
  return offsetParent ? staysInWindow(offsetParent as HTMLElement) : element !== element.ownerDocument.body
}
