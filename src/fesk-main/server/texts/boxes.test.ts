import { parseHTML } from 'linkedom'
import { expect, test } from 'vitest'
import { textHeightsFor } from '.'

test('letters that the font lacks take no more room in a row than in other fonts', () => {
  const row = '<div class="row"><a>How to keep</a><span>نوفمبر</span></div>'
  const { document } = parseHTML(`<style>.row{display:flex;flex-wrap:wrap;gap:10px}</style><main>${row}</main>`)
  const fonts = {
    advances: (text: string) => [...text].map(letter => (letter < 'ا' ? 10 : undefined)),
    extents: () => ({ ascent: 12, descent: 4, gap: 0 }),
  }
  const heightOf = textHeightsFor(document as unknown as Document, fonts)
  expect(heightOf(document.querySelector('main') as unknown as Element, 150)).toBeLessThan(20)
})
