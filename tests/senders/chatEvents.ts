// The chat's events. Names of files and addresses of links go into them.
import { createBiLogger } from '../../src/site-widget/reports/bi'

export const isCounted = true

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

export default (text: string): string[] => {
  const sent: string[] = []
  const window = {
    document: { cookie: '' },
    navigator: { sendBeacon: (address: string) => sent.push(decodeURIComponent(address)) > 0 },
  }
  const { log } = createBiLogger(window as never, host as never, { isSocial: false, isBusiness: true })
  log('FILE_UPLOAD_FROM_CLIPBOARD', { file_name: text })
  if (URL.canParse(text)) log('CALL_TO_ACTION_CLICK', { url: text })
  return sent
}
