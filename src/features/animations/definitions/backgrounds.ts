// Animations of backgrounds that follow the scroll. Most run from the moment when the component appears at the bottom
// of the window to the moment when it disappears at the top.
import {
  type AnimationProperties,
  atLeast,
  type Definition,
  type Measures,
  type Movement,
  type Schema,
  type Stage,
  timed,
} from './definition'
import { clipTo, wholeClip } from './geometry'

const through = ({ height = 0 }: Measures, screen: number): number => screen + height
const halfWay = ({ height = 0, top = 0 }: Measures, screen: number, site: number): number =>
  Math.min(site - top, (screen + height) / 2, 0.9 * screen)
const wholePage = (_: Measures, screen: number, site: number): number => Math.max(0, site - screen)

type Build = (stage: Stage) => readonly Movement[]
type More = Pick<AnimationProperties, 'getMaxTravel'>
const effect = (own: Schema, more: More, movements: Build): Definition => ({
  properties: {
    hideOnStart: false,
    groups: ['animation', 'background'],
    schema: timed(own),
    getMaxTravel: through,
    ...more,
  },
  // The movement without values keeps the whole length, so that the others keep their shares of it.
  movements: stage => [{ start: stage.delay, duration: stage.duration }, ...movements(stage)],
})

/** A movement during a part of the way, from one share of it to another. */
const between = (
  { duration, delay }: Stage,
  [start, end]: readonly [number, number],
  ease: string,
  movement: Pick<Movement, 'from' | 'to' | 'element'>,
): Movement => ({ start: delay + duration * start, duration: duration * Math.max(0, end - start), ease, ...movement })

const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale })
const fadeOut = (stage: Stage, range: readonly [number, number], ease: string): Movement =>
  between(stage, range, ease, { from: { opacity: 1 }, to: { opacity: 0 } })
/**
 * The vertical way of a picture that stays in place in the window. With a small speed it seems to scroll slower than
 * the page.
 */
function wayOf({ element, params }: Stage, speed = params['speedFactor']): readonly [from: number, to: number] {
  const { viewPortHeight = innerHeight, componentHeight = element.offsetHeight } = params
  return [-viewPortHeight * speed, componentHeight * speed]
}
const drift = (stage: Stage, [from, to] = wayOf(stage), ease = 'none'): Movement =>
  between(stage, [0, 1], ease, { from: { y: from }, to: { y: to } })

/** How much nearer an element must be to look larger by this factor, seen from 100 pixels. */
export const depthOf = (scale: number): number => (100 * (scale - 1)) / (scale || 0.0001)
/**
 * Brings the picture nearer. `eyes` is the height of the visitor's eyes above or below its middle, at start and end.
 */
const nearer = (stage: Stage, from: number, to: number, ease: string, eyes: readonly [number, number] = [0, 0]) =>
  between(stage, [0, 1], ease, {
    from: { z: depthOf(from), perspective: 100, pivotY: eyes[0] },
    to: { z: depthOf(to), perspective: 100, pivotY: eyes[1] },
  })

/** The wider a strip is, the larger a slanted picture must be to fill its corners. */
const wideness = ({ element }: Stage): number => element.offsetWidth / (element.offsetHeight || 1)
const radians = (degrees: number): number => (degrees * Math.PI) / 180

const element = { type: 'element' } as const
const number = (preset: number) => ({ type: 'number', default: preset }) as const
const parallax = { parallaxParent: element }
const perspective = { perspectiveParent: element }
const measured = { viewPortHeight: atLeast(0), componentHeight: atLeast(0), browserFlags: { type: 'object' } } as const

const pan =
  (sign: number): Build =>
  stage => {
    const way = stage.element.offsetWidth * stage.params['speedFactor'] * sign
    return [
      between(stage, [0, 1], 'none', { from: { ...scaled(1.2), x: -way / 2 }, to: { ...scaled(1.2), x: way / 2 } }),
    ]
  }

