/*
 * Checks that `readable` keeps a colour with enough contrast and mixes others with black or white,
 * a tenth more each time.
 */
import { expect, test } from 'vitest'
import { readable } from './colors'

// Once mixed, a colour must reach 4.5 even if `enough` is 3: white on white ends at 0.6 black, 255
// * 0.4 = 102, `#666666`.
test.each<[claim: string, ...given: Parameters<typeof readable>, shown: string]>([
  ['what can be read stays', '#a9532f', '#ffffff', 4.5, '#a9532f'],
  ['white on white becomes dark', '#ffffff', '#ffffff', 3, '#666666'],
  ['a pale colour becomes a deeper one', '#ffe08a', '#ffffff', 4.5, '#807045'],
  ['dark letters on a dark ground become bright', '#33525c', '#111111', 4.5, '#70868D'],
  ['white on a bright colour may stay', '#ffffff', '#3899ec', 3, '#ffffff'],
  ['what is no colour stays', 'url(x)', '#ffffff', 4.5, 'url(x)'],
])('%s', (_, color, ground, enough, shown) => expect(readable(color, ground, enough)).toBe(shown))
