// Checks in a browser how bright a picture is on average.
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./meanBrightness.testPage')>('src/helpers/pictures/meanBrightness.testPage.ts')

// Red counts as 1 because the brightest channel decides, not an average of the three. Transparent
// halves lower the alpha but not the brightness. With a precision of 1, closeTo accepts
// differences below 0.05.
test.each([
  ['black', 'black', { brightness: 0, alpha: 1 }],
  ['red', 'red', { brightness: 1, alpha: 1 }],
  ['white', 'black', { brightness: expect.closeTo(0.5, 1), alpha: 1 }],
  ['white', 'transparent', { brightness: expect.closeTo(1, 1), alpha: expect.closeTo(0.5, 1) }],
])('a picture that is half %s and half %s has the right mean brightness', async (left, right, expected) =>
  expect(await page.ofHalves(left, right)).toEqual(expected),
)
