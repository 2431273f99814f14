import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./meanBrightness.testPage')>('src/helpers/pictures/meanBrightness.testPage.ts')

test.each([
  ['black', 'black', { brightness: 0, alpha: 1 }], ['red', 'red', { brightness: 1, alpha: 1 }],
  ['white', 'black', { brightness: expect.closeTo(0.5, 1), alpha: 1 }],
  ['white', 'transparent', { brightness: expect.closeTo(1, 1), alpha: expect.closeTo(0.5, 1) }],
])('a picture half %s, half %s', async (left, right, expected) =>
  expect(await page.ofHalves(left, right)).toEqual(expected),
)
