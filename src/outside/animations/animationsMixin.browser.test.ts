/*
 * The animations play inside the test page, and the tests here compare just the plain values its
 * functions hand back, such as styles and the callbacks that were heard.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../../tests/browser'

const page = inPage<typeof import('./animationsMixin.testPage')>('src/outside/animations/animationsMixin.testPage.ts')

test('parts look on as their animations leave them, until these are cleared', async () => {
  expect(await page.playSequence()).toEqual(['0.5 20px 5px', '20px', '7px 4px', 0, 'rotate(30deg)'])
})

// A row holds a name, the animations to play in their order and, if needed, the style the part
// starts with. The name fills the `%s` in the title.
test.each([
  ['is transparent by its style', [['FadeIn']], { opacity: '0' }],
  ['was faded out', [['BaseFade', { to: { opacity: 0 } }], ['FadeIn']]],
  ['has left', [['FadeOut'], ['FadeIn']]],
  ['has left, and is faded in', [['FadeOut'], ['BaseFade', { to: { autoAlpha: 1 } }]]],
  [
    'has flown away, and is put back',
    [['FlyOut'], ['BasePosition', { to: { x: 0, y: 0 } }], ['BaseFade', { to: { autoAlpha: 1 } }]],
  ],
] as const)('a part that %s can be seen again', async (_, steps, style?: object) => {
  // One result for all rows: however the part was hidden, it must end up looking the same.
  expect(await page.follow(steps, style)).toBe('visible 1 none')
})

test('a component puts steps of all kinds together, and leads them to any place', async () => {
  expect(await page.compose()).toEqual([true, '3', 'starts', 'ends', '50px'])
})

test('a component stops what it has begun, also when it goes', async () => {
  // The order matters, since `toEqual` compares entry by entry: `third` has to be heard before
  // `second`, and is stopped before it too.
  const heard = [
    'first',
    'first stopped',
    'whole',
    'whole stopped',
    'third',
    'second',
    'third stopped',
    'second stopped',
  ]
  expect(await page.steer()).toEqual(['50px', '100px', 4, heard, 0])
})

test('packages build sequences of their own from the module for animations', async () => {
  expect(await page.playModule()).toEqual({
    whole: 1.5,
    after: [0.15, '0.5 20px', '20px', 0, 300, 'starts'],
    back: ['1', 1],
    cleared: '',
    scales: ['0.5', '0.75', 'none'],
    moving: 0,
  })
})
