// Checks that every kind of report respects the visitor's consent, also when he changes it.
import { expect, test, vi } from 'vitest'
import { adapterOf, kinds } from '../src/features/analytics/adapter'
import { askForPixels } from '../src/features/analytics/applicationPixels'
import { fireGoogleRemarketing, track } from '../src/features/analytics/late'
import { sendErrorInShort } from '../src/features/reports/logger/errorInShort'
import { create } from '../src/features/reports/logger/operations'
import { createSenders } from '../src/features/reports/pageLoad/senders'
import { parseUrl } from '../src/helpers/addresses/address'
import { mayUseChannel, type ReportChannel, reportChannels } from '../src/helpers/visitor/consent'
import { fullStory } from '../src/outside/integrations'
import { socialCounterDatabaseAPI } from '../src/outside/social'
import type { ApplicationEntry, ConsentCategories } from '../src/page/records'
import { startSession } from '../src/page/session'
import { testSite } from '../src/view-model/testSite'
import { reportingWindow } from './senders/window'

const heard = new Set<ReportChannel>()
const hear = (channel: ReportChannel) => (): void => void heard.add(channel)
let policy: ConsentCategories | undefined

/** Some kinds of reports are sent in the same way, but to different addresses. */
const places: Record<string, ReportChannel> = { bt: 'beats', performance: 'performance', envelope: 'errors' }
const sendBeacon = (to: string): boolean =>
  Boolean(heard.add(places[new URL(to).pathname.split('/').findLast(Boolean)!]!))

const address = 'https://www.bakery.example/'
const listeners = Object.entries(kinds).filter(([, channel]) => channel !== 'events')
const picture = (): number => heard.add('applicationPixels').size
const page = Object.assign(new EventTarget(), reportingWindow(address, { push: picture }), {
  navigator: { sendBeacon },
  errorServiceAddress: 'https://key@errors.example/1',
  consentPolicyManager: { getCurrentConsentPolicy: () => ({ policy }) },
  googleRemarketing: '1',
  google_trackConversion: hear('googleRemarketing'),
  requirejs: hear('sessionRecording'),
  lumbraAnalyticsChannels: [...listeners, ['mine', 'otherServices'] as const].map(([name, channel]) => ({
    name,
    report: hear(channel),
    events: { PageView: () => [[]] },
  })),
})
Object.assign(page.rendererModel, { pageList: { pages: [] }, clientSpecMap: {}, urlFormatModel: { format: 'slash' } })
startSession(page)
const site = testSite({
  getWindowObject: () => page,
  currentUrl: parseUrl(address),
  ssrModel: {},
  rendererModel: page.rendererModel,
})
const { sendBI } = createSenders(page, {})
const biLogger = { log: async () => hear('operations')(), flush: async () => {} }
const operations = create('shop', { biLoggerFactory: { logger: () => biLogger } })!

const counter = { pixelUrl: 'https://counter.example/p' } as ApplicationEntry

function tellEverybody(): void {
  page.quvBiSession!.sendBeat(3, 'interactive')
  sendBI('performance', 1, 42, {})
  if (site.$call('reportBI', { evid: 1, sampleRatio: 0 }).reported) heard.add('events')
  sendErrorInShort(page, false, { error: new Error('lost'), context: undefined, time: 0 })
  operations.interactionStarted('search')
  fireGoogleRemarketing(site)
  for (const event of ['PageView', 'CustomEvent']) track(site, event, {}, { reportToManagedChannels: true })
  fullStory.start()
  socialCounterDatabaseAPI.getAllCountersForPost('blog', 'post')
  vi.useFakeTimers()
  askForPixels.call(site, address, [counter])
  vi.runAllTimers()
  vi.useRealTimers()
}

test('each way out follows the visitor, whatever he chose before', () => {
  vi.stubGlobal('window', page)
  vi.stubGlobal('consentPolicyManager', page.consentPolicyManager)
  vi.stubGlobal('fetch', async () => hear('blogCounters')())
  adapterOf(page).api.addListener([() => hear('siteListeners')])
  const all = Object.keys(reportChannels) as ReportChannel[]
  const choices: [string, ConsentCategories | undefined][] = [
    ['before he could choose', undefined],
    ['everything', { essential: true, functional: true, analytics: true, advertising: true }],
    ['only what must be', { essential: true }],
    ['no advertising', { essential: true, functional: true, analytics: true }],
    ['advertising alone', { essential: true, advertising: true }],
    ['nothing', {}],
    ['everything again', { essential: true, functional: true, analytics: true, advertising: true }],
  ]
  for (const [choice, chosen] of choices) {
    policy = chosen
    site.updateCommonConfigProperty('consentPolicy', chosen)
    heard.clear()
    tellEverybody()
    expect([choice, ...[...heard].sort()]).toEqual([
      choice,
      ...all.filter(channel => mayUseChannel(chosen, channel)).sort(),
    ])
  }
})
