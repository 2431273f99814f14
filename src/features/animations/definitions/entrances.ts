// Animations of components that appear. On phones, some of them differ.
import { atLeast, choice, type Definition, type Movement, type Schema, type Stage, timed } from './definition'
import { clipTo, heightAbove, opposite, ownSide, shiftTo, steps, wholeClip } from './geometry'
import {
  allSides,
  arcAround,
  clipByPower,
  cornerOffset,
  fiveCorners,
  floatOffset,
  flyOffset,
  glideOffset,
  hinge,
  powers,
  rightOrLeft,
  scaleByPower,
  spinByPower,
  turnAround,
  turnOffset,
  windowSides,
} from './ways'

type Build = (stage: Stage) => readonly Movement[]
/**
 * The filter drops blank names, so the list holds only real groups before the two common ones.
 * Definitions built here hide their component until the start, which is why the movements state a
 * `from`.
 */
const entrance = (groups: string, own: Schema, movements: Build): Definition => ({
  properties: {
    groups: [...groups.split(' ').filter(Boolean), 'entrance', 'animation'],
    schema: timed(own),
    hideOnStart: true,
    viewportThreshold: 0.15,
  },
  movements,
})

/** The initial opacity of components that must be rendered before they move. */
const HARDLY_SEEN = 0.01
/**
 * `share` counts from the start: with a duration of 2 and a share of 0.25, the component is opaque
 * after 0.5 seconds and the other movements go on. Fades in exits use the end of the time instead.
 */
const fade = ({ duration, delay }: Stage, ease: string, share = 1, from = 0): Movement => ({
  start: delay,
  duration: duration * share,
  ease,
  from: { opacity: from },
  to: { opacity: 1 },
})
/**
 * Only the start is given, as a difference from the component's normal state.
 */
const move = ({ duration, delay }: Stage, ease: string, from: Movement['from'] & {}, share = 1): Movement => ({
  start: delay,
  duration: duration * share,
  ease,
  from,
})

/**
 * The end is spelled out because a clip has to lead to another clip. `wholeClip` cuts nothing and
 * uses negative insets for content that sticks out: a child reaching 10 pixels above the component
 * gives `inset(-10px 0px 0px 0px)`, so it isn't cut off.
 */
const unveil = (stage: Stage, ease: string, clipPath: string): Movement => ({
  ...move(stage, ease, { clipPath }),
  to: { clipPath: wholeClip(stage.element) },
})

const arc =
  (degrees: number, depth: number, ease: string): Build =>
  stage => {
    // The direction is meant as the visitor sees it, but the turn happens in the component's own
    // axes. For a component rotated by 90 degrees, 'left' becomes its own 'bottom'.
    const side = ownSide(stage.params['direction'], stage.element)
    return [fade(stage, ease), move(stage, ease, arcAround(stage.element, side, degrees, depth))]
  }
/**
 * The fade takes only the first half, so the second half of the folding is fully visible.
 */
const fold =
  (degrees: number): Build =>
  stage => [
    fade(stage, 'Quad.easeOut', 0.5, HARDLY_SEEN),
    move(stage, 'Quad.easeOut', hinge(stage.element, ownSide(stage.params['direction'], stage.element), degrees)),
  ]
/**
 * Both movements start together. With a duration of 2, the fade ends after 0.5 and the turn after
 * 1.5 seconds, so the last quarter is still.
 */
const flip =
  (ease: string): Build =>
  stage => [
    fade(stage, ease, 0.25, HARDLY_SEEN),
    move(stage, ease, { ...turnAround(ownSide(stage.params['direction'], stage.element), 90), perspective: 800 }, 0.75),
  ]
/**
 * The offset function is a parameter because phones start from outside the window, by
 * `turnFromOutside`, while other views use `turnOffset`.
 */
const turn =
  (degrees: number, offsetOf: typeof turnOffset): Build =>
  stage => {
    const { direction } = stage.params
    const { x, y } = offsetOf(stage.element, direction)
    // x and y are separate movements with different eases, which bends the path. In a single
    // movement with one ease, the component would come in on a straight line.
    return [
      fade(stage, 'Linear.easeIn'),
      move(stage, 'Circ.easeOut', { x }),
      move(stage, 'Linear.easeOut', { y, rotation: direction === 'right' ? degrees : -degrees }),
    ]
  }
const grow =
  (table: Record<string, number>, fadeEase: string, ease: string): Build =>
  stage => {
    // The schema's choice must match the keys of the table. Any other power would give an
    // undefined scale.
    const scale = table[stage.params['power']]!
    return [fade(stage, fadeEase, 1, HARDLY_SEEN), move(stage, ease, { scaleX: scale, scaleY: scale })]
  }
