// Types of the questions to the host, and of its answers.
import type { IncomingHttpHeaders } from 'node:http'
import type { Received } from './host'
import type { Members } from './members/accounts'
import type { Site } from './siteFolder'

export interface Question {
  method: string
  /** The path as it was requested, still encoded. */
  path: string
  query: Record<string, string>
  body: string
  bytes: Buffer
  userAgent: string
  headers: IncomingHttpHeaders
  cookies: Record<string, string | undefined>
  /** Protocol and host that the visitor sees. */
  origin: string
  site: Site
  members: Members
  /** All earlier requests. */
  received(): readonly Received[]
  /** Records an event that the viewer reports while it draws a page on this server. */
  report(fields: Record<string, unknown>): void
  /** Whether pages are sent with their markup. */
  rendersPages: boolean
  hasReports: boolean
  /** For how many milliseconds a visitor waits for the markup. */
  patience: number
}

export interface Answer {
  status?: number
  type?: string
  body?: string | Buffer
  headers?: Record<string, string>
  /** Whether the answer for this address never changes. */
  isLasting?: boolean
  /** Whether the answer is for this visitor alone. The browser doesn't keep it, so nobody finds it after a log-out. */
  isPersonal?: boolean
}

/** Thrown for a question that can't be answered. The message is sent as the answer. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
  ) {
    super(message)
  }
}

export const json = (value: unknown, more: Answer = {}): Answer => ({
  type: 'application/json',
  body: JSON.stringify(value),
  ...more,
})

/**
 * The envelope in which most services answer. A refusal has no payload. Inside a batch it takes the place of one result.
 */
export const answered = (payload: unknown) => ({ success: true, payload })
export const refused = (errorCode: number | string, errorDescription?: string) => ({
  success: false,
  errorCode,
  ...(errorDescription && { errorDescription }),
})
