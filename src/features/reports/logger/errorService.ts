// The error service's client, set up for this page. It loads with the first error.
import {
  BrowserClient,
  defaultStackParser,
  type ErrorEvent,
  type EventHint,
  linkedErrorsIntegration,
  makeFetchTransport,
  Scope,
} from '@sentry/browser'
import { reportableAddress } from '../../../helpers/addresses/reportable'
import { reportableData } from '../../../helpers/addresses/reportableData'
import { reportableText } from '../../../helpers/addresses/reportableText'
import { errorOf } from '../../../host-model'
import type { ErrorContext } from '../../../model-runtime'
import { isMuted, isNoise, paramsOf, reportedContext } from './errorContext'
import { environmentOf, type ReportingWindow, releaseOf, reportedUserId, siteTags } from './siteContext'
import type { ErrorDetails } from './viewerLogger'

export interface ErrorClient {
  /** Changes the details of all later reports. */
  configureScope(change: (scope: Scope) => void): void
  /** Changes the details of reports that are made inside `act`. */
  withScope(act: (scope: Scope) => void): void
  captureException(error: unknown): void
  captureMessage(message: string, level?: ErrorContext['level']): void
  addBreadcrumb(breadcrumb: {
    message?: string
    category?: string
    data?: Record<string, unknown>
    timestamp?: number
  }): void
}
export interface ErrorService {
  addBreadcrumb: ErrorClient['addBreadcrumb']
  /** The client for external packages. What they set for all reports counts for theirs only. */
  outsideClient: ErrorClient
  /** `time` is when it happened: the client may have come later. */
  captureError(error: unknown, context: ErrorContext | undefined, time: number): void
  setGlobals(details: ErrorDetails): void
}

/** Where reports go, and what they say of the program. */
interface Place {
  dsn?: string | undefined
  release?: string | undefined
  environment?: string | undefined
}
function connect(window: ReportingWindow, { dsn, release, environment }: Place, tags: OwnTags) {
  const client = new BrowserClient({
    dsn,
    release,
    environment,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    // The default integrations record clicks, requests and the console, which may hold what visitors type.
    integrations: [linkedErrorsIntegration()],
    sendClientReports: false,
    dataCollection: { userInfo: false },
    beforeSend: event => (isMuted(window) ? null : withoutSecrets(event, tags)),
  })
  const all = new Scope()
  all.setClient(client)
  return { client, all }
}

/** For applications that report their errors to a place of their own. */
export function openOwnClient(window: ReportingWindow, place: Place): ErrorClient {
  const { client, all } = connect(window, place, {} as OwnTags)
  client.init()
  return clientWith(all)
}

export function openErrorService(window: ReportingWindow, isLocal: boolean): ErrorService {
  const tags = siteTags(window, isLocal)
  const place = { dsn: window.errorServiceAddress, release: releaseOf(window), environment: environmentOf(isLocal) }
  const { client, all } = connect(window, place, tags)
  all.setUser({ id: reportedUserId(window) })
  all.setTags(tags)
  all.addEventProcessor((event, hint) =>
    isNoise(hint.originalException, fileOf(event as ErrorEvent)) ? null : enriched(event as ErrorEvent, hint, window),
  )
  client.init()

  const own = clientWith(all)
  return {
    outsideClient: clientWith(all.clone()),
    addBreadcrumb: own.addBreadcrumb,
    captureError(error, context, time) {
      own.withScope(scope => {
        const { tags, extra, level, fingerprint } = reportedContext(context)
        scope.setTags(tags).setExtras(extra).setLevel(level)
        if (fingerprint.length) scope.setFingerprint(fingerprint)
        scope.addEventProcessor(event => ({ ...event, timestamp: time / 1000 }))
        own.captureException(error)
      })
    },
    setGlobals: ({ tags, extra }) =>
      void all.addEventProcessor(event => ({
        ...event,
        tags: { ...event.tags, ...(tags as ErrorEvent['tags']) },
        extra: { ...event.extra, ...extra },
      })),
  }
}

function clientWith(all: Scope): ErrorClient {
  let now = all
  return {
    configureScope: change => change(all),
    withScope(act) {
      const before = now
      now = before.clone()
      try {
        act(now)
      } finally {
        now = before
      }
    },
    captureException: error => void now.captureException(errorOf(error)),
    captureMessage: (message, level = 'info') => void now.captureMessage(message, level),
    addBreadcrumb: breadcrumb => void all.addBreadcrumb(breadcrumb),
  }
}

const fileOf = ({ exception }: ErrorEvent): string | undefined =>
  exception?.values?.[0]?.stacktrace?.frames?.at(-1)?.filename

/** Adds what callers said of the error, and the current address. */
function enriched(event: ErrorEvent, { originalException }: EventHint, { location }: ReportingWindow): ErrorEvent {
  const { tags, extra, fingerprint = [] } = paramsOf(originalException)
  return {
    ...event,
    request: { url: location.href },
    tags: { ...event.tags, ...(tags as ErrorEvent['tags']) },
    extra: { ...event.extra, ...extra },
    // `Object.assign` replaces groups by position, so a caller's additional groups stay behind those of the error.
    fingerprint: Object.assign([...(event.fingerprint ?? [])], fingerprint),
  }
}

type OwnTags = ReturnType<typeof siteTags>
/** Removes secrets from every report just before it is sent. Only the site's own tags stay as they are. */
function withoutSecrets(event: ErrorEvent, own: OwnTags): ErrorEvent {
  const { request, message, exception, tags = {}, extra, breadcrumbs, fingerprint } = event
  for (const one of exception?.values ?? []) {
    if (one.value) one.value = reportableText(one.value)
    // Inline scripts have the page's address as file name, with its query.
    for (const frame of one.stacktrace?.frames ?? [])
      if (frame.filename) frame.filename = reportableText(frame.filename)
  }
  const isOwn = (name: string, value: unknown): boolean =>
    Object.hasOwn(own, name) && own[name as keyof typeof own] === value
  return {
    ...event,
    ...(request?.url && { request: { url: reportableAddress(request.url) } }),
    ...(message && { message: reportableText(message) }),
    tags: Object.fromEntries(
      Object.entries(tags).map(([name, value]) => [
        name,
        isOwn(name, value) ? value : (reportableData(value) as typeof value),
      ]),
    ),
    ...(extra && { extra: reportableData(extra) as typeof extra }),
    ...(breadcrumbs && { breadcrumbs: reportableData(breadcrumbs) as typeof breadcrumbs }),
    ...(fingerprint && { fingerprint: fingerprint.map(reportableText) }),
  }
}
