// How components go: each from its place out of sight, mostly the way that its entrance comes.
import { atLeast, choice, timed, type Definition, type Movement, type Schema, type Stage } from './definition'
import {
  arcOrigin, clipByPower, flyOffset, floatOffset, glideOffset, hinges, scaleByPower, slideOffset, spinByPower,
  turnAround,
} from './entrances'
import { heightAbove, opposite, ownSide, sideClip, wholeClip } from './geometry'

type Build = (stage: Stage) => readonly Movement[]
const exit = (groups: string, own: Schema, movements: Build): Definition => ({
  properties: { groups: [...groups.split(' ').filter(Boolean), 'exit', 'animation'], schema: timed(own) }, movements,
})
/** In the last part of the time. What can't be seen can't be clicked either. */
const fade = ({ duration, delay }: Stage, ease: string, share = 1): Movement => ({
  start: delay + duration * (1 - share), duration: duration * share, ease, from: { opacity: 1, isHidden: false },
  to: { opacity: 0, isHidden: true },
})
const move = ({ duration, delay }: Stage, ease: string, to: Movement['to'] & {}): Movement => ({
  start: delay,
  duration,
  ease,
  to,
})

const allSides = 'top, right, bottom, left'
const powers = 'soft, medium, hard'
const popByPower: Record<string, number> = { soft: 0.8, medium: 2.4, hard: 4 }
const origins: Record<string, string> = {
  'top left': '0% 0%', 'top right': '100% 0%', 'bottom left': '0% 100%', 'bottom right': '100% 100%', center: '50% 50%',
}
const overshoot: Record<string, number> = { soft: 0.6, medium: 1, hard: 1.5 }

const scaleTo = (table: Record<string, number>): Build => stage => {
  const scale = table[stage.params['power']]!
  return [fade(stage, 'Cubic.easeOut'), move(stage, 'Sine.easeOut', { scaleX: scale, scaleY: scale })]
}

export const exits: Readonly<Record<string, Definition>> = {
  ArcOut: exit('3d', { direction: choice('right, left', 'left') }, stage => {
    const around = { transformOrigin: arcOrigin(stage.element, 1.5) }
    const to = { ...turnAround(stage.params['direction'], 180), perspective: 200, ...around }
    return [
      fade(stage, 'Sine.easeInOut'),
      { ...move(stage, 'Sine.easeInOut', to), from: { perspective: 200, ...around } },
    ]
  }),
  PopOut: exit('', { power: choice(powers, 'hard') }, scaleTo(popByPower)),
  CollapseOut: exit('', { power: choice(powers, 'hard') }, scaleTo(scaleByPower)),
  FadeOut: exit('', {}, stage => [fade(stage, 'Cubic.easeIn')]),
  FlipOut: exit('3d', { direction: choice(allSides, 'left') }, stage => [
    fade(stage, 'Strong.easeOut', 0.25),
    {
      ...move(
        stage, 'Strong.easeOut',
        { ...turnAround(ownSide(stage.params['direction'], stage.element), 90), perspective: 800 },
      ),
      from: { perspective: 800 },
    },
  ]),
  FloatOut: exit('', { direction: choice(allSides, 'right') }, stage => [
    fade(stage, 'Cubic.easeOut'), move(stage, 'Sine.easeIn', floatOffset(stage.element, stage.params['direction'])),
  ]),
  FlyOut: exit(
    '',
    { direction: choice('top, top left, top right, left, bottom, bottom left, bottom right, right', 'right') },
    stage => [
      fade(stage, 'Linear.easeIn'),
      move(stage, 'Sine.easeIn', flyOffset(stage.element, stage.params['direction'])),
    ],
  ),
  FoldOut: exit('3d', { direction: choice(allSides, 'left') }, stage => {
    const { origin: transformOrigin, ...angles } = hinges[ownSide(stage.params['direction'], stage.element)]!
    const around = { perspective: 800, transformOrigin }
    return [fade(stage, 'Quad.easeIn', 0.5), { ...move(stage, 'Quad.easeIn', { ...angles, ...around }), from: around }]
  }),
  Conceal: exit('mask', { direction: choice('top, right, center, bottom, left', 'left') }, stage => {
    const clipPath = sideClip(ownSide(stage.params['direction'], stage.element))
    return [
      fade(stage, 'Cubic.easeInOut', 0.75),
      { ...move(stage, 'Cubic.easeInOut', { clipPath }), from: { clipPath: wholeClip(stage.element) } },
    ]
  }),
  SlideOut: exit('mask', { direction: choice(allSides, 'left'), power: choice(powers, 'hard') }, stage => {
    const { element, params } = stage
    const visible = clipByPower[params['power']] ?? 0
    const clipPath = sideClip(opposite[ownSide(params['direction'], element)]!, visible)
    return [
      fade(stage, 'Cubic.easeInOut', 0.25),
      { ...move(stage, 'Cubic.easeInOut', { clipPath }), from: { clipPath: wholeClip(element) } },
      move(stage, 'Cubic.easeInOut', slideOffset(element, params['direction'], visible)),
    ]
  }),
  SpinOut: exit(
    '',
    { cycles: atLeast(0, 5), direction: choice('cw, ccw', 'cw'), power: choice(powers, 'hard') },
    stage => {
      const { direction, cycles, power } = stage.params
      const scale = spinByPower[power]!
      const rotation = (direction === 'cw' ? 360 : -360) * cycles
      return [fade(stage, 'Quad.easeIn'), move(stage, 'Quad.easeIn', { scaleX: scale, scaleY: scale, rotation })]
    },
  ),
  TurnOut: exit('', { direction: choice('right, left', 'right') }, stage => {
    const { left, right, height } = stage.element.getBoundingClientRect()
    const isRight = stage.params['direction'] === 'right'
    return [
      fade(stage, 'Linear.easeIn'),
      move(stage, 'Sine.easeIn', {
        x: isRight ? innerWidth - left : -right,
        y: heightAbove(height),
        rotation: isRight ? 90 : -90,
      }),
    ]
  }),
  BounceOut: exit(
    '',
    {
      bounce: choice(powers, 'medium'),
      direction: choice('top left, top right, center, bottom right, bottom left', 'top left'),
    },
    stage => {
      const around = { transformOrigin: origins[stage.params['direction']]! }
      const shrink = { ...move(stage, 'Back.easeIn', { scaleX: 0, scaleY: 0, ...around }), from: around }
      // It can be seen until just before its end.
      return [
        { ...shrink, easeParams: [overshoot[stage.params['bounce']]! * 1.7] },
        fade(stage, 'Sine.easeOut', Math.min(1, 0.15 / (stage.duration || 1))),
      ]
    },
  ),
  GlideOut: exit('', { angle: { ...atLeast(0, 0), max: 360 }, distance: atLeast(0, 0) }, stage => [
    fade(stage, 'Cubic.easeOut', 0.5), move(stage, 'Sine.easeIn', glideOffset(stage.params)),
  ]),
}
