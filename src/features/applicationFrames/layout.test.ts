/*
 * Checks where gluedPlace puts a small widget in a window, for corners, unknown placements and
 * margins along an edge.
 */
import { expect, test } from 'vitest'
import { type Edges, gluedPlace } from './layout'

const screen = { width: 1200, height: 700 }
const widget = { width: 200, height: 100, horizontalMargin: 0, verticalMargin: 0 }

// With a margin of 1 the left edge is 500 + 1 * (300 - 100) = 700. Beyond 1 it is counted from the
// far end: 1200 - 0.5 * 300 - 200 = 850.
test.each<[claim: string, given: object, place: Partial<Edges>]>([
  ['a corner', { placement: 'TOP_LEFT' }, { top: 0, left: 0 }],
  ['without a known place the bottom right', { placement: 'ANYWHERE' }, { bottom: 40, right: 0 }],
  ['the middle of a side', { placement: 'CENTER_LEFT' }, { top: 300, left: 0 }],
  ['the lower end of a side', { placement: 'CENTER_RIGHT', verticalMargin: 2 }, { top: 600, right: 0 }],
  ['the upper end of a side', { placement: 'CENTER_RIGHT', verticalMargin: -2 }, { top: 0, right: 0 }],
  ['a bit to the right', { placement: 'TOP_CENTER', horizontalMargin: 1 }, { top: 0, left: 700 }],
  ['further to the right', { placement: 'TOP_CENTER', horizontalMargin: 1.5 }, { top: 0, left: 850 }],
])('a glued widget stands in %s', (_, given, place) => {
  // Edges that a row doesn't name must be "auto".
  const none = { top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' }
  expect(gluedPlace({ placement: undefined, ...widget, ...given }, screen, 40)).toEqual({ ...none, ...place })
})
