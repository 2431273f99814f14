import { expect, test } from 'vitest'
import { createModel, shareFunctions } from '../model-runtime'
import { outsideLibrary } from './library'

const { partial, resolve, parseJSON, getSortedValues, objectDiff, getComponentFontsData, getStyleData } = outsideLibrary
const fail = () => { throw new Error('broken') }

test.each<[claim: string, result: unknown, expected: unknown]>([
  ['an argument given as null comes with the call', partial((...all) => all, null, 2)(1, 3), [1, 2, 3]],
  ['an effect without its condition rests', resolve(false, fail), null],
  ['a broken text is no value, an empty one stays', [parseJSON('{'), parseJSON('')], [null, '']],
  ['keys sort as texts', getSortedValues({ b: 'b', a: 'a', 10: '10' }), ['10', 'a', 'b']],
  ['a component that fails has no fonts', getComponentFontsData(fail), []],
  ['a built-in name is no style', getStyleData({}, 'plain', 'constructor', ''), { skin: 'plain' }],
])('%s', (_, result, expected) => expect(result).toEqual(expected))

test('an effect takes no arguments from its condition', () => {
  expect(() => resolve(false, fail, 1)).toThrow('do not pass arguments directly to resolve')
})

test('a record tells what changed since it was last asked about', () => {
  const record: Record<string, unknown> = { a: 1, b: 2, c: 3 }
  expect(objectDiff(record)).toEqual({ next: { a: 1, b: 2, c: 3 }, previous: {} })
  record['a'] = 5
  delete record['b']
  expect(objectDiff(record)).toEqual({ next: { a: 5 }, previous: { a: 1, b: 2 } })
})

test('pages that stand already offer them too, below their own functions', () => {
  const site = createModel({ model: {}, setters: {}, published: {}, library: { trim: () => 'own' } })
  expect(site.$offers('toLowerCase')).toBe(false)
  shareFunctions(outsideLibrary)
  expect([site.$call('toLowerCase', 'Pots'), site.$call('trim', ' '), site.$offers('constructor')]).toEqual(['pots', 'own', false])
})
