// Events of features, which contain values.
import { sendInShort } from '../../src/features/reports/early'
import { sendReport } from '../../src/features/reports/events'
import { reportWith } from './window'

export const isCounted = true

export default (text: string): string[] => {
  const sent: string[] = []
  const { source, values } = reportWith(text, sent)
  sendReport({ evid: 1 }, values, source)
  sendReport({ evid: 1 }, values, { ...source, biLogger: { log: report => sent.push(JSON.stringify(report)) } })
  sendInShort(source.window, { definition: { evid: 1 }, values })
  return sent
}
