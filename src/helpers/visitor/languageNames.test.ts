import { expect, test } from 'vitest'
import { languageName } from './languageNames'

test('languages are called as their speakers and the English do, and what is none has no name', () => {
  const asked: [code: string, locale: string][] = [
    ['pt', 'pt'], ['pt', 'en'], ['pt', 'de'], ['cy', 'cy'], ['constructor', 'en'], ['?', '?'],
  ]
  expect(asked.map(([code, locale]) => languageName(code, locale)))
    .toEqual(['português', 'Portuguese', 'Portugiesisch', 'Cymraeg', '', ''])
})
