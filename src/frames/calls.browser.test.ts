/*
 * Runs the frame and worker scenarios of `calls.testPage` in a browser, and compares the answers
 * that they bring back.
 */
import { expect, test } from 'vitest'
import { inPage } from '../../tests/browser'

const page = inPage<typeof import('./calls.testPage')>('src/frames/calls.testPage.ts')

test('frames get their answers, also for what they asked too early. One that has left asks nothing', async () => {
  expect(await page.answerFrames()).toEqual(['page 1', 'page 2', '2'])
})

test('a worker is answered like a frame, and gets a port', async () => {
  expect(await page.answerWorker()).toBe('answer to 1')
})
