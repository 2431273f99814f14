import { expect, test } from 'vitest'
import { isAlike } from './dictionary'

const act = () => {}
test.each<[string, unknown, unknown, boolean]>([
  ['records and lists that say the same', { a: [1, { b: null }], act }, { act, a: [1, { b: null }] }, true],
  ['another value far below', { a: [1, { b: 1 }] }, { a: [1, { b: 2 }] }, false],
  ['a field that is there without a value', { a: undefined }, { b: undefined }, false],
  ['a list and a record', [], {}, false],
  ['one item more', [1], [1, 2], false],
  ['two instances', new Date(0), new Date(1), false],
  ['something and nothing', {}, undefined, false],
])('%s', (_, first, second, expected) => {
  expect(isAlike(first, second)).toBe(expected)
})
