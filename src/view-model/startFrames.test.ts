/*
 * Runs `frameAddress` over a table of iframe addresses, each with a consent manager or none, and
 * compares the result with the address expected. The rows cover both kinds of placeholders, the
 * encoded double braces in a query and the `${...}` gaps, as well as an address that is refused
 * with undefined.
 */
import { expect, test } from 'vitest'
import type { ConsentPolicyManager } from '../page/globals'
import { frameAddress } from './startFrames'

const consentOf = (defaultPolicy: boolean, analytics: boolean) =>
  ({
    getCurrentConsentPolicy: () => ({ defaultPolicy, policy: { essential: true, analytics } }),
    // `$&` would stand for the matched text in a replacement string. It must come out unchanged,
    // which holds because `frameAddress` replaces through functions.
    _getConsentPolicyHeader: () => ({ 'consent-policy': 'chosen$&' }),
  }) as unknown as ConsentPolicyManager
const applications = { 7: { url: 'https://shop.example/widget', instance: 'a$&b' } }
/**
 * `%7B%7B` and `%7D%7D` are the encoded double braces. With an empty consent text the whole
 * parameter goes, along with its "&", and only "?x=1" is left.
 */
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
  [
    'it hears which page view it is in, and what all programs share',
    'https://a.example/?x=1&vsi=%7B%7Bvsi%7D%7D&commonConfig=%7B%7BcommonConfig%7D%7D',
    undefined,
    'https://a.example/?x=1&vsi=a1&commonConfig=%7B%22brand%22%3A%22quv%22%7D',
  ],
  [
    'other signs like these stay',
    'https://a.example/?x=1&y=%7B%7Bconstructor%7D%7D',
    undefined,
    'https://a.example/?x=1&y=%7B%7Bconstructor%7D%7D',
  ],
])('%s', (_, text, consent, address) => {
  // Each row gets these two, but they show only where the address has room for them.
  const known = { vsi: 'a1', commonConfig: { brand: 'quv' } }
  expect(frameAddress(text, { consent, applications, ...known })).toBe(address)
})
