// What the visitor did last. Everybody who keeps his place reads it here.
import { depthOf, staysInWindow } from './sight'
import { moveWindow, scrollPlaceOf } from './window'

/** For so many milliseconds, what changes may be the answer to a press, such as a longer text after "Read more". */
const ANSWER = 6000
/**
 * The page rests after so many milliseconds without an event, where the browser doesn't say that it does. Slow phones pause
 * between two events.
 */
const REST = 1500

export interface Press {
  element: HTMLElement
  time: number
  /** How far down the page the pressed thing was, and where the window stood. */
  depth: number
  stood: number
  /** How far down it was when somebody last looked. */
  last: number
  /** Whether the answer has moved the window since. */
  isMoved?: boolean
}

export interface Visitor {
  /** Whether he has done anything since he came, or came back. Until then he is still brought to his place. */
  hasActed: boolean
  /** Whether he scrolls, or is led to another place. */
  isMoving: boolean
  /** Where the window stood last, as far as he or we have moved it. */
  stands: number
  press?: Press | undefined
  /** Moves the window by so much to keep what he sees. He isn't led anywhere. */
  keep(way: number): void
}

export const isAwaiting = ({ press }: Visitor): boolean =>
  press !== undefined && performance.now() - press.time < ANSWER

/** `look` is called whenever he sees something else, or uses something. */
export function followVisitor(window: Window, look: () => void): Visitor {
  const { document } = window
  const visitor: Visitor = {
    hasActed: isReader(window),
    isMoving: false,
    stands: window.scrollY,
    keep(way) {
      isKept = true
      moveWindow(window, { top: scrollPlaceOf(window) + way })
      isKept = false
      visitor.stands = window.scrollY
    },
  }
  let isKept = false
  let timer = 0
  const rest = (): void => {
    window.clearTimeout(timer)
    visitor.isMoving = false
    look()
  }
  const move = (): void => {
    window.clearTimeout(timer)
    timer = window.setTimeout(rest, REST)
    visitor.isMoving = true
    look()
  }
  const act = ({ type }: Event): void => {
    const hadActed = visitor.hasActed
    visitor.hasActed = type !== 'popstate'
    if (hadActed !== visitor.hasActed) look()
  }
  const press = ({ type, target }: Event): void => {
    // Where a style sheet alone opens the answer to a radio button, the page has its new look before its own events come.
    if (type !== 'pointerup' && isChoice(target) && isAwaiting(visitor)) return
    const element = boxAround(target)
    const depth = element ? depthOf(element) : 0
    const isPress = element && !isOverPage(element)
    const { scrollY: stood } = window
    visitor.press = isPress ? { element, time: performance.now(), depth, stood, last: depth } : undefined
    look()
  }
  const early = { capture: true, passive: true }
  for (const type of ['wheel', 'pointerdown', 'keydown', 'popstate']) window.addEventListener(type, act, early)
  for (const type of ['pointerup', 'click', 'change']) window.addEventListener(type, press, early)
  for (const type of ['focusin', 'focusout']) window.addEventListener(type, look, early)
  document.addEventListener(
    'scroll',
    () => {
      if (window.scrollY === visitor.stands) return
      visitor.stands = window.scrollY
      // From now on he looks after himself.
      if (visitor.press) Object.assign(visitor.press, { isMoved: false, last: 0 })
      if (visitor.hasActed || visitor.isMoving) move()
      else look()
    },
    early,
  )
  // After a movement of ours there is nothing to note. The page may have changed since, and nobody has kept his place yet.
  document.addEventListener('scrollend', () => visitor.isMoving && rest())
  // `moveWindow` sends this. Whom a link has led to another place has his answer.
  window.addEventListener('pageglide', ({ detail }: CustomEventInit<ScrollBehavior>) => {
    if (isKept) return
    visitor.press = undefined
    if (detail !== 'instant') return move()
    visitor.stands = window.scrollY
    look()
  })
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

const isChoice = (target: EventTarget | null): boolean =>
  target instanceof HTMLInputElement && ['radio', 'checkbox'].includes(target.type)

/** Drawings have no place in the layout of their own. */
function boxAround(target: EventTarget | null): HTMLElement | null {
  let element = target instanceof Element ? target : null
  while (element && !(element instanceof HTMLElement)) element = element.parentElement
  return element
}

/**
 * A popup or full screen was the answer to the click before, and a click in it doesn't change the page behind. Nor does
 * one in a notice that somebody else has put over the site: the advertisements that it allows are no answer.
 */
const isOverPage = (pressed: HTMLElement): boolean =>
  pressed.closest('[aria-modal], :fullscreen') !== null ||
  (!pressed.closest('#SITE_CONTAINER') && staysInWindow(pressed))
