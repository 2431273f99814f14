// What reaches the host of a visit, by the way on which it came. The page "/reports" shows it.
import { outsideServices } from '../analytics/channel'
import type { Received } from '../host'
import { errors } from './errors'
import { beats, events } from './events'

export interface Entry {
  title: string
  /** When it happened, in milliseconds since 1970. Without it: when it arrived. */
  time?: number
  fields: Record<string, string>
  /** Where a channel brings several. */
  kind?: string
}

export interface Channel {
  name: string
  address: RegExp
  entries(question: Received): Entry[]
}

/** A report belongs to the first whose address it has. */
export const channels: Channel[] = [beats, events, errors, outsideServices]
