// How components come in: each from out of sight to its place. Phones have some with other measures.
import { atLeast, choice, timed, type Definition, type Movement, type Schema, type Stage } from './definition'
import { angleOf, heightAbove, opposite, ownSide, roomBeside, sideClip, steps, wholeClip } from './geometry'

type Build = (stage: Stage) => readonly Movement[]
const entrance = (groups: string, own: Schema, movements: Build): Definition => ({
  properties: {
    groups: [...groups.split(' ').filter(Boolean), 'entrance', 'animation'],
    schema: timed(own),
    hideOnStart: true,
    viewportThreshold: 0.15,
  },
  movements,
})

const fade = ({ duration, delay }: Stage, ease: string, share = 1, from = 0): Movement => ({
  start: delay, duration: duration * share, ease, from: { opacity: from }, to: { opacity: 1 },
})
const move = ({ duration, delay }: Stage, ease: string, from: Movement['from'] & {}, share = 1): Movement => ({
  start: delay, duration: duration * share, ease, from,
})

const rightOrLeft = 'right, left'
const allSides = 'top, right, bottom, left'
const powers = 'soft, medium, hard'
export const scaleByPower: Record<string, number> = { soft: 0.85, medium: 0.4, hard: 0 }
export const spinByPower: Record<string, number> = { soft: 0.8, medium: 0.5, hard: 0 }
export const clipByPower: Record<string, number> = { soft: 70, medium: 35, hard: 0 }
export const bounces: Record<string, readonly number[]> = { soft: [0.6, 0.25], medium: [0.9, 0.22], hard: [1.3, 0.2] }

/** Around an axis through the middle, or behind it. */
export const turnAround = (side: string, degrees: number): { rotationX: number; rotationY: number } => ({
  rotationX: side === 'top' ? degrees : side === 'bottom' ? -degrees : 0,
  rotationY: side === 'right' ? degrees : side === 'left' ? -degrees : 0,
})
/** Around the edge at that side. */
export const hinges: Record<string, { origin: string; rotationX: number; rotationY: number }> = {
  top: { origin: '50% 0%', rotationX: -90, rotationY: 0 }, right: { origin: '100% 50%', rotationX: 0, rotationY: -90 },
  bottom: { origin: '50% 100%', rotationX: 90, rotationY: 0 }, left: { origin: '0% 50%', rotationX: 0, rotationY: 90 },
}
/** Behind the component, so that it comes in on an arc. */
export const arcOrigin = (element: HTMLElement, share: number): string => `50% 50% ${-share * element.offsetWidth}px`
export const floats: Record<string, number> = { top: 60, right: 120, bottom: 60, left: 120 }

export function floatOffset(
  element: HTMLElement,
  direction: string,
  distance = floats[direction] ?? 0,
): { x: number; y: number } {
  const [x, y] = steps[direction] ?? [0, 0]
  return { x: roomBeside(element, x, distance), y: y * distance }
}
/** From beyond the window's edge. Corners come from two sides. */
export function flyOffset(element: HTMLElement, direction: string): { x: number; y: number } {
  const { left, right, top, bottom } = element.getBoundingClientRect()
  const has = (side: string): boolean => direction.split(' ').includes(side)
  return {
    x: has('right') ? innerWidth - left : has('left') ? -right : 0,
    y: has('bottom') ? innerHeight - top : has('top') ? -bottom : 0,
  }
}
export function cornerOffset(element: HTMLElement, direction: string, share: number): { x: number; y: number } {
  const side = (one: string, other: string): number =>
    direction.includes(one) ? -1.1 : direction.includes(other) ? 1.1 : 0
  const [x, y] = [
    (element.offsetWidth * side('left', 'right')) / share,
    (element.offsetHeight * side('top', 'bottom')) / share,
  ]
  const angle = (angleOf(element) * Math.PI) / 180
  return { x: x * Math.cos(angle) - y * Math.sin(angle), y: x * Math.sin(angle) + y * Math.cos(angle) }
}
export const glideOffset = ({ angle, distance }: Record<string, any>): { x: number; y: number } => {
  const radians = (angle * Math.PI) / 180
  return { x: Math.round(Math.sin(radians) * distance), y: Math.round(-Math.cos(radians) * distance) }
}
export function slideOffset(element: HTMLElement, direction: string, visible: number): { x: number; y: number } {
  const [x, y] = steps[direction] ?? [0, 0]
  const { width, height } = element.getBoundingClientRect()
  return { x: (x * width * (100 - visible)) / 100, y: (y * height * (100 - visible)) / 100 }
}

