import { afterEach, expect, test, vi } from 'vitest'
import { nextTask } from './nextTask'

afterEach(() => void vi.unstubAllGlobals())

test('comes also where the browser loses the message, as WebKit does when the visitor leaves and comes back', async () => {
  const postMessage = vi.fn()
  vi.stubGlobal('MessageChannel', function () {
    return { port1: {}, port2: { postMessage } }
  })
  await nextTask()
  expect(postMessage).toHaveBeenCalled()
})
