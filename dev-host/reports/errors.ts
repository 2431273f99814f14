// Reads reports to the error service. They are lines of JSON, and the third one contains the error.
import type { Received } from '../host'
import type { Channel, Entry } from './channels'
import { asTexts } from './events'
import { sourceOf } from './sources'

interface ErrorEvent {
  /**
   * Counted in seconds, so `shown` multiplies it by 1000 to match the other entries' times.
   */
  timestamp: number
  level: string
  release: string
  message?: string
  /** The thrown error comes last, after its causes. */
  exception?: { values: { type: string; value: string; stacktrace?: { frames: Frame[] } }[] }
  fingerprint?: string[]
  tags: Record<string, unknown>
  extra?: Record<string, unknown>
  breadcrumbs?: unknown[]
}
interface Frame {
  filename: string
  function: string
  lineno: number
  colno: number
}

export const errors: Channel = {
  name: 'error',
  address: /^\/errors\//,
  // A body with fewer than three lines, or a third line that isn't JSON, throws here. `entriesOf`
  // catches that and shows the report as "unreadable".
  entries: ({ body }: Received) => [shown(JSON.parse(body.split('\n')[2]!) as ErrorEvent)],
}

function shown({
  timestamp,
  level,
  release,
  message,
  exception,
  fingerprint,
  tags,
  extra,
  breadcrumbs,
}: ErrorEvent): Entry {
  // Turned round, the thrown error comes first and gives the title, and its causes follow. Without
  // an exception the list is empty, and the message becomes the title.
  const thrown = (exception?.values ?? []).toReversed()
  const title = thrown.map(({ type, value }) => `${type}: ${value}`)[0] ?? message ?? 'an error'
  const stack = thrown.map(({ type, value, stacktrace }) =>
    [`${type}: ${value}`, ...(stacktrace?.frames ?? []).toReversed().map(placeOf)].join('\n'),
  )
  // Later names win: a tag called "level" replaces the event's own level.
  const fields = {
    level,
    release,
    stack: stack.join('\ncaused by '),
    group: fingerprint?.join(' '),
    ...tags,
    ...extra,
    breadcrumbs,
  }
  // Without an exception the stack is an empty text, which is dropped here like missing fields. 0
  // and false stay.
  const filled = Object.entries(fields).filter(([, value]) => value !== undefined && value !== '')
  return { title, time: timestamp * 1000, fields: asTexts(Object.fromEntries(filled)) }
}

const placeOf = ({ function: name, filename, lineno, colno }: Frame): string =>
  `  ${name} ${sourceOf(filename, lineno, colno)}`
