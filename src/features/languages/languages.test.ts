/*
 * Checks how a language changes the address and the model. The address cases call
 * `languageAddress` directly, with a table of wanted language, current address and expected
 * address. The last test instead calls `navigateToLanguage` on a test site and reads the result
 * back from its model.
 */
import { expect, test } from 'vitest'
import { testSite } from '../../view-model/testSite'
import { languageAddress } from './addresses'

const german = { languageCode: 'de', locale: 'de-de' }
/**
 * The capital letter matters: `languageAddress` lowercases the method before it compares. Without
 * a method, as in `shared`, the code goes into the `lang` parameter.
 */
const own = { language: { ...german, resolutionMethod: 'Subdomain' as const }, isOriginal: false, domain: 'a.example' }
const shared = { language: german, isOriginal: false, domain: 'a.example' }

test.each([
  ['a language may have a host', own, 'https://www.a.example/b?x=1#c', 'https://de.a.example/b?x=1#c'],
  ['also beside a bare domain', own, 'https://a.example/b', 'https://de.a.example/b'],
  ['and beside that of a third', own, 'https://fr.a.example/b?lang=fr', 'https://de.a.example/b'],
  [
    'the original goes back to the first',
    { ...own, isOriginal: true },
    'https://fr.a.example/b',
    'https://www.a.example/b',
  ],
  ['or stays on the bare domain', { ...own, isOriginal: true }, 'https://a.example/b?lang=fr', 'https://a.example/b'],
  [
    'others stand in the query',
    shared,
    'https://www.a.example/b?x=1&lang=fr#c',
    'https://www.a.example/b?x=1&lang=de#c',
  ],
  [
    'free sites share their host',
    { ...shared, domain: undefined },
    'https://me.free.example/b',
    'https://me.free.example/b?lang=de',
  ],
])('%s', (_, wanted, current, expected) => expect(languageAddress(current, wanted)).toBe(expected))

test('a language that the site does not speak changes nothing', () => {
  const multilingualInfo = { originalLanguage: { languageCode: 'en' }, translationLanguages: [{ languageCode: 'de' }] }
  const site = testSite({
    rendererModel: { siteInfo: {}, sitePropertiesInfo: { multilingualInfo } },
    currentLanguage: 'de',
  })
  site.$call('navigateToLanguage', 'xx')
  expect(site.$model.currentLanguage).toBe('de')
  // A known code does change the language here, so the check above can't pass just because the
  // call never has an effect.
  site.$call('navigateToLanguage', 'en')
  expect(site.$model.currentLanguage).toBe('en')
})
