// Completes the error reports of external packages. We add whether site code was involved and where the visit was
// recorded, and decide which errors are grouped together.
import type { ErrorEvent } from '@sentry/browser'
import { isRecord } from '../../helpers/records'

type Frame = Record<string, any>
/** An error report, in the form that the old and the new client of the error service share. */
export type Event = Pick<ErrorEvent, 'tags' | 'extra' | 'fingerprint' | 'environment' | 'release' | 'exception'>

const framesOf = ({ exception }: Event): readonly unknown[] => exception?.values?.[0]?.stacktrace?.frames ?? []
const isNamed = (frame: unknown): frame is Frame => isRecord(frame) && typeof frame['filename'] === 'string'

function markSiteCode(event: Event): void {
  const isOfSite = framesOf(event).some(frame => isNamed(frame) && /quvCode|quv-code/.test(frame['filename']))
  if (isOfSite) event.tags = { ...event.tags, 'quv-code-error': true }
}

interface Recorder {
  getCurrentSessionURL?(): string
  getCurrentSession?(): string
}
function addRecording(event: Event): void {
  const { FS: recorder } = globalThis as { FS?: Recorder }
  if (!recorder?.getCurrentSessionURL) return
  event.tags = { ...event.tags, withFullStory: true }
  event.extra = {
    ...event.extra,
    fullstory: { url: recorder.getCurrentSessionURL(), session: recorder.getCurrentSession?.() },
  }
  event.fingerprint = [...(event.fingerprint ?? []), 'hasFullStory']
  const first = event.exception?.values?.[0]
  if (first) first.value = `${first.value ?? ''} (with fullstory)`
}

/**
 * Groups errors by file name, line and column. We leave out the folder, as the same file can come from several
 * addresses.
 */
export function groupByPlace(event: Event): void {
  const frames = framesOf(event)
  for (const frame of frames.filter(isNamed)) {
    frame['abs_path'] = frame['filename']
    frame['filename'] = frame['filename'].split('/').at(-1)
  }
  const { filename, lineno, colno } = (frames.at(-1) ?? {}) as Frame
  if (frames.length) event.fingerprint = [...(event.fingerprint ?? []), ...[filename, lineno, colno].map(String)]
}

export function complete<E extends Event>(event: E): E {
  markSiteCode(event)
  addRecording(event)
  return event
}
