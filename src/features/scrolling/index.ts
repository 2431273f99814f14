// The scroll position of the window, and its listeners.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { answersFrom } from '../../view-model/lately'
import type { ScrollTarget } from '../../view-model/structure/places'
import { tellEach } from '../../view-model/tellEach'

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
    x,
    y,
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
export interface Glide extends ScrollCallbacks {
  isAtOnce?: boolean
  /** Tells at the end where the target is by then. Something above it may have changed on the way. */
  aim?(): ScrollTarget | undefined
  /** How often it may correct the way. Something could move for ever. */
  aims?: number
}
const answers = answersFrom(() => import('./answers'))

export const scrolling = feature({
  state: {
    position: { x: 0, y: 0 } as Position,
    direction: '' as Direction,
    listeners: {} as Record<string, Listener>,
    callbacks: {} as Record<string, Listener>,
  },
  setters: {
    setPosition: 'position',
    setDirection: 'direction',
    setListener: 'listeners/*',
    setCallback: 'callbacks/*',
  },

  functions: {
    registerToScroll(component: ScrollingComponent): void {
      this.setListener(component.props.id, component.onScroll)
    },
    unregisterToScroll(component: ScrollingComponent): void {
      this.setListener(component.props.id, undefined)
    },
    ...answers('animatedScrollTo', 'returnToPlace', 'scrollSiteBy', 'scrollSiteTo'),
    getWindowInnerWidth: (window: Window | undefined): number => window?.innerWidth ?? 1024,
  },

  init(instance, { eventsManager }) {
    let isToBeTold = false
    const follow = async (window: Window): Promise<void> => {
      followSideways(window)
      if (isToBeTold) return
      isToBeTold = true
      // A change now would have all of the server's markup adopted in one task, and nothing moves with the page yet.
      await instance.$whenFree()
      isToBeTold = false
      tellPosition(instance, positionOf(window))
    }
    let isAwaitingFrame = false
    eventsManager.on('windowScroll', (window: Window) => {
      if (isAwaitingFrame) return
      isAwaitingFrame = true
      // Reading the position makes the browser compute the styles. Before the frame's animations it would do so twice.
      window.requestAnimationFrame(() => {
        isAwaitingFrame = false
        void follow(window)
      })
    })
    // The visitor may have scrolled what the server drew, and after a reload the browser does.
    instance.$watch(input('afterFirstClientRender'), () => {
      const window = instance.$read(windowObject)
      window?.requestAnimationFrame(() => void ((window.scrollX || window.scrollY) && follow(window)))
    })
  },
})

/**
 * In a window that is narrower than the site, what is fixed to the window moves sideways with the page. The end of a
 * menu would be out of reach otherwise.
 */
function followSideways({ scrollX, document: { documentElement: page } }: Window): void {
  const shift = scrollX ? `${-scrollX}px` : ''
  if (page.style.getPropertyValue('--sideways') !== shift) page.style.setProperty('--sideways', shift)
}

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

/** Blocks the scrolling of the page while something covers it. */
export const scrollBlocker = feature({
  functions: {
    ...answers(
      'onHeightChanged',
      'registerScrollBlockedListener',
      'registerScrollingLayer',
      'setSiteScrollingBlocked',
      'setSiteScrollingBlockedForModal',
    ),
    isSiteScrollingBlocked(): boolean {
      return Boolean(this.$read(windowObject)?.document.documentElement.classList.contains('blockSiteScrolling'))
    },
    getDeviceSpecificProperties(isMobile: boolean, isIos: boolean, height: number): object {
      if (!isMobile || !isIos || !(height > 0)) return {}
      const position = 'absolute'
      return { '': { style: { position, height } }, dialog: { style: { position } }, iframe: { style: { height } } }
    },
  },
})
