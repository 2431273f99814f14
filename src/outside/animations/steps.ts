// Animations that only external packages ask for: the steps from which they build effects of their own.
import { clearStyles } from '../../features/animations/clearStyles'
import { depthOf } from '../../features/animations/definitions/backgrounds'
import { type Definition, type Schema, type Stage, timed } from '../../features/animations/definitions/definition'
import { clipTo, wholeClip } from '../../features/animations/definitions/geometry'
import type { Frame } from '../../features/animations/frames'
import { releaseFromTimelines } from '../../features/animations/timeline'
import type { Follower, Score } from './played'

/** Clips elements. Where the values say nothing, the whole element can be seen. */
const clipPath: Definition = {
  properties: {},
  // Yields one movement over the whole duration. The values are read when the movement is built,
  // so `whole` is the clip that `wholeClip` gives for the element at that moment.
  movements({ element, duration, delay, params }) {
    const whole = wholeClip(element)
    // Both spellings of the property are accepted, the unprefixed one first. The default covers a
    // missing `from` or `to`, so a call with only `to` starts from the whole clip.
    const clipOf = (values: Record<string, string> = {}): Frame => ({
      clipPath: values['clipPath'] ?? values['webkitClipPath'] ?? whole,
    })
    return [{ start: delay, duration, ease: params['ease'], from: clipOf(params['from']), to: clipOf(params['to']) }]
  },
}

// ---- Backgrounds that follow the scroll. Most move in windows of the way: one at its start, and one at its end.

const share = { type: 'number', min: 0, max: 1 } as const
/**
 * The test is against undefined, so a preset of 0 still becomes a `default`. Without a preset the
 * schema has no such key at all.
 */
const number = (preset?: number) => ({ type: 'number', ...(preset !== undefined && { default: preset }) }) as const
const text = { type: 'string' } as const
const element = { type: 'element' } as const
const range: Schema = { start: share, end: share, ease: text }
/**
 * The fields in `own` are spread last, so a definition could replace `start`, `end` or `ease` with
 * a schema of its own.
 */
const windows = (own: Schema): Schema => ({
  in: { type: 'object', properties: { ...range, ...own } },
  out: { type: 'object', properties: { ...range, ...own } },
})
/**
 * With a duration of 10 and a last window that ends at 0.8, the movements alone would be over at
 * 8. The empty one in front of them reaches 10.
 */
const background = (own: Schema, movements: Definition['movements'], getMaxTravel?: Travel): Definition => ({
  properties: {
    hideOnStart: false,
    groups: ['animation', 'background'],
    schema: timed(own),
    ...(getMaxTravel && { getMaxTravel }),
  },
  // The movement without values keeps the whole length, so that the windows keep their shares of it.
  movements: stage => [{ start: stage.delay, duration: stage.duration }, ...movements(stage)],
})
type Travel = NonNullable<Definition['properties']['getMaxTravel']>

const warn = (name: string, text: string): void => console.warn(`dorvo-animations: ${name}: ${text}`)
/**
 * Warns but goes on. A missing element is replaced by the parent of the animated element, or by
 * that element itself if it has no parent, so callers can measure the result without a check for
 * null.
 */
const parentOf = (name: string, key: string, { params, element: own }: Stage): HTMLElement => {
  if (!params[key]) warn(name, `"${key}: element" is a mandatory parameter for this animation`)
  return params[key] ?? own.parentElement ?? own
}

