// Sends an error without the error service's client, for visitors who leave before it has loaded.
import { reportableAddress } from '../../../helpers/addresses/reportable'
import { reportableData } from '../../../helpers/addresses/reportableData'
import { newId } from '../../../helpers/newId'
import { errorOf } from '../../../host-model'
import type { ErrorContext } from '../../../model-runtime'
import { isMuted, isNoise, paramsOf, reportedContext } from './errorContext'
import { environmentOf, type ReportingWindow, releaseOf, reportedUserId, siteTags } from './siteContext'

export interface UnsentError {
  error: unknown
  context: ErrorContext | undefined
  time: number
}

export function sendErrorInShort(
  window: ReportingWindow,
  isLocal: boolean,
  { error, context, time }: UnsentError,
): void {
  const thrown = withCauses(errorOf(error)).map(described)
  if (isMuted(window) || isNoise(error, thrown.at(-1)!.stacktrace.frames.at(-1)?.filename)) return
  const own = reportedContext(context)
  const params = paramsOf(error)
  const id = newId().replaceAll('-', '')
  const event = {
    event_id: id,
    timestamp: time / 1000,
    platform: 'javascript',
    level: own.level,
    release: releaseOf(window),
    environment: environmentOf(isLocal),
    user: { id: reportedUserId(window) },
    request: { url: reportableAddress(window.location.href) },
    // The service wants the thrown error last, after its causes.
    exception: { values: thrown.reverse().map(one => reportableData(one)) },
    tags: { ...siteTags(window, isLocal), ...(reportableData({ ...own.tags, ...params.tags }) as object) },
    extra: reportableData({ ...own.extra, ...params.extra }),
    fingerprint: reportableData(Object.assign(own.fingerprint, params.fingerprint)),
  }
  const lines = [{ event_id: id, sent_at: new Date().toISOString() }, { type: 'event' }, event]
  window.navigator.sendBeacon(
    serviceAddress(window.errorServiceAddress!),
    lines.map(line => JSON.stringify(line)).join('\n'),
  )
}

/** From the page's setting "https://key@host/project" to the address that takes reports. */
function serviceAddress(name: string): string {
  const { origin, pathname, username } = new URL(name)
  return `${origin}${pathname.replace(/[^/]+$/, 'api/$&/envelope/')}?sentry_version=7&sentry_key=${username}`
}

const withCauses = (error: unknown, depth = 5): unknown[] => [
  error,
  ...(depth && error instanceof Error && error.cause instanceof Error ? withCauses(error.cause, depth - 1) : []),
]

const described = (error: unknown) =>
  error instanceof Error
    ? { type: error.name, value: error.message, stacktrace: { frames: framesOf(error.stack) } }
    : { type: 'Error', value: String(error), stacktrace: { frames: [] } }

/** `at act (https://a.example/b.js:1:2)`, or `act@https://a.example/b.js:1:2`. The service wants the innermost last. */
const framesOf = (stack = '') =>
  [...stack.matchAll(/(?:^|[\s(@])(?:at|([^\s(@]*))[\s(@]{1,3}([\w-]+:\/\/[^\s)]+):(\d+):(\d+)/g)]
    .map(([, name, filename, line, column]) => ({
      function: name || '?',
      filename,
      lineno: Number(line),
      colno: Number(column),
    }))
    .reverse()
