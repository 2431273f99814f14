// Errors, with details from callers and from the page.
import { vi } from 'vitest'
import { sendErrorInShort } from '../../src/features/reports/logger/errorInShort'
import { openErrorService } from '../../src/features/reports/logger/errorService'
import { fetched, reportingWindow } from './window'

export default async (text: string): Promise<string[]> => {
  const sent = fetched
  sent.length = 0
  const window = reportingWindow(URL.canParse(text) ? text : 'https://www.bakery.example/', [])
  Object.assign(window, { errorServiceAddress: 'https://key@errors.example/1', feskBase: '/1.2.3' })
  Object.assign(window.rendererModel, { pageList: { pages: [] }, clientSpecMap: {} })
  const { addBreadcrumb, captureError, outsideClient } = openErrorService(window, false)
  addBreadcrumb({ message: text, data: { text } })
  const context = { tags: { text }, extras: { text, record: { text } }, groupErrorsBy: 'values' } as const
  const error = new Error(text, { cause: new Error(text) })
  error.stack = `Error: ${text}\n    at act (${text}:1:2)\n    at ${text}:3:4`
  captureError(error, context, 0)
  outsideClient.captureMessage(text)
  await vi.waitUntil(() => sent.length === 2)
  Object.assign(window.navigator, { sendBeacon: (_: string, body: string) => sent.push(body) > 0 })
  sendErrorInShort(window, false, { error, context, time: 0 })
  return [...sent]
}
