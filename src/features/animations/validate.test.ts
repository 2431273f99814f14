import { expect, test } from 'vitest'
import type { Schema } from './definitions/definition'
import { mismatches } from './validate'

const schema: Schema = {
  direction: { type: 'string', enum: ['left', 'right'] },
  duration: { type: 'number', min: 0 },
  repeat: { type: 'integer', min: -1 },
  turn: { type: 'numberLike' },
  to: { type: 'object', properties: { opacity: { type: 'number', max: 1 } } },
}
test.each<[string, unknown[], unknown[]]>([
  ['direction', ['left', undefined, null], ['top', 1]],
  ['duration', [0, 1.2], [-1, '1', NaN, Infinity]],
  ['repeat', [-1, 3], [2.5, -2]],
  ['turn', [30, '+=30', '-=360', '-.5', ''], ['30px', '+=-30', {}]],
  ['to', [{}, { opacity: 1, other: 'x' }], [{ opacity: 2 }, [], 'x']],
])('%s takes what fits its rule', (key, right, wrong) => {
  expect(right.flatMap(value => mismatches(schema, { [key]: value }))).toEqual([])
  expect(wrong.map(value => mismatches(schema, { [key]: value }).map(mismatch => mismatch.key))).toEqual(
    wrong.map(() => [key]),
  )
})
