// Checks the size of a bar with icons.
import { expect, test } from 'vitest'
import { barSize } from './size'

// The spacing is 10 throughout, so three icons of 20 take 3 × 30 − 10 = 80. On phones, 310 / 40
// lets seven icons of 30 into a row, and the eighth starts a second: 60 high. Icons of 400 would
// give zero per row, which is raised to one.
test.each([
  ['a row is as long as its icons and the gaps between them', 3, 20, 'HORIZ', false, { width: 80, height: 20 }],
  ['a column is as high as its icons and the gaps between them', 3, 20, 'VERTICAL', false, { width: 20, height: 80 }],
  ['on phones a long row is wrapped', 8, 30, 'HORIZ', true, { width: 300, height: 60 }],
  ['each row has at least one icon', 2, 400, 'HORIZ', true, { width: 300, height: 800 }],
  ['an empty bar has no size', 0, 20, 'HORIZ', false, {}],
  ['on phones an empty bar keeps a small size', 0, 20, 'HORIZ', true, { width: 5, height: 20 }],
])('%s', (_, count, iconSize, orientation, isMobileView, size) => {
  expect(barSize(count, { iconSize, spacing: 10, orientation }, isMobileView)).toEqual(size)
})
