// All that was reported, by visit, in the order in which it happened.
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

/** The newest first. */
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

/** Reports overtake each other on their way. Those that name the page's own time ("tts") stand where they belong. */
function onPageClock(entries: readonly ShownEntry[]): ShownEntry[] {
  const clockOf = ({ fields }: ShownEntry): number => Number(fields['tts'] || Number.NaN)
  const opened = Math.min(...entries.map(entry => entry.time - clockOf(entry)).filter(Number.isFinite))
  return entries.map(entry => (clockOf(entry) >= 0 ? { ...entry, time: opened + clockOf(entry) } : entry))
}

const startOf = (entries: readonly ShownEntry[]): number => Math.min(...entries.map(({ time }) => time))

/**
 * Some call the visit's id by another name, some don't know it: they belong to the visit that was there last. What the
 * server did belongs to the one that it was done for.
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
