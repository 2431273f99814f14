// Checks which addresses turn on the debugging aids.
import { expect, test } from 'vitest'
import { shouldShowDebugInformation } from './debugInfo'

// A row gives the query and the expected answer. The `ssrIndicator` rows show that its value
// decides even against `debug` or `isEdited=true`.
test.each([
  ['debug', true],
  ['ssrdebug=1', true],
  ['a-override=x', true],
  ['aOverride=x', false],
  ['debug&ssrIndicator=false', false],
  ['isEdited=true&ssrindicator=true', true],
  ['debug&isqa=true', false],
  ['x=debug', false],
])('debugging aids for ?%s: %s', (query, expected) => {
  // `x=debug` stays off because names count, not values.
  expect(shouldShowDebugInformation(`https://a.example/?${query}`)).toBe(expected)
})
