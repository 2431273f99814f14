/*
 * Checks which stretches of a text `addressesIn` picks out and where it ends each one; their index
 * is not compared.
 */
import { expect, test } from 'vitest'
import { addressesIn } from './addresses'

test.each([
  [
    'signs that end a sentence stay outside',
    'See https://a.example/x?y=1, or (www.b.example).',
    ['https://a.example/x?y=1', 'www.b.example'],
  ],
  ['a bracket of its own belongs to it', 'https://a.example/Cup_(pottery)', ['https://a.example/Cup_(pottery)']],
  [
    'text goes on behind it in Chinese and Japanese',
    '请看https://a.example/茶碗。www.b.exampleです',
    ['https://a.example/', 'www.b.example'],
  ],
  ['letters with accents belong to it', 'https://a.example/café', ['https://a.example/café']],
  ['thousands of brackets take no time', `http://a${')'.repeat(20_000)}`, ['http://a']],
  ['a beginning alone is none', 'https:// and www.', []],
])('%s', (_, text, found) => expect(addressesIn(text).map(({ found }) => found)).toEqual(found))
