import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'
import type { Docking } from './PopupContainer'

const page = inPage<typeof import('./components.testPage')>('src/features/popups/components.testPage.ts', {
  viewport: { width: 1000, height: 600 },
})
const at = (
  horizontalAlignment: Docking['horizontalAlignment'],
  verticalAlignment: Docking['verticalAlignment'],
): Docking => ({
  alignmentType: 'nineGrid',
  horizontalAlignment,
  verticalAlignment,
  horizontalOffset: 20,
  verticalOffset: 10,
})

test.each<[string, Docking, number, number[]]>([
  ['in the middle, moved a little', at('center', 'center'), 200, [320, 210, 720, 410]],
  ['near an upper corner', at('left', 'top'), 200, [20, 10, 420, 210]],
  ['near a lower corner', at('right', 'bottom'), 200, [580, 390, 980, 590]],
  ['at the top, if it is higher than the window', at('left', 'bottom'), 800, [20, 0, 420, 800]],
  ['over the whole width', { ...at('left', 'bottom'), alignmentType: 'fullWidth' }, 200, [0, 390, 1000, 590]],
  ['over the whole height', { ...at('right', 'top'), alignmentType: 'fullHeight' }, 200, [580, 0, 980, 600]],
])('the box of a popup stands %s', async (_, docking, height, expected) => {
  expect(await page.placeOf(docking, height)).toEqual(expected)
})

test('its close buttons have a name, and answer pointer and keys', async () => {
  expect(await page.useCloseButtons()).toEqual([
    ['Close', 0, 2],
    ['Close', 0, 2],
  ])
})
