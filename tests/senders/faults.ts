// Errors that features, site code and external packages report as events.
import { sendInShort } from '../../src/features/reports/early'
import { sendReport } from '../../src/features/reports/events'
import { createSenders } from '../../src/features/reports/pageLoad/senders'
import { reportWith } from './window'

export default (text: string): string[] => {
  const sent: string[] = []
  const { source, values } = reportWith(text, sent)
  sendReport({ errorCode: 1 }, values, source)
  sendReport({ errorCode: 1 }, values, { ...source, biLogger: { log: report => sent.push(JSON.stringify(report)) } })
  sendInShort(source.window, { definition: { errorCode: 1 }, values })
  const { sendError, suspectDeadCode } = createSenders(source.window, {})
  sendError({ errorName: 'LOST' }, text, new Error(text))
  suspectDeadCode(text)
  return sent
}