interface Window {
  start?: number
  end?: number
  ease?: string
  [value: string]: unknown
}
/** A movement in a part of the way, given in shares of it. */
function within({ duration, delay }: Stage, { start, end, ease = 'none' }: Window, from: Frame, to: Frame) {
  // With a delay of 2, a duration of 10 and a window from 0.25 to 0.75, the movement starts at 2 +
  // 10 * 0.25 = 4.5 and lasts 5. A window that ends before it starts gets the length 0, not a
  // negative one. Both ends must be set by the caller.
  return { start: delay + duration * start!, duration: duration * Math.max(end! - start!, 0), ease, from, to }
}
type Look = (window: Window, stage: Stage) => Frame
/** Comes from the look of the first window to the usual one, and goes on to that of the last window. */
const inWindows =
  (name: string, usual: (stage: Stage) => Frame, look: Look, isTurned = false): Definition['movements'] =>
  stage => {
    const base = usual(stage)
    return (['in', 'out'] as const).flatMap(key => {
      const window = stage.params[key] as Window | undefined
      // A window without two finite ends is left out silently, so an animation may have only `in`,
      // only `out`, or neither. Texts and NaN count as missing, too.
      if (!Number.isFinite(window?.start) || !Number.isFinite(window?.end)) return []
      const { start, end } = window as Required<Window>
      // This only warns, because `within` shortens such a window to nothing. Equal values pass
      // without a word.
      if (end < start) warn(name, `"${key}" end value ${end} must be larger than "${key}" start value ${start}`)
      const own = look(window!, stage)
      // Only what the window changes is animated.
      const rest = Object.fromEntries(Object.entries(base).filter(([field]) => field in own))
      // Normally `in` leads from its own look to the usual one, and `out` from the usual one to
      // its own. When turned, both run the other way. With a base opacity of 1 and an `in` opacity
      // of 0, the fade goes from 0 to 1.
      return (key === 'in') === isTurned ? within(stage, window!, rest, own) : within(stage, window!, own, rest)
    })
  }

const along = (axis: 'x' | 'y'): Definition =>
  background({ ...range, from: number(), to: number() }, stage => {
    // The defaults span the whole way and start at 0, so `to: 100` alone moves from 0 to 100.
    const { start = 0, end = 1, ease, from = 0, to = 0 } = stage.params
    return [within(stage, { start, end, ease }, { [axis]: from }, { [axis]: to })]
  })

/**
 * The perspective is the same for each scale, so between two of these looks only `z` differs.
 */
const near = (scale: number): Frame => ({ z: depthOf(scale), perspective: 100 })
/**
 * Leaves out what the window doesn't name instead of filling in a default. A window with only
 * `skewX` therefore has no `skewY`, and `inWindows` then drops that field from the usual look as
 * well.
 */
const given = (values: Record<string, unknown>, names: readonly string[]): Frame =>
  Object.fromEntries(names.filter(name => values[name] !== undefined).map(name => [name, values[name]]))

