// Checks how the columns of a strip share its width, and how they are stacked on phones.
import { expect, test } from 'vitest'
import { columnWidths, stacked, stackHeight } from './columns'

test.each([
  ['in proportion to their designed widths', [300, 600], 960, [320, 640]],
  ['the first column gets the rest after rounding', [1, 1, 1], 100, [34, 33, 33]],
  ['evenly if none has a designed width', [0, 0], 100, [50, 50]],
])('columns share the width of their strip: %s', (_, designed, room, expected) => {
  expect(columnWidths(designed, room)).toEqual(expected)
})

test('on phones the columns are stacked, and the strip is as high as the stack', () => {
  const columns = [100, 200].map((height, index) => ({ id: `c${index}`, width: 1, height, alignment: 50 }))
  const spaces = { rowMargin: 10, columnsMargin: 5 }
  const places = stacked({ columns, spaces, siteWidth: 320, isMesh: false })
  expect([places['c0']?.rootStyle, places['c1']?.rootStyle]).toMatchObject([{ top: 10 }, { top: 115 }])
  expect(stackHeight(columns, spaces)).toBe(325)
})
