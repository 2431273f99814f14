// Reports what breaks in the chat to the error service. This file loads with the first error.
import {
  type Breadcrumb,
  BrowserClient,
  defaultStackParser,
  type ErrorEvent,
  type EventHint,
  linkedErrorsIntegration,
  makeFetchTransport,
  Scope,
} from '@sentry/browser'
import { reportableAddress } from '../../helpers/addresses/reportable'
import { reportableData } from '../../helpers/addresses/reportableData'
import { reportableText } from '../../helpers/addresses/reportableText'
import { isRecord } from '../../helpers/records'

export interface ErrorContext {
  userId: string
  widgetMode: string
  viewMode: string
  deviceType: string
  locale: string
  isBranded: boolean | string
}
interface Options {
  serviceAddress: string
  version: string
  context: ErrorContext
  breadcrumbs: readonly Breadcrumb[]
}
/**
 * The client picks at random, so about one error in ten is sent.
 */
const SAMPLE_RATE = 0.1
const networkFailure = 'A network error (such as timeout, interrupted connection or unreachable host) has occurred.'

export function openErrorService({ serviceAddress, version, context, breadcrumbs }: Options) {
  // The library's global init isn't called, and its handlers for uncaught errors aren't among the
  // integrations. An error gets here only through the capture function returned below.
  const client = new BrowserClient({
    dsn: serviceAddress,
    release: `chat-widget@${version}`,
    sampleRate: SAMPLE_RATE,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    // The default integrations record requests and the console. Both hold the visitor's tokens.
    integrations: [linkedErrorsIntegration()],
    sendClientReports: false,
    dataCollection: { userInfo: false },
    beforeSend: (event, hint) => prepared(event, hint, version),
  })
  const scope = new Scope()
  scope.setClient(client)
  const { userId, widgetMode, viewMode, deviceType, locale, isBranded } = context
  scope.setUser({ id: userId })
  scope.setTags(filled({ WidgetMode: widgetMode, ViewMode: viewMode, DeviceType: deviceType }))
  scope.setExtras(filled({ locale, IsBranded: isBranded }))
  for (const breadcrumb of breadcrumbs) scope.addBreadcrumb(breadcrumb)
  // The integrations are set up here, after the scope has got its client and before anybody can
  // capture.
  client.init()
  return {
    capture: (error: unknown) => void scope.captureException(error),
    addBreadcrumb: (breadcrumb: Breadcrumb) => void scope.addBreadcrumb(breadcrumb),
  }
}
/**
 * Drops whatever is falsy, not just what is missing: an isBranded of false or an empty locale
 * leaves no entry at all.
 */
const filled = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value)) as T

/** Errors of the same kind share a mark, whatever the release, and none of them holds a secret. */
export function prepared(event: ErrorEvent, { originalException: error }: EventHint, version: string): ErrorEvent {
  // A release's number in a text would make each release's errors look new, so it gives way to a
  // fixed word. A missing text becomes an empty one.
  const clean = (text: string | undefined): string => reportableText((text ?? '').replace(version, '{version}'))
  for (const exception of event.exception?.values ?? []) {
    exception.value = clean(exception.value)
    for (const frame of exception.stacktrace?.frames ?? []) {
      if (frame.filename) frame.filename = clean(frame.filename)
    }
  }
  if (error instanceof Error) {
    // Bundlers give the error this name, while browsers that fail to import a module natively only
    // say so in the message, each in its own words.
    if (error.name === 'ChunkLoadError' || /dynamically imported module|Importing a module script/.test(error.message))
      event.fingerprint = ['ChunkLoadError']
    // This has to come after the check for chunks, because it overwrites that mark: a chunk lost
    // to a broken connection counts as NetworkError.
    if (error.message.includes(networkFailure)) event.fingerprint = ['NetworkError']
    const { extraData } = error as { extraData?: unknown }
    // Details that the thrower hung on the error win over extras of the same name. Anything but a
    // record is passed over.
    if (isRecord(extraData)) event.extra = { ...event.extra, ...(reportableData(extraData) as object) }
  }
  for (const note of event.breadcrumbs ?? []) note.message = clean(note.message)
  if (event.request?.url) event.request.url = reportableAddress(event.request.url)
  return event
}
