// Beats, by the page's address and by the one that led to it.
import { startSession } from '../../src/page/session'
import { reportingWindow } from './window'

export const isForAddresses = true

export default (text: string): string[] => {
  const sent: string[] = []
  startSession(reportingWindow(text, sent))
  return sent
}
