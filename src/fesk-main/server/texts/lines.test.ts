/*
 * Checks `linesHeight` with a fake font of 10 pixels per character: only four fit into 45 pixels,
 * so two short words take two lines of 20, while Thai without `isNear` throws.
 */
import { expect, test } from 'vitest'
import { linesHeight } from './lines'
import { pageLook } from './look'

const fonts = {
  advances: (text: string) => [...text].map(() => 10),
  extents: () => ({ ascent: 8, descent: 2, gap: 0 }),
}
const look = { ...pageLook, lineHeight: { pixels: 20 } }

test.each([
  ['כלי יפה', 40],
  ['إناء هنا', 40],
  ['თასი აქ', 40],
])('the lines of "%s" end between words', (text, height) => {
  expect(linesHeight([{ text, looks: [look] }], look, 45, fonts)).toBe(height)
})

test('the lines of Thai texts end where a dictionary says', () => {
  expect(() => linesHeight([{ text: 'เครื่องปั้นดินเผา', looks: [look] }], look, 45, fonts)).toThrow()
})
