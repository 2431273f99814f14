// Checks the functions that external packages call by name.
import { expect, test } from 'vitest'
import { createModel, shareFunctions } from '../model-runtime'
import { outsideLibrary } from './library'

const { partial, resolve, parseJSON, getSortedValues, objectDiff, getComponentFontsData, getStyleData } = outsideLibrary
/**
 * Shows two things at once: either the function was never called, or its error was caught.
 */
const fail = () => {
  throw new Error('broken')
}

// The results are worked out while this table is built, before the first test runs. An error that
// isn't caught there stops the whole file and not just one row.
test.each<[claim: string, result: unknown, expected: unknown]>([
  ['an argument that is bound as null is filled in by the call', partial((...all) => all, null, 2)(1, 3), [1, 2, 3]],
  ['an effect does not run without its condition', resolve(false, fail), null],
  ['invalid JSON gives null, an empty text stays empty', [parseJSON('{'), parseJSON('')], [null, '']],
  ['values are sorted by their keys, as texts', getSortedValues({ b: 'b', a: 'a', 10: '10' }), ['10', 'a', 'b']],
  ['a component that fails has no fonts', getComponentFontsData(fail), []],
  [
    'a missing id has no parts',
    [outsideLibrary.getCompIdFromRuntimeId(undefined), outsideLibrary.getQueryIdFromRuntimeId('a_runtime_b')],
    [undefined, 'b'],
  ],
  ['the name of a built-in property is not a style', getStyleData({}, 'plain', 'constructor', ''), { skin: 'plain' }],
])('%s', (_, result, expected) => expect(result).toEqual(expected))

// The condition is false on purpose: the extra argument has to be refused even when the effect
// wouldn't run.
test('an effect can not get arguments from `resolve`', () => {
  expect(() => resolve(false, fail, 1)).toThrow('do not pass arguments directly to resolve')
})

test('objectDiff returns what has changed in a record since the last call', () => {
  // The same object is passed twice and changed in between, so `objectDiff` must keep values of
  // its own from the first call.
  const record: Record<string, unknown> = { a: 1, b: 2, c: 3 }
  expect(objectDiff(record)).toEqual({ next: { a: 1, b: 2, c: 3 }, previous: {} })
  record['a'] = 5
  delete record['b']
  // `c` is in neither part because it stayed the same, and the deleted `b` is only in `previous`.
  expect(objectDiff(record)).toEqual({ next: { a: 5 }, previous: { a: 1, b: 2 } })
})

test('models that already exist get the functions too, but keep their own', () => {
  const site = createModel({ model: {}, setters: {}, published: {}, library: { trim: () => 'own' } })
  // Shows that the function is not there yet, so that it can only come from `shareFunctions`
  // below.
  expect(site.$offers('toLowerCase')).toBe(false)
  shareFunctions(outsideLibrary)
  // The shared `trim` would give an empty text here, so 'own' proves which one wins. 'constructor'
  // must not be found through the prototype of a record.
  expect([site.$call('toLowerCase', 'Pots'), site.$call('trim', ' '), site.$offers('constructor')]).toEqual([
    'pots',
    'own',
    false,
  ])
})
