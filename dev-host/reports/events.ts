// Beats and events: one in an address, or many in a body.
import { mapValues } from 'es-toolkit'
import type { Received } from '../host'
import type { Channel, Entry } from './channels'

export const beats: Channel = {
  name: 'beat',
  address: /^\/bi\/bt\?/,
  entries: ({ query }) => [{ title: `${query['event_name'] ?? 'beat'} (${query['et']})`, fields: query }],
}

/** What the viewer's own events tell, by their source and number. */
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
}

const titled = (fields: Record<string, string>): Entry => {
  const { src, evid, errn } = fields
  return { title: errn ?? titles[`${src} ${evid}`] ?? `event ${evid} of ${src}`, fields }
}

export const events: Channel = {
  name: 'event',
  address: /^\/bi\//,
  entries: question => (question.body ? batch(question) : [titled(question.query)]),
}

interface Batch {
  /** How long it waited. */
  dt: number
  /** Each with its time since the batch began. */
  e: { dt: number; f: Record<string, unknown> }[]
  /** What all of them say alike. */
  g?: Record<string, unknown>
}

function batch({ body, time }: Received): Entry[] {
  const { dt, e, g = {} } = JSON.parse(body) as Batch
  return e.map(entry => ({ ...titled(asTexts({ ...g, ...entry.f })), time: time - dt + entry.dt }))
}

export const asTexts = (record: object): Record<string, string> =>
  mapValues(record as Record<string, unknown>, value => (typeof value === 'object' ? JSON.stringify(value) : String(value)))
