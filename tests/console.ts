// Set-up for all unit tests. An unexpected warning or error in the console fails its test.
import { afterAll, afterEach, beforeAll, beforeEach, expect, vi } from 'vitest'
import { loadAnswers } from '../src/view-model/lately'

/** Waits as long as `expect.poll`. */
const { waitFor } = vi
vi.waitFor = (act, options = 15_000) => waitFor(act, options)

const methods = ['warn', 'error'] as const
let written: string[] = []

beforeEach(() => {
  written = []
  for (const method of methods) {
    vi.spyOn(console, method).mockImplementation(
      (...parts: unknown[]) => void written.push(parts.map(String).join(' ')),
    )
  }
})

afterEach(() => {
  expect(written, 'What the console got. A test that expects it takes it with takeConsole().').toEqual([])
})

/** Loads the code that answers the visitor, as on a complete page. */
beforeAll(() => loadAnswers(), 60_000)

/** Timers end with their test, whose sites may still wait for something. Otherwise they would speak in the next one. */
const timers: ReturnType<typeof setTimeout>[] = []
const { setTimeout: startTimer, clearTimeout: endTimer } = globalThis
globalThis.setTimeout = Object.assign((...given: Parameters<typeof startTimer>) => {
  const timer = startTimer(...given)
  timers.push(timer)
  return timer
}, startTimer)
const endTimers = (): void => timers.splice(0).forEach(timer => endTimer(timer))
afterEach(endTimers)

// The next file runs in the same process. It gets fresh modules, and nothing of this file goes on: neither late parts
// that are still loading, nor what stands in place of the clock and the window.
afterAll(async () => {
  await vi.dynamicImportSettled()
  endTimers()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  Object.assign(vi, { waitFor })
  globalThis.setTimeout = startTimer
  vi.resetModules()
})

/** Returns and removes what was written to the console so far. */
export const takeConsole = (): string[] => written.splice(0)
