import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./rulers.testPage')>('src/features/fonts/rulers.testPage.ts')

test('a font is reported when it arrives, and what stands in for it is not', async () => {
  expect(await page.watchArrival('open sans')).toEqual([[], ['open sans']])
})