/**
 * These start scales are above 1, so the component shrinks into its place: 'hard' begins at six
 * times its size.
 */
const dropByPower: Record<string, number> = { soft: 1.2, medium: 3.6, hard: 6 }

/** How far a component swings past its place, and how long a swing takes. */
const bounces: Record<string, readonly number[]> = { soft: [0.6, 0.25], medium: [0.9, 0.22], hard: [1.3, 0.2] }
/**
 * Two movements follow each other: a short approach while growing to 0.3 of the size, then an
 * elastic swing into place. With a duration of 1 they take 0.3 and 0.7 seconds, and the fade ends
 * together with the approach.
 */
const bounce: Build = stage => {
  const { element, duration, delay, params } = stage
  const approach = duration * 0.3
  const ends = { ease: 'Elastic.easeOut', easeParams: bounces[params['bounce']]! }
  // This offset ends the approach and also starts the swing. If the two differed, the component
  // would jump between them.
  const near = cornerOffset(element, params['direction'], 3)
  return [
    fade(stage, 'Cubic.easeIn', 0.3, HARDLY_SEEN),
    {
      start: delay,
      duration: approach,
      ease: 'Expo.easeIn',
      from: { ...cornerOffset(element, params['direction'], 2), scaleX: 0, scaleY: 0 },
      to: { ...near, scaleX: 0.3, scaleY: 0.3 },
    },
    { start: delay + approach, duration: duration - approach, ...ends, from: { ...near, scaleX: 0.3, scaleY: 0.3 } },
  ]
}
/**
 * The clip and the shift use the same hidden share and the same ease, so the component seems to
 * come out from behind the edge of its own place. If 25 percent were visible at first, a component
 * from the left would show its right quarter, shifted left by 0.75 of its width.
 */
const slide: Build = stage => {
  const { element, params } = stage
  const [side, visible] = [ownSide(params['direction'], element), clipByPower[params['power']]!]
  const ease = 'Cubic.easeInOut'
  return [
    fade(stage, ease, 0.25),
    unveil(stage, ease, clipTo(element, opposite[side]!, visible)),
    move(stage, ease, shiftTo(element, side, 1 - visible / 100)),
  ]
}
const reveal: Build = stage => {
  const ease = 'Cubic.easeInOut'
  // 'center' is none of the four sides and passes through `ownSide` as 'center'. Half is then cut
  // from every edge, and the component opens from its middle.
  const clipPath = clipTo(stage.element, ownSide(stage.params['direction'], stage.element))
  return [fade(stage, ease, 0.25), unveil(stage, ease, clipPath)]
}
const spin = (stage: Stage): readonly Movement[] => {
  const scale = spinByPower[stage.params['power']]!
  // This is the starting angle, so a clockwise spin starts negative and turns up to zero: 5 cycles
  // start at -1800 degrees, a quarter cycle at -90.
  const rotation = (stage.params['direction'] === 'cw' ? -360 : 360) * stage.params['cycles']
  const ease = 'Quad.easeOut'
  return [fade(stage, ease, 1, HARDLY_SEEN), move(stage, ease, { scaleX: scale, scaleY: scale, rotation })]
}
const float =
  (fadeEase: string, ease: string, offsetOf: typeof floatOffset): Build =>
  stage => [fade(stage, fadeEase), move(stage, ease, offsetOf(stage.element, stage.params['direction']))]

const cycles = (preset: number) => ({ ...atLeast(0, preset), step: 0.25 })
/**
 * This definition and the three others defined below it are shared by both tables, so a change
 * here affects phones too.
 */
const fly = entrance('', { direction: choice(windowSides, 'right') }, stage => [
  fade(stage, 'Linear.easeIn'),
  move(stage, 'Sine.easeOut', flyOffset(stage.element, stage.params['direction'])),
])
const bounceIn = entrance('', { bounce: choice(powers, 'medium'), direction: choice(fiveCorners, 'top left') }, bounce)
const revealIn = entrance('mask', { direction: choice('top, right, center, bottom, left', 'left') }, reveal)
const glide = entrance('', { angle: { ...atLeast(0, 0), max: 360 }, distance: atLeast(0, 0) }, stage => [
  fade(stage, 'Cubic.easeIn', 0.5),
  move(stage, 'Sine.easeOut', glideOffset(stage.params)),
])

