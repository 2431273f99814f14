import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sha256 } from './sha256'

test('the digest of texts of any length', () => {
  const texts = Array.from({ length: 130 }, (_, length) => 'é'.repeat(length % 2) + 'x'.repeat(length))
  const hex = texts.map(text => Buffer.from(sha256(text)).toString('hex'))
  expect(hex).toEqual(texts.map(text => createHash('sha256').update(text).digest('hex')))
})
