// Plain movements for site code, which puts them together by itself.
import type { Frame } from '../frames'
import { timed, type Definition } from './definition'

interface Values {
  [name: string]: number | string | undefined
}
/** "+=30" starts from where the element is: a turn of 0, say. */
const numberOf = (value: number | string): number =>
  Number(String(value).replace(/^[+-]=/, sign => (sign === '-=' ? '-' : ''))) || 0
const fields: Record<string, (value: number) => Frame> = {
  x: x => ({ x }), y: y => ({ y }), rotation: rotation => ({ rotation }), opacity: opacity => ({ opacity }),
  scale: scale => ({ scaleX: scale, scaleY: scale }), scaleX: scaleX => ({ scaleX }), scaleY: scaleY => ({ scaleY }),
  // Out of sight it can't be clicked.
  autoAlpha: opacity => ({ opacity, isHidden: opacity === 0 }),
}
const frameOf = (values: Values = {}): Frame =>
  Object.assign(
    {},
    ...Object.entries(values).map(([name, value]) => (value === undefined ? {} : fields[name]?.(numberOf(value)))),
  )

const numberLike = { type: 'numberLike' } as const
const size = { type: 'number', min: 0 } as const
const share = { type: 'number', min: 0, max: 1 } as const
const step = (preset: string): Definition => ({
  properties: {
    groups: ['animation', 'timeline'],
    schema: timed({
      ease: { type: 'string', default: preset },
      to: {
        type: 'object',
        properties: {
          x: numberLike, y: numberLike, scale: size, scaleX: size, scaleY: size, rotation: numberLike,
          direction: { type: 'string', enum: ['cw', 'ccw', 'short'] }, opacity: share, autoAlpha: share,
        },
      },
    }),
  },
  movements: ({ duration, delay, params }) => {
    const [from, to] = [frameOf(params['from']), frameOf(params['to'])]
    return [
      { start: delay, duration, ease: params['ease'], ...(params['from'] && { from }), ...(params['to'] && { to }) },
    ]
  },
})

export const plainSteps: Readonly<Record<string, Definition>> = {
  BaseNone: { properties: {}, movements: ({ duration, delay }) => [{ start: delay, duration }] },
  TimelineAnimation: step('Sine.easeIn'),
  ...Object.fromEntries(['BaseFade', 'BasePosition', 'BaseScale', 'BaseRotate'].map(name => [name, step('none')])),
}