export const entrances: Readonly<Record<string, Definition>> = {
  ArcIn: entrance('3d', { direction: choice(rightOrLeft, 'left') }, arc(180, 1.5, 'Sine.easeInOut')),
  DropIn: entrance('', { power: choice(powers, 'hard') }, grow(dropByPower, 'Sine.easeIn', 'Sine.easeIn')),
  ExpandIn: entrance('', { power: choice(powers, 'hard') }, grow(scaleByPower, 'Cubic.easeIn', 'Sine.easeIn')),
  FadeIn: entrance('', {}, stage => [fade(stage, 'Cubic.easeIn')]),
  FlipIn: entrance('3d', { direction: choice(allSides, 'left') }, flip('Strong.easeIn')),
  FloatIn: entrance('', { direction: choice(allSides, 'right') }, float('Cubic.easeIn', 'Sine.easeOut', floatOffset)),
  FlyIn: fly,
  FoldIn: entrance('3d', { direction: choice(allSides, 'left') }, fold(90)),
  Reveal: revealIn,
  SlideIn: entrance('mask', { direction: choice(allSides, 'left'), power: choice(powers, 'hard') }, slide),
  SpinIn: entrance('', { cycles: cycles(5), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'hard') }, spin),
  TurnIn: entrance('', { direction: choice(rightOrLeft, 'left') }, turn(90, turnOffset)),
  BounceIn: bounceIn,
  GlideIn: glide,
}

/**
 * The distance doesn't depend on the component's size or place: 'right' gives x 50 and y 0.
 */
const fiftyPixels: typeof floatOffset = (_, direction) => {
  const [x, y] = steps[direction]!
  return { x: x * 50, y: y * 50 }
}
/**
 * The component starts just outside the window. In a window 400 wide, one that spans 100 to 300
 * starts at x 300 from the right, or -300 from the left. `heightAbove` puts a height of 40 at -220
 * and a height of 100 at -300.
 */
const turnFromOutside: typeof turnOffset = (element, direction) => {
  const { left, right, height } = element.getBoundingClientRect()
  return { x: direction === 'right' ? innerWidth - left : -right, y: heightAbove(height) }
}
/** The animations that only phones have, or that are different on phones. */
export const mobileEntrances: Readonly<Record<string, Definition>> = {
  ArcIn: entrance('3d', { direction: choice(rightOrLeft, 'left') }, arc(135, 0.5, 'Quad.easeOut')),
  DropIn: entrance('', { power: choice(powers, 'soft') }, grow(dropByPower, 'Quad.easeOut', 'Quad.easeOut')),
  ExpandIn: entrance('', { power: choice(powers, 'soft') }, grow(scaleByPower, 'Quad.easeOut', 'Quad.easeOut')),
  FadeIn: entrance('', {}, stage => [fade(stage, 'Cubic.easeInOut')]),
  FlipIn: entrance('3d', { direction: choice(allSides, 'left') }, flip('Quad.easeOut')),
  FloatIn: entrance(
    '',
    { direction: choice(allSides, 'right') },
    float('Cubic.easeInOut', 'Quad.easeInOut', fiftyPixels),
  ),
  FlyIn: fly,
  FoldIn: entrance('3d', { direction: choice(allSides, 'left') }, fold(45)),
  Reveal: revealIn,
  SlideIn: entrance('mask', { direction: choice(allSides, 'bottom'), power: choice(powers, 'soft') }, slide),
  SpinIn: entrance(
    '',
    { cycles: cycles(1), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'medium') },
    spin,
  ),
  TurnIn: entrance('', { direction: choice(rightOrLeft, 'right') }, turn(45, turnFromOutside)),
  BounceIn: bounceIn,
  GlideIn: glide,
  DropClipIn: entrance('', { power: choice(powers, 'soft') }, stage => {
    // The clip undoes the scale, so the outline keeps its final size while the content shrinks
    // within it. A scale of 1.2 leaves 100 / 1.2, about 83 percent, visible, and 1.2 times that is
    // the whole size again.
    const scale = dropByPower[stage.params['power']]!
    return [
      fade(stage, 'Circ.easeOut'),
      move(stage, 'Quad.easeOut', { scaleX: scale, scaleY: scale }),
      unveil(stage, 'Quad.easeOut', clipTo(stage.element, 'center', 100 / scale)),
    ]
  }),
  CornerIn: entrance('', { direction: choice(rightOrLeft, 'right') }, stage => {
    const { element, params } = stage
    const side = params['direction'] === 'right' ? 1 : -1
    // The pivot is counted from the component's middle, with y downwards, so this is a bottom
    // corner. For a 200 by 100 component and 'right' it is (100, 50).
    const [pivotX, pivotY] = [(side * element.offsetWidth) / 2, element.offsetHeight / 2]
    return [fade(stage, 'Linear.easeIn'), move(stage, 'Quad.easeOut', { rotationZ: side * 45, pivotX, pivotY })]
  }),
}