const backgrounds: Readonly<Record<string, Definition>> = {
  BaseBgFade: background(
    { baseOpacity: { type: 'number', min: 0, default: 1 }, ...windows({ opacity: share }) },
    inWindows(
      'BaseBgFade',
      ({ params }) => ({ opacity: params['baseOpacity'] }),
      ({ opacity = 1 }) => ({ opacity: opacity as number }),
    ),
  ),
  BaseBgPositionX: along('x'),
  BaseBgPositionY: along('y'),
  BaseBgParallaxY: background(
    { ...range, parallaxParent: element, viewportHeight: { type: 'number', min: 0 }, speedFactor: number() },
    stage => {
      const { start = 0, end = 1, ease, speedFactor = 0, viewportHeight = innerHeight } = stage.params
      // With a viewport of 800, a parent 600 high and a factor of 0.5, `first` is -400 and `last`
      // is 300.
      const [first, last] = [
        -viewportHeight * speedFactor,
        parentOf('BaseBgParallaxY', 'parallaxParent', stage).offsetHeight * speedFactor,
      ]
      const way = last - first
      // The window gets just its part of the full way. In the example above the way is 700, so a
      // window from 0.25 to 0.75 goes from -400 + 175 = -225 to 300 - 175 = 125. Distance and
      // duration shrink alike, so a shorter window isn't faster.
      return [within(stage, { start, end, ease }, { y: first + way * start }, { y: last - way * (1 - end) })]
    },
  ),
  BaseBgRotate: background(
    { baseRotation: number(0), ...windows({ rotation: number() }) },
    inWindows(
      'BaseBgRotate',
      ({ params }) => ({ rotation: params['baseRotation'] }),
      ({ rotation = 0 }) => ({ rotation: rotation as number }),
    ),
  ),
  BaseBgScale: background(
    { baseScaleX: number(1), baseScaleY: number(1), ...windows({ scaleX: number(1), scaleY: number(1) }) },
    inWindows(
      'BaseBgScale',
      ({ params }) => ({ scaleX: params['baseScaleX'], scaleY: params['baseScaleY'] }),
      ({ scaleX = 1, scaleY = 1 }) => ({ scaleX: scaleX as number, scaleY: scaleY as number }),
    ),
  ),
  BaseBgSkew: background(
    { baseSkewX: number(0), baseSkewY: number(0), ...windows({ skewX: number(), skewY: number() }) },
    inWindows(
      'BaseBgSkew',
      ({ params }) => ({ skewX: params['baseSkewX'], skewY: params['baseSkewY'] }),
      window => given(window, ['skewX', 'skewY']),
    ),
  ),
  // It grows towards the visitor, so its windows run the other way round.
  BaseBgZoom: background(
    {
      perspectiveParent: element,
      viewportHeight: { type: 'number', min: 0 },
      speedFactor: number(0),
      baseScale: { type: 'number', min: 0, default: 1 },
      ...windows({ scale: { type: 'number', min: 0 } }),
    },
    stage => {
      // Only the height of the viewport has a fallback here. The other two have their defaults in
      // the schema above.
      const { speedFactor, baseScale, viewportHeight = innerHeight } = stage.params
      const height = parentOf('BaseBgZoom', 'perspectiveParent', stage).getBoundingClientRect().height
      const eyes = [-viewportHeight * speedFactor, height * speedFactor]
      const look: Look = ({ scale = 1 }) => near(scale as number)
      // The pivot is added after `inWindows` has built the movements, because it goes from the
      // first to the second of `eyes` in both windows, whichever way the scale runs. Being turned,
      // `in` leads from the base scale to that of the window, and `out` leads back.
      return inWindows(
        'BaseBgZoom',
        () => near(baseScale),
        look,
        true,
      )(stage).map(movement => ({
        ...movement,
        from: { ...movement.from, pivotY: eyes[0]! },
        to: { ...movement.to, pivotY: eyes[1]! },
      }))
    },
    ({ height = 0 }, screen) => screen + height,
  ),
  BaseBgClipPath: background(
    {
      clipParent: element,
      baseDirection: { type: 'string', default: 'initial' },
      baseMinimum: { ...share, default: 0 },
      ...windows({ direction: text, minimum: share }),
    },
    stage => {
      const parent = parentOf('BaseBgClipPath', 'clipParent', stage)
      // The shape is taken from the parent, not from the animated element. The minimum is a share
      // here but a percentage for `clipTo`, so 0.25 is passed on as 25. Without a side, or with
      // 'initial', the minimum has no effect.
      const clip = (side: unknown, minimum: unknown): Frame => ({
        clipPath: !side || side === 'initial' ? wholeClip(parent) : clipTo(parent, String(side), Number(minimum) * 100),
      })
      const { baseDirection, baseMinimum } = stage.params
      return inWindows(
        'BaseBgClipPath',
        () => clip(baseDirection, baseMinimum),
        ({ direction, minimum = 0 }) => clip(direction, minimum),
      )(stage)
    },
  ),
}

export const outsideSteps: Readonly<Record<string, Definition>> = { BaseClipPath: clipPath, ...backgrounds }

// ---- What the browser doesn't animate by itself, and what isn't a movement

type Values = Record<string, number>
type Params = Record<string, any>
type Times = Pick<Follower, 'start' | 'duration' | 'ease'>
/** Leads from the first values, which may only be known at the start, to the last ones. */
function towards(times: Times, from: () => Values, to: Values, write: (values: Values) => void): Follower {
  let first: Values | undefined
  return {
    ...times,
    write(share) {
      // Read once, at the first write, and then kept. Reading again would take values that this
      // follower has written itself for the start.
      first ??= from()
      // The names come from `to`, so a start value without an end is ignored, and an end without a
      // start value begins at 0.
      write(Object.fromEntries(Object.entries(to).map(([name, end]) => [name, mix(first![name] ?? 0, end, share)])))
    },
  }
}
/**
 * From 100 to 300, a share of 0.25 gives 150. Shares aren't limited, so 1.1 goes past the end, to
 * 320.
 */
