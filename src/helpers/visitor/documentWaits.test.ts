// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest'
import { whenDocumentReady } from './documentWaits'

afterEach(() => void vi.restoreAllMocks())

it('goes on in a document whose reading was stopped before it was announced as ready', async () => {
  // While the state is "loading", `whenDocumentReady` has to wait instead of resolving with 0 at
  // once.
  const state = vi.spyOn(document, 'readyState', 'get').mockReturnValue('loading')
  const ready = whenDocumentReady()
  state.mockReturnValue('complete')
  document.dispatchEvent(new Event('readystatechange'))
  // A 0 would mean that it hadn't waited for the event.
  expect(await ready).toBeGreaterThan(0)
})
