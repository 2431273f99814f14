/*
 * Feeds made-up touch events straight into the handlers that `listenOn` returns, without a
 * browser, and compares the gestures that were reported. Each event carries just a list of touches
 * and a time stamp, so speed and distance are set by the tables. The handlers keep track of a
 * touch between calls, so events must come in the order start, move, end.
 */
import { expect, test } from 'vitest'
import { SwipeTapDetector } from './gestures'

/**
 * Without `fingers`, an end has no touches left and the other kinds have one. The `x` of such an
 * end is therefore never passed on.
 */
type Seen = [kind: 'Start' | 'Move' | 'End', x: number, timeStamp: number, fingers?: number]
// The first case covers 200 pixels in 600 ms, the second the same distance in 50 ms. The calls
// themselves follow each other at once, so only the time stamps can tell them apart.
test.each<[string, Seen[], string[]]>([
  [
    'slow, by when the finger moved and not by when the page heard of it',
    [
      ['Start', 300, 0],
      ['Move', 100, 600],
      ['End', 0, 610],
    ],
    [],
  ],
  [
    'seen only from its middle, since the part was not live before',
    [
      ['Move', 300, 90],
      ['Move', 100, 140],
      ['End', 0, 150],
    ],
    ['left'],
  ],
  [
    'left over from a pinch',
    [
      ['Start', 300, 0, 2],
      ['End', 0, 90, 1],
      ['Move', 100, 140],
      ['End', 0, 150],
    ],
    [],
  ],
])('a swipe %s', (_, seen, expected) => {
  const calls: string[] = []
  const gestures = { onSwipeLeft: () => calls.push('left'), onTap: () => calls.push('tap') }
  const handlers = new SwipeTapDetector().listenOn(gestures, true)
  for (const [kind, clientX, timeStamp, fingers = kind === 'End' ? 0 : 1] of seen) {
    handlers[`onTouch${kind}`]({ touches: Array.from({ length: fingers }, () => ({ clientX, clientY: 0 })), timeStamp })
  }
  expect(calls).toEqual(expected)
})

test('of two that lie in each other, the inner one answers to a swipe', () => {
  const calls: string[] = []
  const handlers = ['inner', 'outer'].map(name =>
    new SwipeTapDetector().listenOn({ onSwipeLeft: () => calls.push(name) }, true),
  )
  for (const [kind, clientX] of [
    ['Start', 300],
    ['Move', 100],
    ['End', 0],
  ] as const) {
    const event = { touches: kind === 'End' ? [] : [{ clientX, clientY: 0 }], timeStamp: 0 }
    // Both parts get the same event object, the inner one first, as when an event bubbles.
    handlers.forEach(part => part[`onTouch${kind}`](event))
  }
  expect(calls).toEqual(['inner'])
})

test.each([
  ['a tablet', true, ['left', 'tap']],
  ['a tablet that says it is a desktop', false, ['left']],
])('%s', (_, isTouchDevice, expected) => {
  const calls: string[] = []
  const gestures = { onSwipeLeft: () => calls.push('left'), onTap: () => calls.push('tap') }
  const part = new SwipeTapDetector().listenOn(gestures, isTouchDevice)
  const touch = (clientX: number) => ({ touches: [{ clientX, clientY: 0 }], timeStamp: 0 })
  part['onTouchStart'](touch(300))
  part['onTouchMove'](touch(100))
  part['onTouchEnd'](touch(100))
  // The same part goes on to a second touch, this time without a move. It is a tap only where
  // `isTouchDevice` is true.
  part['onTouchStart'](touch(300))
  part['onTouchEnd'](touch(300))
  expect(calls).toEqual(expected)
})
