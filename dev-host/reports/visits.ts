// Groups reports by visit, in the order in which they happened.
import { groupBy } from 'es-toolkit'
import type { Received } from '../host'
import { channels, type Entry } from './channels'
import { isServers } from './events'

export interface ShownEntry extends Required<Omit<Entry, 'kind'>> {
  channel: string
}
export interface Visit {
  id: string
  start: number
  entries: ShownEntry[]
}

/** The visits, newest first. */
export function visitsOf(received: readonly Received[]): Visit[] {
  const entries = received.flatMap(entriesOf)
  const { '': others = [], ...named } = groupBy(entries, ({ fields }) => fields['vsi'] ?? '')
  const visits = Object.entries(named).map(([id, reported]) => {
    const own = onPageClock(reported)
    return { id, start: startOf(own), entries: own }
  })
  visits.sort((one, other) => other.start - one.start)
  for (const entry of others) visitOf(entry, visits)?.entries.push(entry)
  for (const { entries: own } of visits) own.sort((one, other) => one.time - other.time)
  return visits
}

function entriesOf(question: Received): ShownEntry[] {
  const channel = channels.find(({ address }) => address.test(question.address))
  if (!channel) return []
  const { name, entries } = channel
  try {
    return entries(question).map(({ kind = name, ...entry }) => ({ channel: kind, time: question.time, ...entry }))
  } catch (error) {
    const fields = { error: String(error), body: question.body }
    return [{ channel: name, title: 'unreadable', time: question.time, fields }]
  }
}

/** Reports can arrive in another order. Those with the page's own time ("tts") are sorted by it. */
function onPageClock(entries: readonly ShownEntry[]): ShownEntry[] {
  const clockOf = ({ fields }: ShownEntry): number => Number(fields['tts'] || Number.NaN)
  const opened = Math.min(...entries.map(entry => entry.time - clockOf(entry)).filter(Number.isFinite))
  return entries.map(entry => (clockOf(entry) >= 0 ? { ...entry, time: opened + clockOf(entry) } : entry))
}

const startOf = (entries: readonly ShownEntry[]): number => Math.min(...entries.map(({ time }) => time))

/**
 * Finds the visit for a report without a usual visit id. Some have the id in another field, and the others belong to
 * the latest visit. The server's reports belong to the visit for which it drew the page.
 */
function visitOf({ time, fields }: ShownEntry, newestFirst: readonly Visit[]): Visit | undefined {
  const values = Object.values(fields)
  const served = isServers(fields) ? newestFirst.findLast(({ start }) => start >= time) : undefined
  return (
    served ??
    newestFirst.find(({ id }) => values.includes(id)) ??
    newestFirst.find(({ start }) => start <= time) ??
    newestFirst.at(-1)
  )
}