const arc = (degrees: number, originShare: number, perspective: number, ease: string): Build => stage => [
  fade(stage, ease),
  move(
    stage, ease,
    {
      ...turnAround(stage.params['direction'], degrees), perspective,
      transformOrigin: arcOrigin(stage.element, originShare),
    },
  ),
]
const fold =
  (degrees: number): Build =>
  stage => {
    const { origin, rotationX, rotationY } = hinges[ownSide(stage.params['direction'], stage.element)]!
    const share = degrees / 90
    return [
      fade(stage, 'Quad.easeOut', 0.5),
      move(stage, 'Quad.easeOut', {
        rotationX: rotationX * share,
        rotationY: rotationY * share,
        perspective: 800,
        transformOrigin: origin,
      }),
    ]
  }
const flip = (ease: string): Build => stage => [
  fade(stage, ease, 0.25),
  move(stage, ease, { ...turnAround(ownSide(stage.params['direction'], stage.element), 90), perspective: 800 }, 0.75),
]
const turn = (degrees: number): Build => stage => {
  const { left, right, height } = stage.element.getBoundingClientRect()
  const isRight = stage.params['direction'] === 'right'
  return [
    fade(stage, 'Linear.easeIn'),
    move(stage, 'Circ.easeOut', { x: isRight ? innerWidth - left : -right, y: heightAbove(height) }),
    move(stage, 'Linear.easeOut', { rotation: isRight ? degrees : -degrees }),
  ]
}
const grow = (table: Record<string, number>, fadeEase: string, ease: string): Build => stage => {
  const scale = table[stage.params['power']]!
  return [fade(stage, fadeEase), move(stage, ease, { scaleX: scale, scaleY: scale })]
}
const dropByPower: Record<string, number> = { soft: 1.2, medium: 3.6, hard: 6 }

const bounce: Build = stage => {
  const { element, duration, delay, params } = stage
  const approach = duration * 0.3
  const ends = { ease: 'Elastic.easeOut', easeParams: bounces[params['bounce']]! }
  const near = cornerOffset(element, params['direction'], 3)
  return [
    fade(stage, 'Cubic.easeIn', 0.3),
    {
      start: delay, duration: approach, ease: 'Expo.easeIn',
      from: { ...cornerOffset(element, params['direction'], 2), scaleX: 0, scaleY: 0 },
      to: { ...near, scaleX: 0.3, scaleY: 0.3 },
    },
    { start: delay + approach, duration: duration - approach, ...ends, from: { ...near, scaleX: 0.3, scaleY: 0.3 } },
  ]
}
const slide = (ease: string): Build => stage => {
  const { element, params } = stage
  const visible = clipByPower[params['power']] ?? 0
  const clip = sideClip(opposite[ownSide(params['direction'], element)]!, visible)
  return [
    fade(stage, ease, 0.25),
    { ...move(stage, ease, { clipPath: clip }), to: { clipPath: wholeClip(element) } },
    move(stage, ease, slideOffset(element, params['direction'], visible)),
  ]
}
const reveal: Build = stage => {
  const { element, params } = stage
  const ease = 'Cubic.easeInOut'
  return [
    fade(stage, ease, 0.25),
    {
      ...move(stage, ease, { clipPath: sideClip(ownSide(params['direction'], element)) }),
      to: { clipPath: wholeClip(element) },
    },
  ]
}
const spin = (stage: Stage): readonly Movement[] => {
  const scale = spinByPower[stage.params['power']]!
  const rotation = (stage.params['direction'] === 'cw' ? -360 : 360) * stage.params['cycles']
  const ease = 'Quad.easeOut'
  return [fade(stage, ease), move(stage, ease, { scaleX: scale, scaleY: scale }), move(stage, ease, { rotation })]
}
const float = (distance: Record<string, number>, ease: string): Build => stage => {
  const { direction } = stage.params
  return [fade(stage, 'Cubic.easeIn'), move(stage, ease, floatOffset(stage.element, direction, distance[direction]))]
}

