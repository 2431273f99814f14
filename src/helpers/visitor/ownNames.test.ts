// Checks the names of languages.
import { expect, test } from 'vitest'
import { englishNameOf } from './englishNames'
import { ownNameOf } from './ownNames'

// Every plain object inherits a 'constructor', so a lookup in a list of names must not return that
// for an unknown code.
test('languages have a name in their own language and in English', () => {
  expect(['pt', 'cy', 'constructor', '?'].map(ownNameOf)).toEqual(['português', 'Cymraeg', '', ''])
  expect(['pt', 'cy', 'constructor', '?'].map(englishNameOf)).toEqual(['Portuguese', 'Welsh', '', ''])
})
