// Simple movements from which site code and external components build their own animations.
import { mapValues } from 'es-toolkit'
import { own } from '../../../helpers/records'
import type { Frame, Goal } from '../frames'
import { type Definition, timed } from './definition'
import { angleOf } from './geometry'

interface Values {
  [name: string]: number | string | undefined
}
type Value = number | ((before: number) => number)
/** A relative value like "+=30" is added to the one before the movement. Packages may write "30px". */
function valueOf(text: number | string): Value {
  const [, sign, amount] = /^([+-])=(.+)$/.exec(String(text)) ?? []
  return amount ? before => before + parseFloat(sign + amount) : parseFloat(String(text)) || 0
}
const positive = (degrees: number): number => ((degrees % 360) + 360) % 360
const turns: Readonly<Record<string, (way: number) => number>> = {
  cw: positive,
  ccw: way => -positive(-way),
  short: way => positive(way + 180) - 180,
}
/** The component's own rotation stands elsewhere, and counts as part of the whole. */
function rotationOf(value: Value, element: HTMLElement, direction: unknown): Value {
  if (typeof value === 'function') return value
  const rest = value - angleOf(element)
  const turn = own(turns, String(direction))
  return turn ? before => before + turn(rest - before) : rest
}

const plain = [
  'x',
  'y',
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
  'marginTop',
  'marginLeft',
] as const
type Fields = Record<string, (value: Value, element: HTMLElement, direction: unknown) => object>
const fields: Fields = {
  ...Object.fromEntries(plain.map(name => [name, (value: Value) => ({ [name]: value })])),
  rotation: (value, element, direction) => ({ rotation: rotationOf(value, element, direction) }),
  scale: scale => ({ scaleX: scale, scaleY: scale }),
  padding: room => ({ paddingTop: room, paddingRight: room, paddingBottom: room, paddingLeft: room }),
  // An element that is faded out completely must not react to clicks.
  autoAlpha: opacity => ({ opacity, isHidden: opacity === 0 }),
}
const frameOf = (element: HTMLElement, { direction, ...values }: Values = {}): Goal =>
  Object.assign(
    {},
    ...Object.entries(values).map(([name, value]) =>
      value === undefined ? {} : own(fields, name)?.(valueOf(value), element, direction),
    ),
  )

/** A relative beginning is counted from the element's own look. */
const atRest = (value: unknown): unknown => (typeof value === 'function' ? value(0) : value)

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
const movements: Definition['movements'] = ({ element, duration, delay, params }) => {
  const { from, to, ease = 'none', ...others } = params
  const beside = frameOf(element, others)
  const isBeginning = from && !to
  return [
    {
      start: delay,
      duration,
      ease,
      ...(from && { from: mapValues({ ...frameOf(element, from), ...(isBeginning && beside) }, atRest) as Frame }),
      ...(!isBeginning && { to: { ...frameOf(element, to), ...beside } }),
    },
  ]
}

const names = ['BaseFade', 'BasePosition', 'BaseScale', 'BaseRotate', 'BaseRotate3D', 'BaseSkew', 'BaseDimensions']
export const plainSteps: Readonly<Record<string, Definition>> = {
  BaseNone: { properties: {}, movements: ({ duration, delay }) => [{ start: delay, duration }] },
  TimelineAnimation: { properties: { groups: ['animation', 'timeline'], schema }, movements },
  ...Object.fromEntries(names.map(name => [name, { properties: {}, movements }])),
}
