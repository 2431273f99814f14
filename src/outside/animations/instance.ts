// The module "dorvo-animations", and the animations that external components get as a prop: animations by name, and
// sequences of them.
import { memoize } from 'es-toolkit'
import { Animator } from '../../features/animations/animator'
import { animationProperties as usualProperties } from '../../features/animations/definitions'
import type { AnimationProperties, Schema } from '../../features/animations/definitions/definition'
import { presets } from '../../features/animations/presets'
import { mismatches } from '../../features/animations/validate'
import { own } from '../../helpers/records'
import { Played, type PlayedOptions, type Score } from './played'
import { otherNames, outsideSteps, scoreOf } from './steps'

/**
 * Turns animation names, elements and parameters into playable `Played` objects and groups them
 * into sequences. `animate` and `transition` work out a score, mostly through an `Animator` chosen
 * by view mode, and wrap it in a `Played`, which starts by itself in a microtask unless it is
 * paused or first inserted into a sequence. Animators are shared between instances of the same
 * kind of view, and the frame listeners between all instances. The rest offers property lists,
 * default parameters and validation by schema.
 */
type Elements = ArrayLike<unknown> | object
type Params = PlayedOptions & Record<string, unknown>
/**
 * Elements and the window are tested first because some of them have a `length` of their own, such
 * as a form or the window with its frames, and would be taken apart as lists. A plain record
 * without `length` is a single target.
 */
const listOf = (elements: Elements): any[] =>
  elements instanceof Element || elements === window || !('length' in elements)
    ? [elements]
    : Array.from(elements as ArrayLike<unknown>)

export const animationProperties: Readonly<Record<string, AnimationProperties>> = {
  ...usualProperties,
  ...Object.fromEntries(Object.entries(outsideSteps).map(([name, { properties }]) => [name, properties])),
  ...Object.fromEntries(otherNames.map(name => [name, {}])),
}

/** Several animations that play as one. Each of its functions but `get` returns the sequence. */
class AnimationSequence {
  private readonly whole: Played
  constructor(params?: Params) {
    // Here `params` go in whole, with `delay`, unlike in `animate`. The sequence is empty at
    // first, and what is added in the same synchronous run is in place before it starts.
    this.whole = new Played({ tracks: [] }, params)
  }
  get(): Played {
    return this.whole
  }
  /**
   * The place is worked out once, before the loop, because each insertion can lengthen the whole.
   * Two animations of 1 s given as a list to an empty sequence both start at 0, while two separate
   * calls would start them at 0 and 1.
   */
  add(animations: Played | readonly Played[], position?: number | string): this {
    const all = [animations].flat() as Played[]
    // Those of one list start together.
    const place = typeof position === 'number' ? position : this.whole.timeOf(position)
    for (const animation of all) this.whole.insert(animation, place)
    return this
  }
  event(
    name: string,
    listener: ((...args: any[]) => unknown) | null,
    args?: readonly unknown[],
    scope?: unknown,
  ): this {
    // There is one listener per name, and a later one replaces it. Without `args`, it receives the
    // inner `Played`, not this sequence.
    this.whole.eventCallback(name, listener, args, scope)
    return this
  }
  play(): this {
    this.whole.play()
    return this
  }
  reverse(): this {
    this.whole.reverse()
    return this
  }
  pause(): this {
    this.whole.pause()
    return this
  }
  seek(progress: number): this {
    // A share from 0 to 1, not a time in seconds.
    this.whole.progress(progress)
    return this
  }
  clear(): this {
    // Listeners survive this, but the automatic start does not: whatever is added afterwards needs
    // a call of `play`.
    this.whole.empty()
    return this
  }
}

const tickers = new Map<() => unknown, number>()

class AnimationsInstance {
  animator: Animator
  constructor(viewMode: string) {
    this.animator = animatorFor(viewMode)
  }

  animate(name: string, elements: Elements, duration = 0, delay = 0, params: Params = {}): Played {
    const targets = listOf(elements)
    const score: Score = otherNames.includes(name)
      ? scoreOf(name, targets, duration, delay, params)
      : { tracks: this.animator.tracksOf(targets, { name, duration, delay, params }) }
    return new Played(score, optionsIn(params))
  }
  transition(
    name: string,
    source: Elements,
    destination: Elements,
    duration = 0,
    delay = 0,
    params: Params = {},
  ): Played {
    const wish = { name, duration, delay, params }
    return new Played(
      { tracks: this.animator.tracksOfChange(listOf(source), listOf(destination), wish) },
      optionsIn(params),
    )
  }
  sequence(params?: Params): AnimationSequence {
    return new AnimationSequence(params)
  }

