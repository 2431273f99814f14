// The chat's events and errors. Messages, names of files and addresses of links go into them.
import { vi } from 'vitest'
import { createBiLogger } from '../../src/site-widget/reports/bi'
import { openErrorService } from '../../src/site-widget/reports/errors'
import { fetched } from './window'

const nothing = (): undefined => undefined
const empty = (): string => ''
const host = {
  getConsent: nothing,
  getCommonConfig: nothing,
  onCommonConfigChanged: () => nothing,
  reportVisitorActivity: nothing,
  getUid: empty,
  getAid: empty,
  getMetaSiteId: empty,
  getInstanceValue: empty,
  getInstanceId: empty,
  getSiteOwnerId: empty,
  getBiToken: empty,
  getViewMode: empty,
}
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
  const window = {
    document: { cookie: '' },
    navigator: { sendBeacon: (address: string) => sent.push(decodeURIComponent(address)) > 0 },
  }
  const { log } = createBiLogger(window as never, host as never, { isSocial: false, isBusiness: true })
  log('FILE_UPLOAD_FROM_CLIPBOARD', { file_name: text })
  if (URL.canParse(text)) log('CALL_TO_ACTION_CLICK', { url: text })
  return [...sent]
}
