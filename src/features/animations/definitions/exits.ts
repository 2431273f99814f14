// Animations of components that disappear. Most mirror an entrance.
import { easeOf } from '../eases'
import { atLeast, choice, type Definition, type Movement, type Schema, type Stage, timed } from './definition'
import { clipTo, opposite, ownSide, type Point, shiftTo, wholeClip } from './geometry'
import {
  allSides,
  arcAround,
  clipByPower,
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
 * Unlike entrances, exits don't ask to be hidden at the start, since the component is visible
 * until they run.
 */
const exit = (groups: string, own: Schema, movements: Build): Definition => ({
  properties: { groups: [...groups.split(' ').filter(Boolean), 'exit', 'animation'], schema: timed(own) },
  movements,
})
/** Fades the component out during the last share of the time. At the end it is hidden, so it can't be clicked. */
const fade = ({ duration, delay }: Stage, ease: string, share = 1): Movement => ({
  start: delay + duration * (1 - share),
  duration: duration * share,
  ease,
  to: { opacity: 0, isHidden: true },
})
/**
 * Only the end is given, and the movement fills the whole duration, so it ends together with
 * `fade`.
 */
const move = ({ duration, delay }: Stage, ease: string, to: Movement['to'] & {}): Movement => ({
  start: delay,
  duration,
  ease,
  to,
})

/**
 * A `from` in every case would make a half revealed component jump to fully visible before it is
 * covered.
 */
const veil = (stage: Stage, clipPath: string): Movement => ({
  ...move(stage, 'Cubic.easeInOut', { clipPath }),
  // The browser leads to this clip only from another one. An entrance that is still going has one.
  ...(getComputedStyle(stage.element).clipPath === 'none' && { from: { clipPath: wholeClip(stage.element) } }),
})

/**
 * 'soft' shrinks the component slightly, while the scales above 1 make it grow as it fades.
 */
const popByPower: Record<string, number> = { soft: 0.8, medium: 2.4, hard: 4 }
/**
 * Shares of the component's size, counted from its middle, that lead to each corner.
 */
const corners: Record<string, readonly [x: number, y: number]> = {
  'top left': [-0.5, -0.5],
  'top right': [0.5, -0.5],
  'bottom left': [-0.5, 0.5],
  'bottom right': [0.5, 0.5],
  center: [0, 0],
}

const CURVE_PIECES = 20
/** Moves the component to `end` on a curve that bends towards `near`. */
function curve({ duration, delay }: Stage, ease: string, near: Point, end: Point): Movement[] {
  // The ease is applied to the position on the whole curve. That is why each piece itself runs
  // without one; otherwise the component would speed up and slow down 20 times.
  const progress = easeOf(ease)
  const at = (piece: number): Point => {
    const t = progress(piece / CURVE_PIECES)
    // These are the weights of a quadratic Bézier curve that starts at the component's place,
    // whose own term is zero. Halfway, with t at 0.5, `near` counts 0.5 and `end` 0.25, so near
    // (100, 0) and end (100, 200) give (75, 50).
    const [bend, way] = [2 * t * (1 - t), t * t]
    return { x: bend * near.x + way * end.x, y: bend * near.y + way * end.y }
  }
  // With a duration of 2, each piece takes 0.1 seconds. Each begins when and where the previous
  // one ends, so the path has no gaps.
  const length = duration / CURVE_PIECES
  return Array.from({ length: CURVE_PIECES }, (_, piece) => ({
    start: delay + piece * length,
    duration: length,
    ease: 'none',
    from: at(piece),
    to: at(piece + 1),
  }))
}

const scaleTo =
  (table: Record<string, number>): Build =>
  stage => {
    const scale = table[stage.params['power']]!
    return [fade(stage, 'Cubic.easeOut'), move(stage, 'Sine.easeOut', { scaleX: scale, scaleY: scale })]
  }

export const exits: Readonly<Record<string, Definition>> = {
  ArcOut: exit('3d', { direction: choice(rightOrLeft, 'left') }, stage => {
    const side = ownSide(stage.params['direction'], stage.element)
    return [fade(stage, 'Sine.easeInOut'), move(stage, 'Sine.easeInOut', arcAround(stage.element, side, 180, 1.5))]
  }),
  PopOut: exit('', { power: choice(powers, 'hard') }, scaleTo(popByPower)),
  CollapseOut: exit('', { power: choice(powers, 'hard') }, scaleTo(scaleByPower)),
  FadeOut: exit('', {}, stage => [fade(stage, 'Cubic.easeIn')]),
  FlipOut: exit('3d', { direction: choice(allSides, 'left') }, stage => {
    // The turn takes the full time here, and the fade only the last quarter, so the component is
    // hidden just as the turn ends.
    const around = turnAround(ownSide(stage.params['direction'], stage.element), 90)
    return [fade(stage, 'Strong.easeOut', 0.25), move(stage, 'Strong.easeOut', { ...around, perspective: 800 })]
  }),
  FloatOut: exit('', { direction: choice(allSides, 'right') }, stage => [
    fade(stage, 'Cubic.easeOut'),
    move(stage, 'Sine.easeIn', floatOffset(stage.element, stage.params['direction'])),
  ]),
  FlyOut: exit('', { direction: choice(windowSides, 'right') }, stage => [
    fade(stage, 'Linear.easeIn'),
    move(stage, 'Sine.easeIn', flyOffset(stage.element, stage.params['direction'])),
  ]),
  FoldOut: exit('3d', { direction: choice(allSides, 'left') }, stage => [
    fade(stage, 'Quad.easeIn', 0.5),
    move(stage, 'Quad.easeIn', hinge(stage.element, ownSide(stage.params['direction'], stage.element), 90)),
  ]),
  Conceal: exit('mask', { direction: choice('top, right, center, bottom, left', 'left') }, stage => [
    fade(stage, 'Cubic.easeInOut', 0.75),
    veil(stage, clipTo(stage.element, ownSide(stage.params['direction'], stage.element))),
  ]),
  SlideOut: exit('mask', { direction: choice(allSides, 'left'), power: choice(powers, 'hard') }, stage => {
    const { element, params } = stage
    // As in the matching entrance, the clip leaves the part away from `side`, and the shift covers
    // the hidden share. What remains thus stays within the component's own place.
    const [side, visible] = [ownSide(params['direction'], element), clipByPower[params['power']]!]
    return [
      fade(stage, 'Cubic.easeInOut', 0.25),
      veil(stage, clipTo(element, opposite[side]!, visible)),
      move(stage, 'Cubic.easeInOut', shiftTo(element, side, 1 - visible / 100)),
    ]
  }),
  SpinOut: exit(
    '',
    { cycles: atLeast(0, 5), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'hard') },
    stage => {
      const { direction, cycles, power } = stage.params
      const scale = spinByPower[power]!
      // The sign is the reverse of the entrance's because this is the final angle, not the first:
      // 'cw' with 5 cycles ends at 1800 degrees.
      const rotation = (direction === 'cw' ? 360 : -360) * cycles
      return [fade(stage, 'Quad.easeIn'), move(stage, 'Quad.easeIn', { scaleX: scale, scaleY: scale, rotation })]
    },
  ),
  TurnOut: exit('', { direction: choice(rightOrLeft, 'right') }, stage => {
    const {
      element,
      params: { direction },
    } = stage
    const side = direction === 'right' ? 1 : -1
    // This point only bends the curve and isn't reached. The end lies at the same height, one
    // reported width to the side, and the rotation runs alongside as a movement of its own.
    const beside = turnOffset(element, direction)
    return [
      fade(stage, 'Linear.easeIn'),
      ...curve(stage, 'Sine.easeIn', beside, { x: side * element.getBoundingClientRect().width, y: beside.y }),
      move(stage, 'Sine.easeIn', { rotation: side * 90 }),
    ]
  }),
  BounceOut: exit('', { bounce: choice(powers, 'medium'), direction: choice(fiveCorners, 'top left') }, stage => {
    const { element, duration, delay, params } = stage
    const [x, y] = corners[params['direction']]!
    // The component shrinks towards this corner: 'top left' of a 200 by 100 component is (-100,
    // -50) from the middle.
    const [pivotX, pivotY] = [x * element.offsetWidth, y * element.offsetHeight]
    // The fade comes last and waits for the delay a second time. By then the component has no size, but callers may
    // rely on the total duration.
    const start = Math.max(0, delay + duration - 0.15) + delay
    // With a delay of 1 and a duration of 2, the shrinking ends at 3 seconds, and the fade runs
    // from 3.85 to 4. `start` must follow the spread to replace the fade's own.
    return [
      move(stage, 'Quint.easeIn', { size: 0, pivotX, pivotY }),
      { ...fade(stage, 'Sine.easeOut'), start, duration: 0.15 },
    ]
  }),
  GlideOut: exit('', { angle: { ...atLeast(0, 0), max: 360 }, distance: atLeast(0, 0) }, stage => [
    fade(stage, 'Cubic.easeOut', 0.5),
    move(stage, 'Sine.easeIn', glideOffset(stage.params)),
  ]),
}
