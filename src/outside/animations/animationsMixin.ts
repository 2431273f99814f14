// Lets components of external packages animate their own parts. They can request an animation at any time. It starts
// when neither the component nor the page is rendering.
import uniqueId from 'es-toolkit/compat/uniqueId'
import { defineMixin, keys } from '../../componentsCore'
import { own } from '../../helpers/records'
import { type AnimationsInstance, animationProperties, animationsFor } from './instance'
import type { References } from './parts'
import type { Played } from './played'
import { type Entry, type Listeners, type Request, startAll } from './queue'

/**
 * Gives a component a queue of animation requests and a map of the sequences that play. A builder
 * collects entries, and `execute` queues them under a new id and at once tries to start what
 * waits. While the component renders or the site is busy, requests stay queued, and the lifecycle
 * methods try again afterwards. Started sequences are found by id in `liveSequences`, through
 * which they are stopped, reversed or slowed down until they end or the component unmounts.
 */
interface Members {
  animationRequests: Request[]
  liveSequences: Map<string, Played>
  /** Whether the component is rendering, or is not on the page. */
  isBeingDrawn: boolean
  frameListeners: Map<() => void, number>
}
type Values = [duration?: number, delay?: number, params?: Entry['params']]

/** Collects several animations, which then play as one. */
function builderFor(comp: any) {
  // The request refers to this same array and to `callbacks`, without copying them. What is added
  // while the request still waits will therefore play too, and a second `execute` plays the same
  // entries under another id.
  const animations: Entry[] = []
  const callbacks: Listeners = {}
  const listen = (name: keyof Listeners) => (listener: Listeners[typeof name]) => {
    callbacks[name] = listener
    return builder
  }
  const builder = {
    add(
      refNames: Entry['refNames'],
      animationName: string,
      duration?: number,
      delay?: number,
      params?: Entry['params'],
      position?: number | string,
    ) {
      animations.push({ refNames, animationName, duration, delay, params, position })
      return builder
    },
    onStartAll: listen('onStart'),
    onCompleteAll: listen('onComplete'),
    onInterruptAll: listen('onInterrupt'),
    onReverseAll: listen('onReverseComplete'),
    // The id comes back even if the sequence has to wait. Until it starts, `getSequence` returns
    // undefined for it.
    execute(params?: Request['params']): string {
      const id = uniqueId('sequence-')
      comp.executeAnimationsWhenPossible(comp, id, animations, callbacks, params)
      return id
    },
  }
  return builder
}
export type SequenceBuilder = ReturnType<typeof builderFor>

