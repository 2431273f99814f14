// Reports that site code and external packages send through the page's session.
import { createSenders } from '../../src/features/reports/pageLoad/senders'
import { reportingWindow } from './window'

export default (text: string): string[] => {
  const sent: string[] = []
  const { sendBI, sendError, suspectDeadCode } = createSenders(reportingWindow('https://www.bakery.example/', sent), {})
  sendBI('ugc-viewer', 1, 42, { text, record: { text } })
  sendError({ errorName: 'LOST' }, text, new Error(text))
  suspectDeadCode(text)
  return sent
}
