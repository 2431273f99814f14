/*
 * Checks what a component looks like when several movements meet on it, or when one is paused,
 * repeated or turned back. The movements run in a test page in the browser, whose functions return
 * plain values such as positions, angles and names of events. The tables here hold the cases and
 * the expected values.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./timeline.testPage')>('src/features/animations/timeline.testPage.ts')

test('timelines of one component take turns, and leave nothing that holds it', async () => {
  // Each text holds the opacity, the sideways shift in px and the visibility.
  const [open, closed] = ['0.0 100 visible', '1.0 0 visible']
  // The last 0 counts the animations that the document still has after both timelines are cleared.
  expect(await page.takeTurns()).toEqual([open, closed, closed, open, '0.5 50 visible', closed, closed, 0])
})

test.each([
  ['has the last word', { x: 100 }, { x: 20 }, ['20px', 'none']],
  ['leaves what it moves in another direction', { x: 100 }, { y: 50 }, ['100px 50px', '0px 50px']],
  ['is where a later step begins', [{ x: 100 }, { y: '+=30' }], { y: 50 }, ['100px 80px', '0px 50px']],
])('of two timelines that play at once, the later one %s', async (_, first, second, looks) => {
  // The first value is read when the longer timeline ends, the second when it has turned back. In
  // the last case, y starts from the 50 px it finds and adds 30, so it ends at 80 and returns to
  // 50.
  expect(await page.overlap(first, second)).toEqual(looks)
})

test.each([
  ['pulses goes on after its entrance', { scale: 2 }, { name: 'ExpandIn' }, 'scale'],
  [
    'bobs goes on after it has moved with its box',
    { y: 50 },
    { name: 'ModesMotionScale', params: { from: { left: 300 } } },
    'y',
  ],
  ['pulses goes on after the pointer has made it larger', { scale: 2 }, { to: { scale: 3 } }, 'scale'],
  [
    'bobs goes on after it has hopped on a click',
    { y: 50 },
    { to: { y: 20 }, options: { repeat: 1, yoyo: true } },
    'y',
  ],
  ['moves both ways goes on after the pointer has moved it sideways', { x: 50, y: 50 }, { to: { x: 80 } }, 'x,y'],
])('what %s', async (_, endless, meeting, moving) => {
  // The answer names the directions that still change over 12 frames. A value outside the endless
  // movement's own range would add 'beside its way'.
  expect(await page.meet(endless, meeting)).toBe(moving)
})

test('a button that the pointer visits while it comes in gets its size', async () => {
  expect(await page.visitEarly()).toBe('none 100')
})

test('a header comes back to the place that site code has given it meanwhile', async () => {
  // The header left to -100 px and site code then put it at -90, so its return ends there and not
  // at 0.
  expect(await page.comeBack()).toBe(-90)
})

test('what has turned in 3D can pause, and turn back', async () => {
  // The component is turned by 30 degrees, whose cosine is 0.87. Half a turn in depth flips the
  // sign, hence -87 and 87.
  expect(await page.turnInDepth()).toEqual([-87, 87, -87, 87])
})

test.each([
  ['FadeIn', 'FadeOut', 0],
  ['FadeIn', 'FadeOut', 20],
  ['FlyIn', 'FlyOut', 0],
  ['FlipIn', 'FlipOut', 0],
  ['SlideIn', 'SlideOut', 0],
])(
  'after half of %s, %s (with a delay of %s s) goes on from there, and the component stays out of sight',
  async (...way) => {
    // The exit begins with the look the entrance had halfway, is no more opaque halfway out, and
    // ends hidden.
    expect(await page.turnRound(...way)).toEqual([true, true, 'hidden'])
  },
)

test.each([
  ['stands still between runs', { repeat: 1, repeatDelay: 2 }, [0.5, 1.5, 2.9, 3.5, 4], [4, 50, 100, 100, 50, 100]],
  [
    'goes back after the pause',
    { repeat: 1, repeatDelay: 2, yoyo: true },
    [0.5, 1.5, 2.9, 3.5, 4],
    [4, 50, 100, 100, 50, 0],
  ],
  ['pauses at both ends', { repeat: 2, repeatDelay: 1, yoyo: true }, [1.9, 3.1, 3.9, 4.5, 5], [5, 100, 0, 0, 50, 100]],
])('what is repeated %s', async (_, options, times, expected) => {
  // The first number is the whole duration: two runs of 1 s and a pause of 2 s make 4. At 3.5 s
  // the second run is halfway, at 50 px.
  expect(await page.repeated(options, times)).toEqual(expected)
})

test('an endless timeline goes on after a pause, and moves smoothly', async () => {
  expect(await page.pauseEndless()).toEqual([true, true, 'translate', 'auto', 'translate', 'auto'])
})

test.each([
  ['90 and 0 are what the visitor sees', [90, 0], undefined, [90, 0]],
  ['relative angles add up', ['+=90', '+=90', '-=30'], undefined, [120, 210, 180]],
  ['a direction counts from where it is', [300, 60], 'cw', [300, 420]],
])('a component that its owner has turned: %s', async (_, rotations, direction, expected) => {
  // Clockwise from 300 to 60 passes the full circle, so the angle ends at 60 + 360 = 420.
  expect(await page.turnTo(rotations, direction)).toEqual(expected)
})

test('a timeline obeys the last word', async () => {
  const [first, second] = ['onStart,onReverseComplete', 'onStart,onComplete,onComplete']
  // Play and reverse at once end in reverse only. Later, two plays complete once, and the final
  // play after two reverses completes again.
  expect(await page.steerAtOnce()).toEqual(['1.0 0 visible', first, '1.0 100 visible', second])
})
