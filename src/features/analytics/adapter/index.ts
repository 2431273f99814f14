// Translates each event of the site into the calls that the analytics services expect. They get it as it was said, but
// without secrets, and only what the visitor allows at that moment.
import { toldData } from '../../../helpers/addresses/reportableData'
import { holdsSecret } from '../../../helpers/addresses/secrets'
import { isRecord, own } from '../../../helpers/records'
import { currentPolicy, mayUseChannel, type ReportChannel } from '../../../helpers/visitor/consent'
import { developersListener, quietly, type SiteFacts } from './developers'
import type { EventContext, EventTable, Fields } from './fields'
import { channelNames, kinds, tables } from './tables'

export type { Fields }
export { channelNames, kinds }
export interface AnalyticsChannel {
  name: string
  report(...call: any[]): void
  /** How to translate events. Known services have a table in the adapter. */
  events?: EventTable
  config?: Fields
}
export interface TrackOptions {
  /** A boolean says whether this is the first page of the visit. */
  context?: EventContext | boolean
  reportToManagedChannels?: boolean
}
export type Listener = (event: string, fields: Fields, options?: TrackOptions) => void
export type TrackEvent = (event: string, fields?: Fields, options?: TrackOptions) => void
type Initializer = (trackEvent: TrackEvent, options: SiteFacts) => Listener | undefined

function createAdapter(window: Window) {
  const channels: (AnalyticsChannel & { events: EventTable })[] = []
  /** The viewer and packages can bring the same one. */
  const heardBy = new Set<Listener>()

  function addChannel(channel: AnalyticsChannel): void {
    const { name, report } = channel
    if (channels.some(other => other.name === name)) return
    const events = own(tables, name) ?? channel.events
    const isValid = name && isFunction(report) && isRecord(events) && Object.values(events).every(isFunction)
    if (isValid) channels.push({ ...channel, report, events })
  }

  /** Outside services read the page's address themselves, so they get nothing while it contains a secret. */
  const mayHear = (channel: ReportChannel): boolean =>
    (channel === 'events' || !holdsSecret(window.location.href)) && mayUseChannel(currentPolicy(window), channel)

  /** If one service fails, the others still get the event. */
  const trackEvent: TrackEvent = (event, given = {}, options) => {
    const { appDefId, ...fields } = toldData(given) as Fields
    const listeners = mayHear('siteListeners') ? [...heardBy] : []
    for (const listener of listeners) quietly(() => listener(event, fields, ...(options ? [options] : [])))
    for (const { events, report, config = {} } of channels.filter(({ name }) =>
      mayHear(own(kinds, name) ?? 'otherServices'),
    )) {
      quietly(() => {
        const calls =
          own(events, event)?.(fields, { ...options, config, context: contextOf(options?.context, appDefId) }) ?? []
        calls.forEach(call => report(...call))
      })
    }
  }

  return {
    api: {
      /** Registers services. If a name is taken, the earlier service stays. */
      init: (added: readonly AnalyticsChannel[] = []): void => added.forEach(addChannel),
      addListener(initializers: readonly (Initializer | undefined)[], options: SiteFacts = {}): void {
        if (!Array.isArray(initializers)) return
        for (const initialize of initializers.filter(isFunction)) {
          const listener = initialize(trackEvent, options)
          if (isFunction(listener)) heardBy.add(listener)
        }
      },
      trackEvent,
    },
    channelNames,
    listeners: { [channelNames.QUV_DEVELOPERS_ANALYTICS]: developersListener(window) },
  }
}
export type AnalyticsAdapter = ReturnType<typeof createAdapter>

const isFunction = (value: unknown): boolean => typeof value === 'function'

const contextOf = (context: TrackOptions['context'], appDefId: unknown): EventContext => {
  const known = typeof context === 'boolean' ? { isFirstVisit: context } : { ...context }
  return known.appDefId || !appDefId ? known : { ...known, appDefId: String(appDefId) }
}

const adapters = new WeakMap<object, AnalyticsAdapter>()
/** The one adapter of a page, shared by all who report. */
export function adapterOf(window: Window): AnalyticsAdapter {
  const adapter = adapters.get(window) ?? createAdapter(window)
  adapters.set(window, adapter)
  return adapter
}
