// Simple movements from which site code and external components build their own animations.
import { own } from '../../../helpers/records'
import type { Frame } from '../frames'
import { type Definition, timed } from './definition'

interface Values {
  [name: string]: number | string | undefined
}
/** Reads a number. Relative values like "+=30" start from 0, because the element is at rest. */
const numberOf = (value: number | string): number =>
  Number(String(value).replace(/^[+-]=/, sign => (sign === '-=' ? '-' : ''))) || 0
const plain = [
  'x',
  'y',
  'rotation',
  'opacity',
  'scaleX',
  'scaleY',
  'rotationX',
  'rotationY',
  'skewX',
  'skewY',
  'perspective',
  'width',
  'height',
] as const
const fields: Record<string, (value: number) => Frame> = {
  ...Object.fromEntries(plain.map(name => [name, (value: number) => ({ [name]: value })])),
  scale: scale => ({ scaleX: scale, scaleY: scale }),
  // An element that is faded out completely must not react to clicks.
  autoAlpha: opacity => ({ opacity, isHidden: opacity === 0 }),
}
const frameOf = (values: Values = {}): Frame =>
  Object.assign(
    {},
    ...Object.entries(values).map(([name, value]) => (value === undefined ? {} : own(fields, name)?.(numberOf(value)))),
  )

const numberLike = { type: 'numberLike' } as const
const size = { type: 'number', min: 0 } as const
const share = { type: 'number', min: 0, max: 1 } as const
const schema = timed({
  ease: { type: 'string', default: 'Sine.easeIn' },
  to: {
    type: 'object',
    properties: {
      x: numberLike,
      y: numberLike,
      scale: size,
      scaleX: size,
      scaleY: size,
      rotation: numberLike,
      direction: { type: 'string', enum: ['cw', 'ccw', 'short'] },
      opacity: share,
      autoAlpha: share,
    },
  },
})

/** Values next to `from` and `to` belong to `to`, or to `from` if there is no `to`. */
const movements: Definition['movements'] = ({ duration, delay, params }) => {
  const { from, to, ease = 'none', ...others } = params
  const beside = frameOf(others)
  const isBeginning = from && !to
  return [
    {
      start: delay,
      duration,
      ease,
      ...(from && { from: { ...frameOf(from), ...(isBeginning && beside) } }),
      ...(!isBeginning && { to: { ...frameOf(to), ...beside } }),
    },
  ]
}

const names = ['BaseFade', 'BasePosition', 'BaseScale', 'BaseRotate', 'BaseRotate3D', 'BaseSkew', 'BaseDimensions']
export const plainSteps: Readonly<Record<string, Definition>> = {
  BaseNone: { properties: {}, movements: ({ duration, delay }) => [{ start: delay, duration }] },
  TimelineAnimation: { properties: { groups: ['animation', 'timeline'], schema }, movements },
  ...Object.fromEntries(names.map(name => [name, { properties: {}, movements }])),
}
