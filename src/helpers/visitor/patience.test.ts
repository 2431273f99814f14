/*
 * Checks with a simulated clock that patiently keeps asking after failures.
 */
import { expect, onTestFinished, test, vi } from 'vitest'
import { patiently } from './patience'

test('what fails for some seconds comes by itself, also where no notice tells of it', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const window = Object.assign(new EventTarget(), { setTimeout, clearTimeout }) as unknown as Window
  const start = Date.now()
  // The tries come after 0, 1, 3 and 7 seconds, and the last is the first to succeed. Without
  // isSeen, no timer would start after the second.
  const ask = () => (Date.now() - start < 5000 ? Promise.reject(new Error('No answer')) : Promise.resolve('There'))
  const arrival = patiently(window, ask, { isSeen: true })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(await Promise.race([arrival, 'Still missing'])).toBe('There')
})
