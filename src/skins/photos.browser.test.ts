/*
 * Checks that leftTheirFrames, called through a browser page, returns no skin names.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./photos.page')>('src/skins/photos.page.ts')

test('every picture stands inside its frame', async () => {
  expect(await page.leftTheirFrames()).toEqual([])
})