  getProperties(name: string): object {
    return own(animationProperties, name) ?? {}
  }
  readonly viewerDefaults = viewerDefaults
  updateViewMode(viewMode: string): void {
    // Applies to later calls only, since existing animations keep the tracks they were made with.
    // An instance from `animationsFor` is shared, so the change reaches its other users too.
    this.animator = animatorFor(viewMode)
  }
  validate(schema: Schema, values: Record<string, unknown>, report?: (wrong: readonly object[]) => void): boolean {
    return validateSchema(schema, values, report)
  }

  /** Calls the listener before each frame, until `removeTickerEvent`. */
  addTickerEvent(listener: () => unknown): void {
    // Requests the next frame before calling the listener, so that the listener can remove itself.
    const tick = (): void => {
      tickers.set(listener, requestAnimationFrame(tick))
      listener()
    }
    // Adding a listener again replaces its loop. Otherwise two loops would run and only the newer
    // one could be cancelled.
    this.removeTickerEvent(listener)
    tickers.set(listener, requestAnimationFrame(tick))
  }
  removeTickerEvent(listener: () => unknown): void {
    cancelAnimationFrame(tickers.get(listener) ?? 0)
    tickers.delete(listener)
  }
  kill(animation: Played, progress?: number): void {
    animation.kill(progress)
  }
  /** Calls back after some seconds, unless the returned animation is ended before. */
  delayedCall(delay: number, callback: (...args: any[]) => unknown, args: readonly unknown[] = [], scope?: unknown) {
    // A follower without length that writes nothing merely puts the end at `delay`. With a delay
    // of 2, `onComplete` comes after 2 s, and killing the returned animation before that prevents
    // the call.
    const pause = new Played({ tracks: [], followers: [{ start: delay, duration: 0, write: () => {} }] })
    return pause.eventCallback('onComplete', callback, args, scope)
  }
  animateTimeScale(animation: Played, duration: number, from: number, to: number): Played {
    animation.changePace(from, to, duration)
    return animation
  }
}

/**
 * With `delay` in this list, `insert` would add it to the start of tracks that have already been
 * shifted.
 */
const optionNames = ['paused', 'repeat', 'repeatDelay', 'yoyo', 'callbacks'] as const
/** The times of an animation already count its delay. */
const optionsIn = (params: Params): PlayedOptions =>
  Object.fromEntries(optionNames.flatMap(name => (name in params ? [[name, params[name]]] : [])))

const isMobile = (viewMode: string): boolean => viewMode.toLowerCase() === 'mobile'
const animatorOf = memoize((isMobileView: boolean) => new Animator(isMobileView, outsideSteps))
const animatorFor = (viewMode: string): Animator => animatorOf(isMobile(viewMode))

export function validateSchema(
  schema: Schema,
  values: Record<string, unknown>,
  report?: (wrong: readonly object[]) => void,
): boolean {
  // `report` is called only if something doesn't fit, and the result is true when nothing is
  // wrong.
  const wrong = mismatches(schema, values)
  if (wrong.length) report?.(wrong)
  return !wrong.length
}

/** The usual parameters of each animation, as the editor offers them: first for the entrance, then for modes. */
const entrances = Object.entries(presets).filter(([name]) => /In$|^Reveal$/.test(name))
/**
 * An entrance can appear twice. A preset named FadeIn would give a 'screenIn' entry with its own
 * parameters and a 'modeIn' entry with delay 0, but one named BounceIn only the first. Presets
 * that are neither entrances nor ModesMotion have no `action` key at all.
 */
const viewerDefaults = [
  ...Object.entries(presets).map(([name, params]) => {
    const action = name === 'ModesMotion' ? 'modeChange' : entrances.some(([own]) => own === name) && 'screenIn'
    return { ...(action && { action }), name, params }
  }),
  ...entrances
    .filter(([name]) => !/^(?:Bounce|Glide)/.test(name))
    .map(([name, params]) => ({ action: 'modeIn', name, params: { ...params, delay: 0 } })),
]

/** The instance for a view. It needs no engine of its own, because the browser plays the animations. */
export const create = (_engine?: unknown, _window?: Window, viewMode = 'desktop'): AnimationsInstance =>
  new AnimationsInstance(viewMode)
/**
 * Made at the first call for each kind of view and then reused. The empty string counts as not
 * mobile.
 */
export const animationsFor = memoize((isMobileView: boolean) => create(undefined, window, isMobileView ? 'mobile' : ''))
export type { AnimationsInstance }
