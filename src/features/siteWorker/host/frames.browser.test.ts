/*
 * Calls the helper page's two functions and compares what the contexts heard, what the frames were
 * told and how many frames remain, with one frame for both contexts and with one each.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../../../tests/browser'

const page = inPage<typeof import('./frames.testPage')>('src/features/siteWorker/host/frames.testPage.ts')

test('a frame that two contexts share keeps their messages apart and in order', async () => {
  expect(await page.share()).toEqual({
    heard: ['viewer: early', 'viewer: late', 'partner: late'],
    told: ['INIT home', 'INIT popup', 'load home', 'TERMINATE popup'],
    program: '/a.js?b&c',
    isSafe: true,
  })
})

test('a frame of its own goes with its context', async () => {
  expect(await page.separate()).toEqual([['home', 'popup'], 1])
})
