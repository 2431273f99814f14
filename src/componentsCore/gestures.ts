// Recognises swipes and taps on touch screens from plain touch events.
import { defineMixin } from './defineComponent'
import { keys } from './keys'
import type { SkinProperties } from './renderSkin'

type Gesture = 'onSwipeLeft' | 'onSwipeRight' | 'onSwipeUp' | 'onSwipeDown' | 'onTap'
type Handlers = Partial<Record<Gesture, (event: unknown) => void>>
type Props = Record<string, any>

interface Touch {
  clientX: number
  clientY: number
}
interface TouchLike {
  readonly touches: ArrayLike<Touch>
  /** When the finger did it. On a busy phone the event comes long after. */
  readonly timeStamp: number
  readonly target?: Element | null
  readonly currentTarget?: Element | null
}

/**
 * Events that were a swipe for an inner part. With a gallery inside a slide show, the swipe is meant for the gallery
 * alone.
 */
const answered = new WeakSet<TouchLike>()

/** The bars of players and forms, and the field in which the visitor writes: there, his finger moves the caret. */
const MOVED = '[type=range], input:focus, textarea:focus'
/**
 * Whether something inside the part moves with the finger. Fields for signatures, magnified photos and others that get
 * along without the browser say so by their style.
 */
function isForSomethingInside({ target, currentTarget }: TouchLike): boolean {
  for (let inner = target; inner && inner !== currentTarget; inner = inner.parentElement) {
    if (inner.matches(MOVED) || getComputedStyle(inner).touchAction === 'none') return true
  }
  return false
}

const hasGestures = (part: Props | string | null | undefined): part is Props =>
  Boolean(
    part &&
      typeof part === 'object' &&
      (part['onTap'] || part['onSwipeLeft'] || part['onSwipeRight'] || part['onSwipeUp'] || part['onSwipeDown']),
  )

/**
 * Follows a touch. Each component keeps its detector, so that a render in the middle of a swipe doesn't interrupt it.
 */
export class SwipeTapDetector {
  private start: { event: TouchLike; x: number; y: number; fingers: number } | undefined
  private moved: { x: number; y: number } | undefined
  private hasBegun = false

  /**
   * Replaces the gesture handlers in a part's props by handlers for touch events. Some tablets and all laptops with a
   * touch screen say that they are desktops. Swipes count there, too, but taps are clicks.
   */
  readonly listenOn = (props: Props, isTouchDevice: boolean | undefined): Props => {
    const { onSwipeLeft, onSwipeRight, onSwipeUp, onSwipeDown, onTap, ...others } = props
    // Or the browser takes the finger, and leads back to the page before.
    const isOurs = onSwipeLeft || onSwipeRight
    const rest = isOurs ? { ...others, style: { touchAction: 'pan-y pinch-zoom', ...others['style'] } } : others
    const handlers: Handlers = isTouchDevice ? props : { ...props, onTap: undefined }
    return {
      ...rest,
      onTouchStart: this.onTouchStart,
      onTouchMove: this.onTouchMove,
      onTouchEnd: (event: TouchLike) => this.onTouchEnd(event, handlers),
    }
  }

  private readonly onTouchStart = (event: TouchLike): void => {
    const { clientX: x = 0, clientY: y = 0 } = event.touches[0] ?? {}
    this.start = { event, x, y, fingers: event.touches.length }
    this.moved = undefined
    this.hasBegun = true
  }

  private readonly onTouchMove = (event: TouchLike): void => {
    // The finger may have come before the part was live.
    if (!this.hasBegun) this.onTouchStart(event)
    const touch = event.touches[0]
    if (this.start && touch) this.moved = { x: this.start.x - touch.clientX, y: this.start.y - touch.clientY }
  }

  private onTouchEnd(event: TouchLike, handlers: Handlers): void {
    const { start, moved } = this
    this.start = undefined
    if (start?.fingers !== 1 || answered.has(event)) return
    if (!moved) return handlers.onTap?.(start.event)
    if (event.timeStamp - start.event.timeStamp >= 500 || (Math.abs(moved.x) <= 100 && Math.abs(moved.y) <= 60)) return
    const isSideways = Math.abs(moved.x) > Math.abs(moved.y)
    const sideways = moved.x > 0 ? 'onSwipeLeft' : 'onSwipeRight'
    const upright = moved.y > 0 ? 'onSwipeUp' : 'onSwipeDown'
    const answer = handlers[isSideways ? sideways : upright]
    if (!answer || isForSomethingInside(event)) return
    answered.add(event)
    answer(start.event)
  }
}

/** For components whose parts have handlers for gestures, such as `onSwipeLeft`. Everyday ones have none. */
export const gesturesMixin = defineMixin({
  propTypes: { isTouchDevice: keys.Device.isTouchDevice },
  members: {} as { swipeTapDetector?: SwipeTapDetector },

  followGestures(parts: SkinProperties): void {
    for (const [name, part] of Object.entries(parts)) {
      if (!hasGestures(part)) continue
      this.swipeTapDetector ??= new SwipeTapDetector()
      parts[name] = this.swipeTapDetector.listenOn(part, this.props.isTouchDevice)
    }
  },
})
