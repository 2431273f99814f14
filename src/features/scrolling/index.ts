// Where the window is scrolled to, and who wants to know.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { ScrollTarget } from './places'

export { blocker } from './blocker'
export { BOTTOM, scrollTargetOf, TOP } from './places'

export interface Position {
  x: number
  y: number
  /** 0 at the top, 1 at the bottom. */
  progressY?: number
}
export type Direction = 'UP' | 'DOWN' | 'LEFT' | 'RIGHT' | ''
export type Listener = (position: Position, direction: Direction) => void
export interface ScrollingComponent {
  props: { id: string }
  onScroll: Listener
}

export function getScrollDirection(now: Position, before: Position, direction: Direction): Direction {
  if (now.y !== before.y) return now.y > before.y ? 'DOWN' : 'UP'
  if (now.x !== before.x) return now.x > before.x ? 'RIGHT' : 'LEFT'
  return direction
}

function positionOf({ scrollX: x, scrollY: y, innerHeight, document }: Window): Position {
  return {
    x, y,
    /** Computed on demand: reading the height makes the browser compute the layout, and few listeners need it. */
    get progressY() {
      const height = document.body.scrollHeight
      return height > innerHeight + 1 ? y / (height - innerHeight - 1) : 0
    },
  }
}

export interface ScrollCallbacks {
  onUpdate?(): void
  onComplete?(): void
}
interface Glide extends ScrollCallbacks {
  isAtOnce?: boolean
}
/** Longer than any browser glides. Older ones don't tell when they have arrived, and a visitor may turn elsewhere. */
const LONGEST_GLIDE = 1500

let callbackCount = 0

export const scrolling = feature({
  state: {
    position: { x: 0, y: 0 } as Position, direction: '' as Direction,
    listeners: {} as Record<string, Listener>, callbacks: {} as Record<string, Listener>,
  },
  setters: { setPosition: 'position', setDirection: 'direction', setListener: 'listeners/*', setCallback: 'callbacks/*' },

  functions: {
    registerToScroll(component: ScrollingComponent): void {
      this.setListener(component.props.id, component.onScroll)
    },
    unregisterToScroll(component: ScrollingComponent): void {
      this.setListener(component.props.id, undefined)
    },
    /** The callback runs when the browser has scrolled, or at once where there is nothing to scroll. */
    scrollSiteTo(x: number, y: number, callback?: Listener | (() => void)): void {
      const window = this.$read(windowObject)
      if (!window) return
      const { scrollX, scrollY } = window
      window.scrollTo(x, y)
      const hasMoved = window.scrollX !== scrollX || window.scrollY !== scrollY
      if (!hasMoved) (callback as (() => void) | undefined)?.()
      else if (callback) this.setCallback(String(++callbackCount), callback)
    },
    scrollSiteBy(x: number, y: number, callback?: () => void): void {
      const window = this.$read(windowObject)
      window?.scrollBy(x, y)
      if (callback) window?.requestAnimationFrame(callback)
    },
    /** The browser glides there. Visitors who like it calm are there at once. */
    animatedScrollTo({ y, element }: ScrollTarget, { isAtOnce, onUpdate, onComplete }: Glide = {}): void {
      const window = this.$read(windowObject)
      if (!window) return
      const scroller = element ?? window
      const box = element ?? window.document.documentElement
      const end = Math.max(0, Math.min(y, box.scrollHeight - (element ? box.clientHeight : window.innerHeight)))
      const isThere = (): boolean => Math.abs(end - box.scrollTop) < 1
      const isCalm = isAtOnce || this.$model.AccessibilityAspect.prefersReducedMotion
      scroller.scrollTo({ top: y, behavior: isCalm ? 'instant' : 'smooth' })
      // Where nothing moves, the browser tells of no end.
      if (isCalm || isThere()) return onComplete?.()

      const arrive = () => {
        window.clearTimeout(timer)
        scroller.removeEventListener('scrollend', look)
        if (onUpdate) scroller.removeEventListener('scroll', onUpdate)
        onComplete?.()
      }
      // A jump just before this ends only now.
      const look = () => isThere() && arrive()
      const timer = window.setTimeout(arrive, LONGEST_GLIDE)
      scroller.addEventListener('scrollend', look)
      if (onUpdate) scroller.addEventListener('scroll', onUpdate)
    },
    getWindowInnerWidth: (window: Window | undefined): number => window?.innerWidth ?? 1024,
  },

  init(instance, { eventsManager }) {
    let isAwaitingFrame = false
    eventsManager.on('windowScroll', (window: Window) => {
      if (isAwaitingFrame) return
      isAwaitingFrame = true
      // Reading the position makes the browser compute the styles. Before the frame's animations it would do so twice.
      window.requestAnimationFrame(() => {
        isAwaitingFrame = false
        tellPosition(instance, positionOf(window))
      })
    })
  },
})

/** Stores the position and calls the listeners in one batch. */
function tellPosition(site: ViewerSite, position: Position): void {
  const { position: before, direction: last, listeners, callbacks } = site.$model.WindowScrollAspect
  const direction = getScrollDirection(position, before, last)
  site.$runInBatch(() => {
    site.setPosition(position)
    site.setDirection(direction)
    for (const key of Object.keys(callbacks)) site.setCallback(key, undefined)
    const everybody = [...Object.values(listeners), ...Object.values(callbacks)]
    tellEach(site, everybody, listener => listener(position, direction))
  })
}
