// Checks our SHA-256 digest against the one from Node.
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { sha256 } from './sha256'

test('texts of any length have the right digest', () => {
  const texts = Array.from({ length: 130 }, (_, length) => 'é'.repeat(length % 2) + 'x'.repeat(length))
  const hex = texts.map(text => Buffer.from(sha256(text)).toString('hex'))
  expect(hex).toEqual(texts.map(text => createHash('sha256').update(text).digest('hex')))
})
