import { expect, test } from 'vitest'
import { barSize } from './size'

test.each([
  ['a row is as long as its icons with the gaps between', 3, 20, 'HORIZ', false, { width: 80, height: 20 }],
  ['a column the same', 3, 20, 'VERTICAL', false, { width: 20, height: 80 }],
  ['phones wrap it', 8, 30, 'HORIZ', true, { width: 300, height: 60 }],
  ['one icon stands in each row at least', 2, 400, 'HORIZ', true, { width: 300, height: 800 }],
  ['an empty bar has no size of its own', 0, 20, 'HORIZ', false, {}],
  ['but on phones it keeps some room', 0, 20, 'HORIZ', true, { width: 5, height: 20 }],
])('%s', (_, count, iconSize, orientation, isMobileView, size) => {
  expect(barSize(count, { iconSize, spacing: 10, orientation }, isMobileView)).toEqual(size)
})
