// For all unit tests. A warning or an error that nobody expected fails the test that caused it.
import { afterAll, afterEach, beforeAll, beforeEach, expect, vi } from 'vitest'
import { loadAnswers } from '../src/view-model/lately'

/** As long as `expect.poll` waits. */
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

/** As on a page that stands. */
beforeAll(loadAnswers, 60_000)

/** Parts of the view model may still be on their way when the last test ends. */
afterAll(() => vi.dynamicImportSettled())

/** What was written so far, taken off the list. */
export const takeConsole = (): string[] => written.splice(0)
