import { expect, test } from 'vitest'
import { tipPlace } from './tipPlace'

const tip = { width: 100, height: 40 }
test.each([
  ['above its caller, over the left edge', { top: 200, left: 300 }, 0, { top: 160, left: 250 }],
  ['below where the window ends', { top: 10, left: 300 }, 500, { top: 550, left: 250 }],
  ['beside the page’s edge it begins with its caller', { top: 200, left: 20 }, 0, { top: 160, left: 20 }],
  ['inside the window’s right side', { top: 200, left: 970 }, 0, { top: 160, left: 900 }],
])('%s', (_, caller, top, place) =>
  expect(tipPlace(caller, tip, { top, left: 0, height: 800, width: 1000 })).toEqual(place),
)
