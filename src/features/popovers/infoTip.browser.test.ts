import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./infoTip.testPage')>('src/features/popovers/infoTip.testPage.ts')

test('a tip opens above whoever has something to explain, and closes', async () => {
  expect(await page.openFor('What the kiln does')).toEqual(['hidden', '', 'hidden', 'above'])
  expect((await page.openFor('')).slice(0, 3)).toEqual(['hidden', 'hidden', 'hidden'])
})
