import { expect, test } from 'vitest'
import { createExperiments, overrideExperiments } from './experiments'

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

test('another model answers for itself, and one without experiments has none', () => {
  expect(getValue('specs.foo', { editorModel: { runningExperiments: { 'SPECS.foo': '7' } } })).toBe('7')
  expect(getValue('specs.foo', {})).toBeUndefined()
})

test.each([
  ['names with another prefix belong to others', '?experiments=viewer:a;editor:b', { a: 'new', b: 'old' }],
  ['off wins over on', '?experiments=a,b&experimentsoff=a', { a: 'old', b: 'new' }],
  ['values win over both', '?experimentsoff=c&viewerexp=c:7,d', { b: 'old', c: '7', d: 'new' }],
])('%s', (_, search, expected) => {
  const query = { getParameterByName: (name: string) => new URLSearchParams(search).get(name) ?? '' }
  expect(overrideExperiments({ b: 'old' }, query, 'viewer')).toEqual(expected)
})
