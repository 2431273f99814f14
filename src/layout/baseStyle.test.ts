// Checks the position and the size that a component's layout data gives it.
import { expect, test } from 'vitest'
import type { ComponentLayout } from '../page/records'
import { getStyle } from './baseStyle'

/**
 * The banner's height counts only for fixed components placed from the top: 20 + 50 gives the 70
 * expected below, while a distance from the bottom stays 30.
 */
const context = { bannerHeight: 50, siteWidth: 980, isMobileView: false }
const box = { x: 10, y: 20, width: 300, height: 100 }

// Each row names only the properties that its case is about. Centring takes off half the width: 5
// - 300 / 2 = -145. The aspect ratio replaces the designed height of 100 by 300 × 0.5 = 150.
test.each<[string, ComponentLayout, object]>([
  ['a component gets its designed place', box, { position: 'absolute', top: 20, left: 10, width: 300, height: 100 }],
  ['a component can be rotated', { ...box, rotationInDegrees: 45 }, { transform: 'rotate(45deg)' }],
  [
    'a component can be stretched inside its parent',
    { ...box, docked: { left: { pct: 10 }, right: { px: 20 } } },
    { left: '10%', width: 'calc(100% + -10% + -20px)' },
  ],
  [
    'a component can be as wide as the window',
    { ...box, docked: { left: { vw: 0 }, right: { vw: 0 } } },
    { left: 0, width: '100%', marginLeft: 0 },
  ],
  [
    'a component can be at the right edge of its container',
    { ...box, docked: { right: { vw: 0, px: 10 } } },
    { right: 10, width: 300, marginLeft: 0 },
  ],
  [
    'a component can be centred',
    { ...box, docked: { hCenter: { px: 5 } } },
    { left: 'calc(50% + -145px)', width: 300 },
  ],
  [
    'a component can be fixed at the bottom right',
    { ...box, fixedPosition: true, docked: { right: { px: 20 }, bottom: { px: 30 } } },
    { position: 'fixed', right: 20, bottom: 30 },
  ],
  [
    'a fixed component without docking keeps its place beside the column, below the banner',
    { ...box, fixedPosition: true },
    { position: 'fixed', left: 'calc(max(0px, (100% - 980px) / 2) + 10px + var(--sideways, 0px))', top: 70 },
  ],
  ['an aspect ratio sets the height', { ...box, aspectRatio: 0.5 }, { height: 150 }],
])('%s', (_, layout, expected) => {
  // `toMatchObject` lets the style have more properties than the row lists.
  expect(getStyle(layout, () => context, 'anchors')).toMatchObject(expected)
})
test('in a grid, the style contains only the size', () => {
  // `toEqual` is needed here, because a `position`, `top` or `left` in the result must make the
  // test fail: in a grid, the grid's rules give the place.
  expect(getStyle(box, () => context, 'mesh')).toEqual({ width: 300, height: 100 })
})
