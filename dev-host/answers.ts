// What every part of the host gets asked, and how it answers.
import type { IncomingHttpHeaders } from 'node:http'
import type { Received } from './host'
import type { Members } from './members/accounts'
import type { Site } from './siteFolder'

export interface Question {
  method: string
  /** As asked for, still encoded. */
  path: string
  query: Record<string, string>
  body: string
  userAgent: string
  headers: IncomingHttpHeaders
  cookies: Record<string, string | undefined>
  /** Protocol and host that the visitor sees. */
  origin: string
  site: Site
  members: Members
  /** What was asked for before. */
  received(): readonly Received[]
  /** An event of the viewer's own work on this server. */
  report(fields: Record<string, unknown>): void
  /** Pages come with their markup. */
  rendersPages: boolean
}

export interface Answer {
  status?: number
  type?: string
  body?: string | Buffer
  headers?: Record<string, string>
  /** The same address will always give the same. */
  isLasting?: boolean
}

/** Thrown by whoever can't or won't answer. The message goes to the one who asked. */
export class Refusal extends Error {
  constructor(readonly status: number, message: string) {
    super(message)
  }
}

export const json = (value: unknown, more: Answer = {}): Answer => ({
  type: 'application/json',
  body: JSON.stringify(value),
  ...more,
})
