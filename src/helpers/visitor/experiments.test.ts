// Checks which experiments are open, and how the address can change them.
import { expect, test } from 'vitest'
import { createExperiments, overrideExperiments } from './experiments'

/**
 * "0" counts as open, because any text is open except an empty one, "old" and "false".
 */
const runningExperiments = { 'specs.Foo': 'new', off: 'old', no: 'false', empty: '', ratio: '0' }
const { getValue, isOpen } = createExperiments({ rendererModel: { runningExperiments } })

test.each([
  ['specs.FOO', true],
  ['ratio', true],
  ['off', false],
  ['no', false],
  ['empty', false],
  ['constructor', false],
])('%s is open: %s', (name, expected) => expect(isOpen(name)).toBe(expected))

// A model that is passed replaces the default one completely, so an empty model finds nothing.
test('each model has its own experiments', () => {
  expect(getValue('specs.foo', { editorModel: { runningExperiments: { 'SPECS.foo': '7' } } })).toBe('7')
  expect(getValue('specs.foo', {})).toBeUndefined()
})

// Later settings win: first those turned on, then those turned off, then given values. In the last
// row `d` has no value and becomes "new".
test.each([
  [
    'experiments with the prefix of another program are ignored',
    '?experiments=viewer:a;editor:b',
    { a: 'new', b: 'old' },
  ],
  ['an experiment that is turned on and off is off', '?experiments=a,b&experimentsoff=a', { a: 'old', b: 'new' }],
  ['a given value replaces on and off', '?experimentsoff=c&viewerexp=c:7,d', { b: 'old', c: '7', d: 'new' }],
])('%s', (_, search, expected) => {
  // A missing parameter reads as empty text, which gives no names.
  const query = { getParameterByName: (name: string) => new URLSearchParams(search).get(name) ?? '' }
  expect(overrideExperiments({ b: 'old' }, query, 'viewer')).toEqual(expected)
})