const eight = 'top, top left, top right, left, bottom, bottom left, bottom right, right'
const five = 'top left, top right, center, bottom right, bottom left'
const cycles = (preset: number) => ({ ...atLeast(0, preset), step: 0.25 })
const fly = entrance('', { direction: choice(eight, 'right') }, stage => [
  fade(stage, 'Linear.easeIn'), move(stage, 'Sine.easeOut', flyOffset(stage.element, stage.params['direction'])),
])
const bounceIn = entrance('', { bounce: choice(powers, 'medium'), direction: choice(five, 'top left') }, bounce)
const revealIn = entrance('mask', { direction: choice('top, right, center, bottom, left', 'left') }, reveal)
const glide = entrance('', { angle: { ...atLeast(0, 0), max: 360 }, distance: atLeast(0, 0) }, stage => [
  fade(stage, 'Cubic.easeIn', 0.5), move(stage, 'Sine.easeOut', glideOffset(stage.params)),
])

export const entrances: Readonly<Record<string, Definition>> = {
  ArcIn: entrance('3d', { direction: choice(rightOrLeft, 'left') }, arc(180, 1.5, 200, 'Sine.easeInOut')),
  DropIn: entrance('', { power: choice(powers, 'hard') }, grow(dropByPower, 'Sine.easeIn', 'Sine.easeIn')),
  ExpandIn: entrance('', { power: choice(powers, 'hard') }, grow(scaleByPower, 'Cubic.easeIn', 'Sine.easeIn')),
  FadeIn: entrance('', {}, stage => [fade(stage, 'Cubic.easeIn')]),
  FlipIn: entrance('3d', { direction: choice(allSides, 'left') }, flip('Strong.easeIn')),
  FloatIn: entrance('', { direction: choice(allSides, 'right') }, float(floats, 'Sine.easeOut')),
  FlyIn: fly,
  FoldIn: entrance('3d', { direction: choice(allSides, 'left') }, fold(90)),
  Reveal: revealIn,
  SlideIn: entrance(
    'mask',
    { direction: choice(allSides, 'left'), power: choice(powers, 'hard') },
    slide('Cubic.easeInOut'),
  ),
  SpinIn: entrance('', { cycles: cycles(5), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'hard') }, spin),
  TurnIn: entrance('', { direction: choice(rightOrLeft, 'left') }, turn(90)),
  BounceIn: bounceIn,
  GlideIn: glide,
}

const fifty = { top: 50, right: 50, bottom: 50, left: 50 }
/** Smaller movements for smaller windows. */
export const mobileEntrances: Readonly<Record<string, Definition>> = {
  ArcIn: entrance('3d', { direction: choice(rightOrLeft, 'left') }, arc(135, 0.5, 200, 'Quad.easeOut')),
  DropIn: entrance('', { power: choice(powers, 'soft') }, grow(dropByPower, 'Quad.easeOut', 'Quad.easeOut')),
  ExpandIn: entrance('', { power: choice(powers, 'soft') }, grow(scaleByPower, 'Quad.easeOut', 'Quad.easeOut')),
  FadeIn: entrance('', {}, stage => [fade(stage, 'Cubic.easeInOut')]),
  FlipIn: entrance('3d', { direction: choice(allSides, 'left') }, flip('Quad.easeOut')),
  FloatIn: entrance('', { direction: choice(allSides, 'right') }, float(fifty, 'Quad.easeInOut')),
  FlyIn: fly,
  FoldIn: entrance('3d', { direction: choice(allSides, 'left') }, fold(45)),
  Reveal: revealIn,
  SlideIn: entrance(
    'mask',
    { direction: choice(allSides, 'bottom'), power: choice(powers, 'soft') },
    slide('Cubic.easeInOut'),
  ),
  SpinIn: entrance(
    '',
    { cycles: cycles(1), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'medium') },
    spin,
  ),
  TurnIn: entrance('', { direction: choice(rightOrLeft, 'right') }, turn(45)),
  BounceIn: bounceIn,
  GlideIn: glide,
  DropClipIn: entrance('', { power: choice(powers, 'soft') }, stage => {
    const scale = dropByPower[stage.params['power']]!
    const clip = sideClip('center', 100 / scale)
    return [
      fade(stage, 'Circ.easeOut'),
      move(stage, 'Quad.easeOut', { scaleX: scale, scaleY: scale }),
      { ...move(stage, 'Quad.easeOut', { clipPath: clip }), to: { clipPath: wholeClip(stage.element) } },
    ]
  }),
  CornerIn: entrance('', { direction: choice(rightOrLeft, 'right') }, stage => {
    const isRight = stage.params['direction'] === 'right'
    const transformOrigin = isRight ? '100% 100%' : '0% 100%'
    return [
      fade(stage, 'Linear.easeIn'),
      { ...move(stage, 'Quad.easeOut', { rotation: isRight ? 45 : -45, transformOrigin }), to: { transformOrigin } },
    ]
  }),
}
