import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Turns } from './turns'

beforeEach(() => void vi.useFakeTimers({ toFake: ['performance', 'setTimeout'] }))
afterEach(() => void vi.useRealTimers())

/** Each message takes so long, and comes in a task of its own. The result is when each is heard. */
async function say(turns: Turns, lengths: readonly number[]): Promise<number[]> {
  const heard: number[] = []
  for (const length of lengths) {
    turns.take(() => {
      heard.push(performance.now())
      vi.advanceTimersByTime(length)
    })
    await vi.advanceTimersByTimeAsync(0)
  }
  await vi.advanceTimersByTimeAsync(60_000)
  return heard
}

test('a window that talks much has a tenth of the page’s time', async () => {
  expect(await say(new Turns(), [1120, 1])).toEqual([0, 1200])
})

test('on slow phones, where each message takes long, a window is still heard soon', async () => {
  const heard = await say(new Turns(), Array(25).fill(120))
  expect(heard.at(-1)! - heard[0]!).toBeLessThan(7000)
})
