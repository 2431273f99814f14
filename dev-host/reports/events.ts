// Reads beats and events. One comes in an address, several in a body.
import { mapValues } from 'es-toolkit'
import { type OperationKind, presetLoader, presetsTypes } from '../../src/features/reports/logger/operations/presets'
import type { Received } from '../host'
import type { Channel, Entry } from './channels'

export const beats: Channel = {
  name: 'beat',
  address: /^\/bi\/bt\?/,
  entries: ({ query }) => [{ title: `${query['event_name'] ?? 'beat'} (${query['et']})`, fields: query }],
}

/** Titles of the viewer's events, by their source and number. */
const titles: Record<string, string> = {
  '42 323': 'page left',
  '42 329': 'still there',
  '42 351': 'page timings',
  '42 361': 'maybe a robot',
  '42 380': 'document complete',
  '42 416': 'scrolled',
  '42 430': 'delivery network',
  '42 434': 'first input',
  '42 435': 'largest paint',
  '72 21': 'viewer starts',
  '76 1108': 'lead',
  '76 1109': 'page view',
  '72 500': 'measured: environment',
  '72 501': 'measured: first paint',
  '72 502': 'measured: load',
  '72 503': 'measured: visibility',
  '72 504': 'measured: first input',
}

/** Titles of operations. Their numbers depend on the kind of application. */
const operationTitles: Record<OperationKind, string> = {
  appLoadStart: 'application starts',
  appLoadFinish: 'application stands',
  loadPhaseStart: 'phase starts:',
  loadPhaseFinish: 'phase ends:',
  interactionStart: 'interaction starts:',
  interactionEnd: 'interaction ends:',
  error: 'interaction takes too long:',
  resource: 'requests of the page',
}
for (const family of Object.values(presetsTypes).map(presetLoader)) {
  for (const [kind, title] of Object.entries(operationTitles))
    titles[`72 ${family[kind as OperationKind].eventId}`] ??= title
}

const kinds: Record<string, string> = { phase: 'phase', interaction: 'interaction', measured: 'measurement' }

/** Whether the event was reported on the server, before the page was sent. */
export const isServers = ({ appName }: Record<string, string>): boolean => Boolean(appName?.endsWith('_ssr'))

function titled(fields: Record<string, string>): Entry {
  const { src, evid, errn, name = '' } = fields
  const title = titles[`${src} ${evid}`] ?? `event ${evid} of ${src}`
  const kind = errn ? 'error' : kinds[/^\w+/.exec(title)![0]]
  const place = isServers(fields) ? 'on the server: ' : ''
  return { title: errn ?? place + (title.endsWith(':') ? `${title} ${name}` : title), fields, ...(kind && { kind }) }
}

export const events: Channel = {
  name: 'event',
  address: /^\/bi\//,
  entries: question => (question.body ? batch(question) : [titled(question.query)]),
}

interface Batch {
  /** How long the batch waited. */
  dt: number
  /** The events, each with its time since the batch began. */
  e: { dt: number; f: Record<string, unknown> }[]
  /** Fields that all events share. */
  g?: Record<string, unknown>
}

function batch({ body, time }: Received): Entry[] {
  const { dt, e, g = {} } = JSON.parse(body) as Batch
  return e.map(({ dt: since, f }) => {
    // Operations can be reported later, with the time when they happened.
    const own = f['src'] === 72 && typeof f['_'] === 'number' ? f['_'] : undefined
    return { ...titled(asTexts({ ...g, ...f })), time: own ?? time - dt + since }
  })
}

export const asTexts = (record: object): Record<string, string> =>
  mapValues(record as Record<string, unknown>, value =>
    typeof value === 'object' ? JSON.stringify(value) : String(value),
  )