const mix = (from: number, to: number, share: number): number => from + (to - from) * share
/**
 * Drops texts and undefined values. For scrolling, this is how an axis that wasn't given stays out
 * of the movement.
 */
const numbersIn = (values: Params): Values =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => typeof value === 'number'))

const followers: Readonly<Record<string, (target: any, params: Params, times: Times) => Follower>> = {
  // A start value comes from `from.attr`, or else from the element's attribute at the first write.
  // What can't be read as a number, such as `auto`, counts as 0.
  BaseAttribute: (target: Element, { from = {}, to = {} }, times) =>
    towards(
      times,
      () => mapped(to.attr, name => Number(from.attr?.[name] ?? target.getAttribute(name)) || 0),
      to.attr ?? {},
      values => Object.entries(values).forEach(([name, value]) => target.setAttribute(name, String(value))),
    ),
  // The start values must be a copy, since writing changes the target itself. Without it, the kept
  // values would move along with the target.
  BaseObjectProps: (target: Values, params, times) =>
    towards(
      times,
      () => ({ ...target }),
      numbersIn(params),
      values => void Object.assign(target, values),
    ),
  BaseScroll(target: (Window & typeof globalThis) | Element, { x, y }, times) {
    const place = (): Values => {
      // A window has no `scrollLeft`, so the scrolling element of the document is measured for it.
      const { scrollLeft, scrollTop } = target instanceof Element ? target : document.scrollingElement!
      return { left: scrollLeft, top: scrollTop }
    }
    // Each write is already one small step of the movement. With smooth scrolling set in the
    // page's styles, each step would otherwise start a slow movement of its own.
    return towards(times, place, numbersIn({ left: x, top: y }), values =>
      target.scrollTo({ ...values, behavior: 'instant' }),
    )
  },
}
const mapped = (record: object = {}, read: (name: string) => number): Values =>
  Object.fromEntries(Object.keys(record).map(name => [name, read(name)]))

const actions: Readonly<Record<string, (elements: HTMLElement[], params: Params) => Score>> = {
  BaseSequence: () => ({ tracks: [] }),
  BaseClear: (elements, { props, parentProps }) => ({
    tracks: [],
    after: [
      () => {
        clearStyles(elements, props)
        // Siblings share a parent, so the set keeps it from being cleared more than once. An
        // element without a parent adds nothing to the list.
        clearStyles([...new Set(elements.flatMap(({ parentElement }) => parentElement ?? []))], parentProps)
      },
    ],
  }),
  /** Ends all animations of the elements. They stay where they are. */
  ClearSequence(elements) {
    for (const animation of elements.flatMap(element => element.getAnimations())) {
      // An element that isn't drawn has no look to keep.
      if ((animation.effect as KeyframeEffect).target?.isConnected) animation.commitStyles()
      // The order matters: cancelling takes away the effect of the animation, so its current look
      // must have been written into the element's own style before.
      animation.cancel()
    }
    elements.forEach(releaseFromTimelines)
    // All the work is done while the score is made, so nothing is left to play.
    return { tracks: [] }
  },
}

/** The names that aren't movements of elements. */
export const otherNames = [...Object.keys(followers), ...Object.keys(actions)]
/**
 * A name that isn't a follower is taken for an action, and an unknown one throws, so `name` must
 * be one of `otherNames`. Actions get neither the duration nor the delay.
 */
export function scoreOf(name: string, targets: any[], duration: number, delay: number, params: Params): Score {
  const { ease, ...values } = params
  const follow = followers[name]
  if (!follow) return actions[name]!(targets, params)
  // Each target gets a follower of its own, because the follower keeps the start values of its
  // target.
  return { tracks: [], followers: targets.map(target => follow(target, values, { start: delay, duration, ease })) }
}
