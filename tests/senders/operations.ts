// Reports of applications' loading and interactions, and measurements of the page.
import { create } from '../../src/features/reports/logger/operations'
import { sendStepsInShort } from '../../src/features/reports/logger/stepsInShort'
import { navigation } from '../../src/features/reports/performance/environment'
import { reportingWindow } from './window'

export default async (text: string): Promise<string[]> => {
  const sent: string[] = []
  const log = async (event: object) => void sent.push(JSON.stringify(event))
  const logger = create('shop', { biLoggerFactory: { logger: () => ({ log: log as never, flush: async () => {} }) } })!
  logger.interactionStarted(text, { customParams: { text, record: { text } }, paramsOverrides: { text } })
  logger.appLoadingPhaseStart(text)
  const window = reportingWindow(URL.canParse(text) ? text : 'https://www.bakery.example/', [])
  const performance = { getEntriesByType: () => [{ type: 'navigate' }] }
  sent.push(JSON.stringify(await navigation({ ...window, performance } as never)))
  const navigator = { sendBeacon: (_: string, body: string) => sent.push(body) > 0 }
  sendStepsInShort({ ...window, publicModel: {}, navigator } as never, [
    { operation: 'interactionStarted', name: text, time: 0, start: 0 },
  ])
  return sent
}
