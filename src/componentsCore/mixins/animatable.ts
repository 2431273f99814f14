// Holds back the renders of a component while an animation moves its elements. State changes are kept and applied at
// its end.
import { defineMixin } from '../defineComponent'

type Change = [state: any, done?: () => void]
interface Animated {
  isCurrentlyAnimating?: boolean
  animationsCounter?: number
  wasRenderRefused?: boolean
  deferredStates?: Change[]
  setStateOrig(...change: Change): void
  animationEndCallback?: (() => void) | undefined
  forceRedrawOnAnimationEnded?: boolean
}

export const animatableMixin = defineMixin({
  displayName: 'animatable',
  members: {} as Animated,
  isAnimatable: true,
  /** Set it to false if the component's children must wait too. */
  shouldChildrenUpdate: true,

  animationStarted() {
    this.animationsCounter = (this.animationsCounter ?? 0) + 1
    if (this.animationsCounter === 1) {
      this.isCurrentlyAnimating = true
      this.setStateOrig = this.setState
      this.setState = this.setStateDeferred
    }
    this.tellChildren('animationStarted')
  },

  animationEnded(update = true) {
    this.tellChildren('animationEnded', false)
    if (!this.animationsCounter) return
    this.animationsCounter--
    if (!this.animationsCounter) {
      this.isCurrentlyAnimating = false
      delete (this as { setState?: unknown }).setState
      this.animationEndCallback?.()
    }
    if (!update) return
    const changes = this.deferredStates ?? []
    this.deferredStates = []
    const setState = this.animationsCounter ? this.setStateOrig : this.setState
    for (const [state, done] of changes) setState.call(this, state, done)
    if (!changes.length && this.wasRenderRefused) this.forceUpdate()
    this.wasRenderRefused = false
    if (this.forceRedrawOnAnimationEnded) redraw(this.refs[''])
  },

  setStateDeferred(state: any, done?: () => void) {
    const changes = (this.deferredStates ??= [])
    const last = changes.at(-1)
    // A callback must run after its own change, and a function must see the state before it.
    const isJoined = last && !last[1] && !done && typeof state !== 'function' && typeof last[0] !== 'function'
    if (isJoined) last[0] = { ...last[0], ...state }
    else changes.push([state, done])
  },

  shouldComponentUpdateAnimatable(): boolean {
    if (!this.animationsCounter) return true
    this.wasRenderRefused = true
    return false
  },

  registerOnAnimationEnd(callback: () => void) {
    this.animationEndCallback = callback
  },
  unregisterOnAnimationEnd() {
    this.animationEndCallback = undefined
  },

  tellChildren(message: 'animationStarted' | 'animationEnded', ...details: unknown[]) {
    if (this.shouldChildrenUpdate) return
    for (const child of Object.values<any>(this.refs)) if (child?.isAnimatable) child[message](...details)
  },

  componentWillUnmount() {
    this.wasRenderRefused = false
    this.deferredStates = []
  },
})

/** Forces the browser to draw an element again, since some leave traces of a finished animation behind. */
function redraw(element: HTMLElement | undefined): void {
  if (!element) return
  const { display } = element.style
  element.style.display = 'none'
  void element.offsetHeight
  element.style.display = display
}
