/*
 * Checks that the user agent decides whether line heights keep their fraction: 1.5 times 15 pixels
 * is 22.5, so three lines make 67.5, or 66 where each is cut to 22.
 */
import { parseHTML } from 'linkedom'
import { expect, test } from 'vitest'
import { pageLookIn, textHeightsFor } from '.'

test.each([
  ['Safari draws lines with whole pixels', 'Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.5 Safari/605.1.15', 66],
  ['so does Chrome on iPhones', 'iPhone; CPU iPhone OS 17_5 like Mac OS X) AppleWebKit/605.1.15 CriOS/126.0', 66],
  ['other browsers keep the rest', 'Windows NT 10.0) AppleWebKit/537.36 Chrome/126.0.0.0 Safari/537.36', 67.5],
])('%s', (_, userAgent, height) => {
  const { document } = parseHTML('<p style="font-size:15px;line-height:1.5">One<br>two<br>three</p>')
  // At 10 pixels a letter, no word comes near the width of 150, so only the two breaks end lines.
  const fonts = {
    advances: (text: string) => [...text].map(() => 10),
    extents: () => ({ ascent: 12, descent: 4, gap: 0 }),
  }
  const heightOf = textHeightsFor(document as unknown as Document, fonts, pageLookIn(userAgent))
  expect(heightOf(document.querySelector('p') as unknown as Element, 150)).toBeCloseTo(height)
})
