// Events that site code and external packages send through the page's session.
import { createSenders } from '../../src/features/reports/pageLoad/senders'
import { reportingWindow } from './window'

export const isCounted = true

export default (text: string): string[] => {
  const sent: string[] = []
  const { sendBI } = createSenders(reportingWindow('https://www.bakery.example/', sent), {})
  sendBI('ugc-viewer', 1, 42, { text, record: { text } })
  return sent
}
