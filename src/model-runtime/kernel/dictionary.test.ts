// Checks when two values count as equal.
import { expect, test } from 'vitest'
import { isAlike } from './dictionary'

const act = () => {}
test.each<[string, unknown, unknown, boolean]>([
  ['records and lists with equal values', { a: [1, { b: null }], act }, { act, a: [1, { b: null }] }, true],
  ['a different value deep inside', { a: [1, { b: 1 }] }, { a: [1, { b: 2 }] }, false],
  ['different fields without a value', { a: undefined }, { b: undefined }, false],
  ['a list and a record', [], {}, false],
  ['one more item', [1], [1, 2], false],
  ['two instances of a class', new Date(0), new Date(1), false],
  ['a record and undefined', {}, undefined, false],
])('%s', (_, first, second, expected) => {
  expect(isAlike(first, second)).toBe(expected)
})
