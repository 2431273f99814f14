// The chat's errors. Messages, names of files and addresses of links go into them.
import { vi } from 'vitest'
import { openErrorService } from '../../src/site-widget/reports/errors'
import { fetched } from './window'

const context = { userId: 'v', widgetMode: '', viewMode: '', deviceType: '', locale: '', isBranded: '' }

export default async (text: string): Promise<string[]> => {
  const sent = fetched
  sent.length = 0
  // Each error is reported with a chance of one in ten.
  vi.spyOn(Math, 'random').mockReturnValue(0)
  const { capture } = openErrorService({
    serviceAddress: 'https://key@errors.example/1',
    version: '1.2.3',
    context,
    breadcrumbs: [{ category: 'ui.click', message: text }],
  })
  const error = Object.assign(new Error(text, { cause: new Error(text) }), { extraData: { text, record: { text } } })
  error.stack = `Error: ${text}\n    at act (${text}:1:2)\n    at ${text}:3:4`
  capture(error)
  await vi.waitUntil(() => sent.length === 1)
  return [...sent]
}
