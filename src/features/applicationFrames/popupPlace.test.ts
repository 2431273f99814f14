/*
 * Checks where a popup lands by giving one request per row, made from shared defaults and the
 * row's own changes, and comparing only the style fields that the row names.
 */
import { expect, test } from 'vitest'
import { type PopupRequest, popupPlace } from './popupPlace'

/**
 * Scrolled by 500, this window covers 500 to 1268 of the page's height, which are the limits for
 * each absolute `top` below.
 */
const window = { width: 1024, height: 768 }
/** The page is scrolled by 500 pixels. */
const opener = { top: 700, left: 100, actualTop: 200, actualLeft: 100, width: 300, height: 100 }
const middle = { position: 'fixed', top: '50%', left: '50%' }

// Limits explain the odd numbers. Below the opener at the edge, centring gives 960 + (40 - 300) /
// 2 = 830, but the popup must end at 1024, so left is 724. Around the point at -150, only 50
// pixels lie above it in the window, so the height is 2 * 50 = 100, just enough not to fall back
// to the middle.
test.each<[claim: string, given: Partial<PopupRequest> & { at: [string, string, number?, number?] }, place: object]>([
  ['in the middle', { at: ['FIXED', 'CENTER'] }, { ...middle, marginTop: '-100px', marginLeft: '-150px' }],
  ['at an edge', { at: ['FIXED', 'BOTTOM_LEFT'] }, { bottom: 0, left: 0, width: '300px', height: '200px' }],
  ['as high as the window, if it is too high', { at: ['FIXED', 'CENTER'], height: 900 }, { top: 0, height: '100%' }],
  ['not wider than the window', { at: ['FIXED', 'TOP_CENTER'], width: 2000 }, { width: '1024px', top: 0 }],
  ['beside its opener', { at: ['RELATIVE', 'BOTTOM_RIGHT'] }, { position: 'absolute', top: 800, left: 400 }],
  ['smaller, where there is little room', { at: ['RELATIVE', 'TOP_LEFT'] }, { top: 500, left: 0, width: 100 }],
  [
    'in the window, below an opener at its edge',
    { at: ['RELATIVE', 'BOTTOM_CENTER'], opener: { ...opener, left: 960, actualLeft: 960, width: 40 } },
    { top: 800, left: 724, width: 300 },
  ],
  [
    'in the window, beside an opener that is much higher',
    { at: ['RELATIVE', 'CENTER_RIGHT'], opener: { ...opener, height: 3000 } },
    { top: 1068, left: 400 },
  ],
  ['at a point', { at: ['ABSOLUTE', 'BOTTOM_RIGHT', 20, 50] }, { top: 750, left: 120, width: 300, height: 200 }],
  ['around a point near the edge', { at: ['ABSOLUTE', 'CENTER', 20, -150] }, { top: 500, height: 100 }],
  [
    'in the middle without room',
    { at: ['RELATIVE', 'TOP_LEFT'], opener: { ...opener, actualLeft: 0, left: 0 } },
    middle,
  ],
  [
    'in the middle, where little of it would be seen',
    { at: ['RELATIVE', 'BOTTOM_RIGHT'], window: { width: 420, height: 768 } },
    middle,
  ],
  [
    'beside its opener, if it is small itself',
    { at: ['RELATIVE', 'TOP_LEFT'], width: 40, height: 30 },
    { left: 60, width: 40 },
  ],
  ['in the middle without a known place', { at: ['SOMEWHERE', 'constructor'] }, middle],
])('a popup stands %s', (_, { at: [origin, placement, x = 0, y = 0], ...given }, place) => {
  const position = { origin, placement, x, y }
  // `given` comes after the defaults, so a row can replace the size, window or opener, but
  // `position` comes last and is always built from `at`.
  expect(popupPlace({ width: 300, height: 200, window, opener, ...given, position })).toMatchObject(place)
})
