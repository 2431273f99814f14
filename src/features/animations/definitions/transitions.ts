// Transitions from one page or picture to the next.
import type { Track } from '../tracks'
import { type AnimationProperties, atLeast, type Schema, timed } from './definition'

/**
 * `source` holds the elements that leave and `destination` those that come in. `duration` and
 * `delay` are in seconds.
 */
interface Change {
  source: readonly HTMLElement[]
  destination: readonly HTMLElement[]
  duration: number
  delay: number
  params: Record<string, any>
}
interface Transition {
  properties: AnimationProperties
  /**
   * Only describes the movements and plays nothing: each element of both lists gets one track,
   * sources first.
   */
  tracks(change: Change): readonly Track[]
}

const gone = { opacity: 0 }
const there = { opacity: 1 }
const transition = (defaultDuration: number, own: Schema, tracks: Transition['tracks']): Transition => ({
  properties: { defaultDuration, schema: timed(own) },
  tracks,
})
/**
 * Seconds between the starts of neighbours in a list. With 0 they all start together.
 */
const staggered = { stagger: { type: 'number', default: 0 } } as const

/**
 * Both lists move the same way, so the new elements push the old ones out. In a window 1000 pixels
 * wide, `SlideHorizontal` takes the source from its place to x = -1000 while the destination comes
 * from x = 1000; `reverse` swaps the signs.
 */
const slide = (axis: 'x' | 'y', size: 'width' | 'height') =>
  transition(
    0.6,
    { reverse: { type: 'boolean', default: false }, [size]: atLeast(0) },
    ({ source, destination, duration, delay, params }) => {
      const { reverse, ease = 'Cubic.easeInOut' } = params
      // Because of `??`, a given size of 0 counts and means no movement. Without one, the window
      // is measured at each call.
      const way = (params[size] ?? (axis === 'x' ? innerWidth : innerHeight)) * (reverse ? -1 : 1)
      const timing = { start: delay, duration, ease }
      // The source has no `from` and the destination no `to`: `withEnds` lets a movement that only
      // has a beginning end at the element's rest.
      return [
        ...source.map(element => ({ ...timing, element, to: { [axis]: -way } })),
        ...destination.map(element => ({ ...timing, element, from: { [axis]: way } })),
      ]
    },
  )

export const transitions: Readonly<Record<string, Transition>> = {
  NoTransition: transition(0, {}, ({ source, destination, duration, delay }) =>
    [...source, ...destination].map(element => ({ element, start: delay, duration })),
  ),
  CrossFade: transition(0.6, staggered, ({ source, destination, duration, delay, params }) => {
    // `stagger` has no fallback here, unlike the eases, so `params` must carry a number: without
    // it, `at * stagger` would make each start NaN.
    const { stagger, sourceEase = 'Sine.easeInOut', destEase = 'Quad.easeInOut' } = params
    return [
      ...source.map((element, at) => ({
        element,
        start: delay + at * stagger,
        duration,
        ease: sourceEase,
        from: there,
        to: gone,
      })),
      ...destination.map((element, at) => ({
        element,
        start: delay + at * stagger,
        duration,
        ease: destEase,
        from: gone,
        to: there,
      })),
    ]
  }),
  OutIn: transition(0.7, staggered, ({ source, destination, duration, delay, params }) => {
    const { stagger, sourceEase = 'Strong.easeOut', destEase = 'Strong.easeIn' } = params
    // The destination waits for this half. With 0.7 seconds and no delay, the source fades until
    // 0.35 and the destination from then to 0.7. A stagger comes on top and lengthens the whole.
    const half = duration / 2
    return [
      ...source.map((element, at) => ({
        element,
        start: delay + at * stagger,
        duration: half,
        ease: sourceEase,
        from: there,
        to: gone,
      })),
      ...destination.map((element, at) => ({
        element,
        start: delay + half + at * stagger,
        duration: half,
        ease: destEase,
        from: gone,
        to: there,
      })),
    ]
  }),
  Shrink: transition(0.6, staggered, ({ source, destination, duration, delay, params }) => [
    ...source.map((element, at) => ({
      element,
      start: delay + at * params['stagger'],
      duration,
      ease: 'Sine.easeInOut',
      from: there,
      to: { scaleX: 0, scaleY: 0, ...gone },
    })),
    ...destination.map((element, at) => ({
      element,
      start: delay + at * params['stagger'],
      duration,
      ease: 'Sine.easeInOut',
      from: gone,
      to: there,
    })),
  ]),
  SlideHorizontal: slide('x', 'width'),
  SlideVertical: slide('y', 'height'),
}
