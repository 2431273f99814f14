import { expect, test } from 'vitest'
import { createLayout } from './layout'

const wide = { width: 300, height: 100 }
const square = { metaData: { width: 80, height: 80 } }

test('full rows are as wide as the gallery, and the last one is no higher than the others', () => {
  const { items } = createLayout(
    [wide, square, square],
    { rowHeight: 100, margin: 10, externalInfoHeight: 20 },
    { width: 370 },
  )
  expect(items).toEqual([
    { offset: { top: 0, left: 0 }, width: 270, height: 90 },
    { offset: { top: 0, left: 280 }, width: 90, height: 90 },
    { offset: { top: 120, left: 0 }, width: 100, height: 100 },
  ])
})