export const animationsMixin = defineMixin({
  displayName: 'animations',
  propTypes: {
    isSiteBusy: keys.isSiteBusy,
    animations: keys.animations,
    isDebugMode: keys.isDebugMode,
    isMobileView: keys.isMobileView,
  },
  members: {} as Members,

  // The flag starts as true because `refs` are filled only by the first render. Requests made
  // before that wait for `componentDidMount`.
  componentWillMount() {
    this.animationRequests = []
    this.liveSequences = new Map()
    this.frameListeners = new Map()
    this.isBeingDrawn = true
  },
  componentDidMount() {
    this.isBeingDrawn = false
    this.runAnimations()
  },
  componentWillUpdate() {
    this.isBeingDrawn = true
  },
  componentDidUpdate() {
    this.isBeingDrawn = false
    this.runAnimations()
  },
  componentDidLayoutAnimations() {
    this.runAnimations()
  },
  componentWillUnmount() {
    // Set before the queue is cleared, so that a listener that reacts to the interruption with a
    // new request can't start it on a component that is leaving.
    this.isBeingDrawn = true
    this.clearAnimationsQueue(false)
    for (const listener of this.frameListeners.keys()) this.removeTickerEvent(listener)
  },

  sequence(refNames?: Entry['refNames'], animationName?: string, ...values: Values): SequenceBuilder {
    const builder = builderFor(this)
    return refNames && animationName ? builder.add(refNames, animationName, ...values) : builder
  },
  animate(
    refNames: Entry['refNames'],
    animationName: string,
    duration?: number,
    delay?: number,
    params?: Entry['params'],
    { onStart, onComplete, onInterrupt, onReverseComplete }: Listeners = {},
  ): string {
    return this.sequence(refNames, animationName, duration, delay, params)
      .onStartAll(onStart)
      .onCompleteAll(onComplete)
      .onInterruptAll(onInterrupt)
      .onReverseAll(onReverseComplete)
      .execute()
  },
  transition(
    sourceRefs: References,
    destRefs: References,
    animationName: string,
    ...more: [...Values, callbacks?: Listeners]
  ): string {
    return this.animate({ sourceRefs, destRefs }, animationName, ...more)
  },

  executeAnimationsWhenPossible(
    comp: unknown,
    id: string,
    animations: readonly Entry[],
    callbacks: Listeners,
    params?: Request['params'],
  ) {
    this.animationRequests.push({ comp, id, animations, callbacks, params })
    this.runAnimations()
  },
  isBusy(): boolean {
    return this.isBeingDrawn || Boolean(this.props.isSiteBusy?.())
  },
  runAnimations() {
    const { isDebugMode } = this.props
    // `startAll` takes requests out of this very array and asks `isBusy` before each one, as a
    // start may cause rendering. `isBusy` is handed over detached, so it must stay bound to the
    // component.
    startAll(this.getAnimations(), this.animationRequests, this.liveSequences, { isBusy: this.isBusy, isDebugMode })
  },

  getSequence(id: string): Played | undefined {
    return this.liveSequences.get(id)
  },
  /** Ends a sequence. The parts keep their present look, or that at `progress`. */
  stopSequence(id: string, progress?: number) {
    const sequence = this.getSequence(id)
    // Forgotten before it is killed, so a listener called by `kill` no longer finds the sequence
    // under its id. An unknown id changes nothing.
    this.liveSequences.delete(id)
    sequence?.kill(progress)
  },
  reverseSequence(id: string) {
    const sequence = this.getSequence(id)
    sequence?.reversed(!sequence.reversed())
  },
  easeStartSequence(id: string, duration: number) {
    this.getSequence(id)?.changePace(0, 1, duration)
  },
  easeStopSequence(id: string, duration: number, _ease?: string, { onComplete }: { onComplete?(): void } = {}) {
    const sequence = this.getSequence(id)
    // A sequence that is missing or paused has no movement to slow down. It is ended at once,
    // without a call of `onComplete`.
    if (!sequence || sequence.paused()) return this.stopSequence(id)
    // `onComplete` runs first and can still reach the sequence by its id.
    sequence.changePace(1, 0, duration, () => {
      onComplete?.()
      this.stopSequence(id)
    })
  },
  clearAnimationsQueue(isCompleted?: boolean) {
    this.animationRequests = []
    // With `isCompleted`, the parts jump to their final look. Otherwise they stay as they are at
    // this moment.
    for (const id of [...this.liveSequences.keys()]) this.stopSequence(id, isCompleted ? 1 : undefined)
  },

  getAnimations(): AnimationsInstance {
    return this.props.animations ?? animationsFor(Boolean(this.props.isMobileView))
  },
  getAnimationProperties(animationName: string): object {
    return own(animationProperties, animationName) ?? {}
  },
  /** Calls the listener before each frame, until `removeTickerEvent`. */
  addTickerEvent(listener: () => void) {
    // The next frame is requested before the listener runs, so a listener that removes itself
    // cancels that frame and the loop ends. In the other order, the loop would go on after the
    // removal.
    this.frameListeners.set(
      listener,
      requestAnimationFrame(() => {
        this.addTickerEvent(listener)
        listener()
      }),
    )
  },
  removeTickerEvent(listener: () => void) {
    cancelAnimationFrame(this.frameListeners.get(listener) ?? 0)
    this.frameListeners.delete(listener)
  },
})
