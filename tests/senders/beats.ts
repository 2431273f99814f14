// Beats, which contain the page's address and the referrer.
import { startSession } from '../../src/page/session'
import { reportingWindow } from './window'

export const isForAddresses = true

export default (text: string): string[] => {
  const sent: string[] = []
  startSession(reportingWindow(text, sent))
  return sent
}
