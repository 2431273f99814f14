/*
 * Checks `frameAddress` with a table of cases that share one application table, so each text
 * passes through the consent step, the filling of gaps and the address check.
 */
import { expect, test } from 'vitest'
import type { ConsentPolicyManager } from '../page/globals'
import { frameAddress } from './startFrames'

const consentOf = (defaultPolicy: boolean, analytics: boolean) =>
  ({
    // `policy` allows everything in both rows that pass a consent, so `defaultPolicy` alone
    // decides whether the parameter is dropped.
    getCurrentConsentPolicy: () => ({ defaultPolicy, policy: { essential: true, analytics } }),
    // In a replacement string, `$&` would insert the matched text. It survives here, and in
    // `instance` below, because the replacements come from functions.
    _getConsentPolicyHeader: () => ({ 'consent-policy': 'chosen$&' }),
  }) as unknown as ConsentPolicyManager
const applications = { 7: { url: 'https://shop.example/widget', instance: 'a$&b' } }
const asking = 'https://a.example/?x=1&consent-policy=%7B%7BconsentPolicy%7D%7D'

test.each<[claim: string, text: string, consent: ConsentPolicyManager | undefined, address: string | undefined]>([
  ['nobody is told what all allow', asking, consentOf(true, true), 'https://a.example/?x=1'],
  [
    'a frame hears what the visitor has chosen',
    asking,
    consentOf(false, true),
    'https://a.example/?x=1&consent-policy=chosen$&',
  ],
  [
    'gaps that the server left are filled',
    '${7.url}?instance=${7.instance}&y=2',
    undefined,
    'https://shop.example/widget?instance=a$&b&y=2',
  ],
  ['built-in names are no fields', '${constructor.name}?z=1', undefined, '?z=1'],
  ['a script is no page', 'javascript:alert(1)', undefined, undefined],
])('%s', (_, text, consent, address) => {
  expect(frameAddress(text, { consent, applications })).toBe(address)
})
