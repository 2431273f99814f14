// Swipes and taps on touch screens, from plain touch events.

type Gesture = 'onSwipeLeft' | 'onSwipeRight' | 'onSwipeUp' | 'onSwipeDown' | 'onTap'
type Handlers = Partial<Record<Gesture, (event: unknown) => void>>
type Props = Record<string, any>

interface Touch {
  clientX: number
  clientY: number
}
interface TouchLike {
  readonly touches: ArrayLike<Touch>
}

/** Asked for each part of each component. */
export const hasGestures = (part: Props | undefined): boolean =>
  Boolean(part && (part['onTap'] || part['onSwipeLeft'] || part['onSwipeRight'] || part['onSwipeUp'] || part['onSwipeDown']))

/** Follows one touch. A component keeps its detector, so a render in the middle of a swipe loses nothing. */
export class SwipeTapDetector {
  private start: { event: TouchLike; x: number; y: number; at: number; fingers: number } | undefined
  private moved: { x: number; y: number } | undefined

  constructor(private readonly now: () => number = Date.now) {}

  /** The part's props with touch handlers in place of its gestures. Without a touch screen the gestures only vanish. */
  readonly listenOn = (props: Props, isTouchDevice: boolean | undefined): Props => {
    const { onSwipeLeft, onSwipeRight, onSwipeUp, onSwipeDown, onTap, ...rest } = props
    if (!isTouchDevice) return rest
    const handlers: Handlers = { onSwipeLeft, onSwipeRight, onSwipeUp, onSwipeDown, onTap }
    return {
      ...rest,
      onTouchStart: this.onTouchStart,
      onTouchMove: this.onTouchMove,
      onTouchEnd: () => this.onTouchEnd(handlers),
    }
  }

  private readonly onTouchStart = (event: TouchLike): void => {
    const { clientX: x = 0, clientY: y = 0 } = event.touches[0] ?? {}
    this.start = { event, x, y, at: this.now(), fingers: event.touches.length }
    this.moved = undefined
  }

  private readonly onTouchMove = ({ touches: [touch] }: { touches: ArrayLike<Touch> & Iterable<Touch> }): void => {
    if (this.start && touch) this.moved = { x: this.start.x - touch.clientX, y: this.start.y - touch.clientY }
  }

  private onTouchEnd(handlers: Handlers): void {
    const { start, moved } = this
    this.start = undefined
    if (start?.fingers !== 1) return
    if (!moved) return handlers.onTap?.(start.event)
    if (this.now() - start.at >= 500 || (Math.abs(moved.x) <= 100 && Math.abs(moved.y) <= 60)) return
    const isSideways = Math.abs(moved.x) > Math.abs(moved.y)
    const sideways = moved.x > 0 ? 'onSwipeLeft' : 'onSwipeRight'
    const upright = moved.y > 0 ? 'onSwipeUp' : 'onSwipeDown'
    handlers[isSideways ? sideways : upright]?.(start.event)
  }
}
