// The kinds of reports that reach the host, for the page "/reports".
import { outsideServices } from '../analytics/channel'
import type { Received } from '../host'
import { errors } from './errors'
import { beats, events } from './events'

export interface Entry {
  title: string
  /** When it happened, as a timestamp. By default, when it arrived. */
  time?: number
  fields: Record<string, string>
  /** The kind of entry, for channels that have several. */
  kind?: string
}

export interface Channel {
  name: string
  address: RegExp
  entries(question: Received): Entry[]
}

/** A report belongs to the first channel whose address matches. */
export const channels: Channel[] = [beats, events, errors, outsideServices]
