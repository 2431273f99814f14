import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Turns } from './turns'

beforeEach(() => void vi.useFakeTimers({ toFake: ['performance', 'setTimeout'] }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['a tenth of the page’s time', 1200, 800],
  ['but after a long message, as on a slow phone, its next one soon has its turn', 4000, 2000],
])('a window that talks much has %s', async (_, length, pause) => {
  const turns = new Turns()
  const heard: string[] = []
  turns.take(() => void vi.advanceTimersByTime(length))
  await vi.advanceTimersByTimeAsync(0)
  turns.take(() => heard.push('next'))
  await vi.advanceTimersByTimeAsync(pause - 1)
  expect(heard).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(heard).toEqual(['next'])
})
