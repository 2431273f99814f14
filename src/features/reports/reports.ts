// Reports: what happened on the page, by definitions that each feature keeps in a table of its own.
import { mapValues } from 'es-toolkit'
import { joinURL, toQueryString } from '../../helpers/addresses/address'
import { reportableText } from '../../helpers/addresses/reportable'
import { mayUseChannel } from '../../helpers/visitor/consent'
import { parseCookieString } from '../../helpers/visitor/cookies'
import type { PageWindow } from '../../page/globals'

type Values = Readonly<Record<string, unknown>>
type Severity = keyof typeof severities | number

/** Older tables have shorter names for some fields. */
export interface BiEventDefinition {
  reportType?: 'event' | 'error'
  eventId?: number
  evid?: number
  src?: number
  /** Where the reporting service takes it. */
  adapter?: string
  endpoint?: string
  /** The values to send: by their names, or from the name in the report to the name of the value. Without it, all. */
  params?: readonly string[] | Readonly<Record<string, string>>
  /** One visit in so many reports it. 0 stands for every visit. */
  sampleRatio?: number
  /** The same on sites of the hosting company itself. */
  vidEzizSampleRatio?: number
  /** No more than so many in a page load. */
  callLimit?: number
  errorCode?: number
  errc?: number
  errorName?: string
  severity?: Severity
  sev?: Severity
  packageName?: string
  description?: string
  [field: string]: unknown
}

export interface BiReport {
  reported: boolean
  promise?: unknown
}

/** Sends reports itself, where the site has one. */
export interface BiLogger {
  log(values: Values, options: { endpoint: string }): unknown
}

/** What every report tells of the page that it comes from. */
export interface ReportSource {
  window: PageWindow
  /** Of the page's address. */
  query: Readonly<Record<string, string>>
  isMobileView: boolean
  biLogger?: BiLogger | null | undefined
}

const severities = { recoverable: 10, warning: 20, error: 30, fatal: 40 }
const severityOf = (severity: Severity | undefined): number | undefined =>
  typeof severity === 'string' ? severities[severity] : severity

const extraFields = [
  'ds_origin', 'viewerName', 'viewerVersion', 'total_js_heap_size', 'used_js_heap_size', 'js_heap_size_limit',
]

export function sendReport(definition: BiEventDefinition, given: Values, source: ReportSource): BiReport {
  if (!isWanted(definition, source)) return { reported: false }
  const values: Values = mapValues(given, reportable)
  const isError = (definition.reportType ?? (definition.errorCode || definition.errc ? 'error' : 'event')) === 'error'
  const endpoint = definition.adapter ?? definition.endpoint ?? (isError ? 'trg' : 'ugc-viewer')
  const { window, biLogger } = source
  const { quvBiSession, serviceTopology } = window
  const report = merge(
    { ts: quvBiSession && Date.now() - quvBiSession.initialTimestamp, rid: quvBiSession?.requestId },
    isError ? errorFields(definition, values, source) : eventFields(definition),
    selected(definition, values),
    isError && values['description'] ? { desc: reportableText(json(given['description'])).slice(0, 512) } : {},
    pageFields(source),
  )
  if (biLogger) return { reported: true, promise: biLogger.log(report, { endpoint }) }
  quvBiSession?.sendBeacon(`${joinURL(serviceTopology.biServerUrl, endpoint)}?${toQueryString(report)}`)
  return { reported: true }
}

const callCounts = new WeakMap<BiEventDefinition, number>()

function isWanted(definition: BiEventDefinition, { window, query }: ReportSource): boolean {
  if (query['suppressbi'] === 'true') return false
  const policy = window.consentPolicyManager?.getCurrentConsentPolicy().policy
  if (!mayUseChannel(policy, 'events')) return false
  const calls = (callCounts.get(definition) ?? 0) + 1
  callCounts.set(definition, calls)
  return calls <= (definition.callLimit ?? Infinity) && (query['sampleratio'] === 'none' || isInSample(definition, window))
}

/** Whole visits are in or out: who reports once, reports all. */
function isInSample(definition: BiEventDefinition, { rendererModel, quvBiSession }: PageWindow): boolean {
  const ownRatio = rendererModel.siteInfo.documentType === 'VidEziz' ? definition.vidEzizSampleRatio : undefined
  const usual = definition.errorCode || definition.endpoint === 'editor' ? 0 : 10
  const ratio = ownRatio ?? definition.sampleRatio ?? usual
  const visit = quvBiSession?.viewerSessionId
  return !(ratio >= 1) || !visit || Number.parseInt(visit, 16) % ratio === 0
}

const eventFields = ({ eventId, evid, src = 42, ...more }: BiEventDefinition): Values => ({
  src,
  evid: eventId ?? evid,
  ...Object.fromEntries(extraFields.map(name => [name, more[name]])),
})

function errorFields(definition: BiEventDefinition, values: Values, { window, query }: ReportSource): Values {
  const { src = 44, errorName, errorCode, errc, severity, sev, packageName } = definition
  return {
    src,
    sev: severityOf(severity ?? sev) ?? severities.error,
    errn: errorName ?? 'error_name_not_found',
    errc: errorCode ?? errc,
    errscp: packageName,
    visitor_id: [42, 44].includes(definition.src ?? 0) ? window.quvBiSession?.viewerSessionId : undefined,
    dsOrigin: values['dsOrigin'],
    esi: values['dsOrigin'] && values['esi'],
    evid: 10,
    cat: query['isEdited'] === 'true' ? 1 : 2,
    iss: 1,
    ut: parseCookieString(window.document.cookie)['userType'],
  }
}

function selected({ params }: BiEventDefinition, values: Values): Values {
  const names = params ?? Object.keys(values)
  const pairs = Array.isArray(names) ? names.map(name => [name, name]) : Object.entries(names as Record<string, string>)
  return Object.fromEntries(pairs.map(([key, name]) => [key, values[name!]]))
}

function pageFields({ window, query, isMobileView }: ReportSource): Values {
  const { rendererModel, serviceTopology, quvBiSession, clientSideRender, dorvoBase = '' } = window
  return {
    site_id: rendererModel.siteInfo.siteId,
    msid: rendererModel.metaSiteId,
    majorVer: clientSideRender === false ? 4 : 3,
    ver: /[\d.]*$/.exec(dorvoBase)![0],
    server: serviceTopology.serverName?.split('.')[0],
    viewMode: isMobileView ? 'MOBILE' : 'DESKTOP',
    vsi: query['isEdited'] === 'true' ? undefined : quvBiSession?.viewerSessionId,
  }
}

/** Later records win, but nothing empty takes the place of a value. What stays empty is not sent. */
function merge(...records: Values[]): Record<string, string | number | boolean> {
  const pairs = records.flatMap(record => Object.entries(record))
  const filled = pairs.filter(([, value]) => value !== undefined && value !== null && value !== '')
  return Object.fromEntries(filled) as Record<string, string | number | boolean>
}

/** Values come from anywhere: none may tell who the visitor is, or open his account. */
function reportable(value: unknown): unknown {
  if (typeof value === 'string') return reportableText(value)
  return typeof value === 'object' && value ? reportableText(Array.isArray(value) ? value.join() : json(value)) : value
}

function json(value: unknown): string {
  try {
    return JSON.stringify(value)
  } catch {
    return 'a record that holds itself'
  }
}