export const backgrounds: Readonly<Record<string, Definition>> = {
  BackgroundParallaxZoom: {
    properties: { hideOnStart: false, groups: ['animation', 'background'], schema: {} },
    movements: () => [],
  },
  BgParallax: effect({ ...parallax, speedFactor: number(0.8) }, {}, stage => [drift(stage)]),
  // The picture stays in place in the window, and the component moves over it.
  BgReveal: effect({ ...parallax, speedFactor: number(1) }, {}, stage => [drift(stage)]),
  BgFadeIn: effect({}, { getMaxTravel: halfWay }, stage => [
    between(stage, [0, 1], 'sine.in', { from: { opacity: 0 }, to: { opacity: 1 } }),
  ]),
  BgZoomIn: effect({ ...perspective, ...parallax, speedFactor: number(0.8) }, {}, stage => {
    const [from, to] = wayOf(stage)
    return [drift(stage), nearer(stage, 1, 1.667, 'sine.in', [-from, -to])]
  }),
  BgZoomOut: effect(perspective, {}, stage => [nearer(stage, 1.5, 1, 'sine.out')]),
  // The element clips its layers. If it grew itself, it would cover the components beside it.
  BgCloseUp: effect(perspective, {}, stage => [
    ...[...stage.element.children].map(element => ({ ...nearer(stage, 1, 5, 'none'), element })),
    fadeOut(stage, [0.55, 0.95], 'none'),
  ]),
  BgPullBack: effect({ ...perspective, ...parallax, viewportHeight: atLeast(0), speedFactor: number(1) }, {}, stage => [
    { ...nearer(stage, 2, 1, 'sine.out'), duration: stage.duration / 2 },
  ]),
  BgFadeOut: effect({}, {}, stage => [fadeOut(stage, [0.6, 1], 'sine.out')]),
  BgPanLeft: effect({ speedFactor: atLeast(0, 0.2), ...perspective, ...parallax }, {}, pan(-1)),
  BgPanRight: effect({ speedFactor: atLeast(0, 0.2), ...perspective, ...parallax }, {}, pan(1)),
  BgRotate: effect(perspective, {}, stage => {
    const { sin, cos, max } = Math
    const wide = wideness(stage)
    // The corners of a narrow column are as far away as those of a wide strip.
    const turned = cos(radians(22)) + max(wide, 1 / (wide || 1)) * sin(radians(22))
    return [
      between(stage, [0, 1], 'sine.out', {
        from: { ...scaled(1.1 * turned), rotation: 22 },
        to: { ...scaled(1.1), rotation: 0 },
      }),
    ]
  }),
  BgUnwind: effect({ clipParent: element }, {}, stage => [
    between(stage, [0, 0.5], 'sine.out', {
      from: { clipPath: clipTo(stage.element, 'center', 40) },
      to: { clipPath: wholeClip(stage.element) },
    }),
  ]),
  BgFake3D: effect({ speedFactor: number(0.9), ...parallax }, {}, stage => [
    drift(stage, wayOf(stage), 'sine.out'),
    nearer(stage, 1, 1.2, 'sine.in', wayOf(stage)),
    between(stage, [0, 1], 'none', { from: { scaleX: 1, scaleY: 1.3 }, to: scaled(1) }),
  ]),
  BgSkew: effect(perspective, {}, stage => [
    between(stage, [0, 0.5], 'sine.out', { from: scaled(1 + wideness(stage) * Math.tan(radians(20))), to: scaled(1) }),
    between(stage, [0, 0.5], 'sine.out', { from: { skewY: 20, perspective: 800 }, to: { skewY: 0, perspective: 800 } }),
  ]),
  BgFadeBack: effect({}, {}, stage => [
    fadeOut(stage, [0.6, 1], 'none'),
    between(stage, [0.6, 0.85], 'sine.out', { from: scaled(1), to: scaled(0.7) }),
  ]),
  BgShrink: effect({}, {}, stage => [between(stage, [0.3, 0.5], 'sine.out', { from: scaled(1), to: scaled(0.8) })]),
  BgExpand: effect({}, {}, stage => [between(stage, [0.25, 0.45], 'sine.out', { from: scaled(0.8), to: scaled(1) })]),
  // The site's picture is higher than the window by this share.
  SiteBackgroundParallax: effect({ speedFactor: number(0.2) }, { getMaxTravel: wholePage }, stage => {
    const way = stage.element.parentElement!.offsetHeight * stage.params['speedFactor']
    return [between(stage, [0, 1], 'none', { from: { y: 0 }, to: { y: -way } })]
  }),
  BackgroundReveal: effect(measured, {}, () => []),
  BackgroundParallax: effect({ speedFactor: number(0.2), ...measured }, {}, stage => [
    drift(stage, wayOf(stage, -stage.params['speedFactor'])),
  ]),
  BackgroundZoom: effect({ ...measured, speedFactor: number(-0.8) }, {}, stage => [
    between(stage, [0, 1], 'Sine.easeIn', { from: { z: 0, perspective: 100 }, to: { z: 40, perspective: 100 } }),
  ]),
  BackgroundFadeIn: effect({}, { getMaxTravel: halfWay }, stage => [
    between(stage, [0, 1], 'Circ.easeIn', { from: { opacity: 0 }, to: { opacity: 1 } }),
  ]),
  BackgroundBlurIn: effect({ blur: atLeast(0, 20) }, { getMaxTravel: halfWay }, stage => [
    between(stage, [0, 1], 'Circ.easeIn', { from: { blur: stage.params['blur'] }, to: { blur: 0 } }),
  ]),
}
