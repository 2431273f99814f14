// Checks addresses, cookies, signed records and the visitor's language.
import { expect, test } from 'vitest'
import { domainsOf, parseCookieString } from '../visitor/cookies'
import { readInstance } from '../visitor/instance'
import { isSessionValid, wantedLanguage } from '../visitor/languages'
import { logout, visitorLanguage } from '../visitor/visitorLanguage'
import { address, isSamePlace, joinURL, parseUrl, queryOf, setUrlParams } from './address'
import { scriptOverrides } from './scriptOverrides'

test('addresses are split into parts and put together again', () => {
  // "%E0" is an incomplete UTF-8 sequence that decodeURIComponent rejects, so it stays as typed,
  // while "+" in a value becomes a space.
  expect(parseUrl('https://a.example:81/b/%E0?x=1&y=%E0&z=a+b#!c')).toMatchObject({
    host: 'a.example:81',
    hostname: 'a.example',
    path: '/b/%E0',
    hash: '#!c',
    query: { x: '1', y: '%E0', z: 'a b' },
  })
  expect(parseUrl('/b?x=1#c')).toMatchObject({ host: '', path: '/b', query: { x: '1' }, hash: '#c' })
  // The "/" inside "d/e" is encoded, so it stays within one segment. Undefined drops a parameter,
  // but 0 is a value and stays.
  expect(address('https://a.example/', ['b c', 'd/e'], { f: 'g&h', i: undefined, j: 0 })).toBe(
    'https://a.example/b%20c/d%2Fe?f=g%26h&j=0',
  )
  // Encoding the "%" of "%2e%2e" makes it an ordinary name that can't lead to a parent folder.
  // Half a surrogate pair, in a name or a value, becomes U+FFFD.
  expect(address('https://a.example/b', ['..', 'c', '.', '%2e%2e', 'half \ud83d'], { '\udc00': '\ud83d' })).toBe(
    'https://a.example/b/c/%252e%252e/half%20%EF%BF%BD?%EF%BF%BD=%EF%BF%BD',
  )
  expect(joinURL('a/', '/b', 'c')).toBe('a/b/c')
  // The new value takes the old one's place in the order, so x still comes before y.
  expect(setUrlParams('https://a.example/b?x=1&y=2#c', { x: 3 })).toBe('https://a.example/b?x=3&y=2#c')
  expect(setUrlParams('/b?x=1#c#d', { x: undefined })).toBe('/b#c#d')
  expect(isSamePlace('A.example/b/', 'a.example/b')).toBe(true)
  // Object.fromEntries defines an own property here, where a plain assignment to this name would
  // go to the prototype setter.
  expect(queryOf('?__proto__=1')).toHaveProperty('__proto__', '1')
})

test('cookies are found by their exact name, and deleted for every domain that can have set them', () => {
  expect(parseCookieString('x-consent-policy=a; consent-policy=b=c')['consent-policy']).toBe('b=c')
  expect(domainsOf('shop.site.example')).toEqual(['shop.site.example', 'site.example'])
  const written: string[] = []
  const document = {
    location: { hostname: 'site.example' } as Location,
    get cookie() {
      return written.length < 2 ? 'quvClient=me|||||true|1' : ''
    },
    set cookie(text) {
      written.push(text)
    },
  }
  // This must come before the logout, after which the getter returns an empty text.
  expect(isSessionValid(document.cookie)).toBe(true)
  expect(logout(document)).toBe(true)
  // The first write names no domain and so concerns the host's own cookie, the second names the
  // domain.
  expect(written.map(text => /domain=([^;]*)/.exec(text)?.[1])).toEqual([undefined, 'site.example'])
})

test('a signed record is decoded with all its characters', () => {
  // In base64url the bytes BF 3F 3E of this text become "vz8-", where plain base64 has "+". The
  // accented letters take two bytes each, so decoding must also read UTF-8.
  const payload = Buffer.from(JSON.stringify({ uid: 'ÿ?>~é' })).toString('base64url')
  expect([readInstance(`signature.${payload}`), readInstance('broken'), readInstance(undefined)]).toEqual([
    { uid: 'ÿ?>~é' },
    undefined,
    undefined,
  ])
})

const at = (host: string, lang?: string): { host: string; query: Record<string, string> } => ({
  host,
  query: lang ? { lang } : {},
})
// Cases that test precedence also give a lower source with another language, so a wrong order
// changes the result.
test.each([
  [
    'the query of the address comes first',
    { currentUrl: at('fr.site.example', 'PT-br'), cookies: 'quvLanguage=de' },
    'pt',
  ],
  ['a language in the host name comes second', { currentUrl: at('fr.site.example'), cookies: 'quvLanguage=de' }, 'fr'],
  ['"go" in the host name is not a language', { currentUrl: at('go.site.example'), cookies: 'quvLanguage=de' }, 'de'],
  [
    'the language of the browser comes before the one in the account',
    { currentUrl: at('site.example'), navigator: { languages: ['nl-BE'], language: 'en' }, userLanguage: 'ja' },
    'nl',
  ],
  ['for an unknown language we use English', { currentUrl: at('site.example', 'ar') }, 'en'],
])('language: %s', (_, sources, code) => expect(visitorLanguage(sources)).toBe(code))
test('our own texts are available in one more language', () =>
  expect(wantedLanguage({ currentUrl: at('he.site.example') })).toBe('he'))

test('scripts can only be replaced by scripts from trusted addresses', () => {
  const warnings: string[] = []
  // "c" has no "=" and is passed over without a warning. "d" comes twice, and the last one counts.
  const text =
    'a=http://localhost:1/a.js, b=https://evil.example/b.js,c,d=http://localhost/1.js,d=http://localhost/2.js'
  const overrides = scriptOverrides(text, [undefined], message => warnings.push(message))
  expect(overrides).toEqual({ a: 'http://localhost:1/a.js', d: 'http://localhost/2.js' })
  expect(warnings).toEqual([
    'URL override https://evil.example/b.js is invalid. please use a URL served from localhost',
  ])
})
