// Checks the names of languages.
import { expect, test } from 'vitest'
import { languageName } from './languageNames'

// The last two rows expect an empty name: 'constructor' is too long for a language code and '?' is
// no valid locale, so Intl throws and languageName catches it.
test('languages have a name in their own language and in English', () => {
  const asked: [code: string, locale: string][] = [
    ['pt', 'pt'],
    ['pt', 'en'],
    ['pt', 'de'],
    ['cy', 'cy'],
    ['constructor', 'en'],
    ['?', '?'],
  ]
  expect(asked.map(([code, locale]) => languageName(code, locale))).toEqual([
    'português',
    'Portuguese',
    'Portugiesisch',
    'Cymraeg',
    '',
    '',
  ])
})
