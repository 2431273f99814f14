// Sends events and errors to the reporting service.
import { attempt } from 'es-toolkit'
import { joinURL, parseUrl, toQueryString } from '../../helpers/addresses/address'
import { reportableText } from '../../helpers/addresses/reportableText'
import { parseCookieString } from '../../helpers/visitor/cookies'
import { endpointOf, isError, selected } from './definitions'
import type { BiEventDefinition, Query, Severity } from './gate'
import { json, valuesFor } from './values'

type Values = Readonly<Record<string, unknown>>

/** A logger that the site brings along. Reports go through it if it is there. */
export interface BiLogger {
  log(values: Values, options: { endpoint: string }): unknown
}

/** What every report tells of the page that it comes from. */
interface ReportSource {
  window: Window
  query: Query
  isMobileView: boolean
  biLogger?: BiLogger | null | undefined
  /** When it happened, if the report is made later. */
  time?: number
  /** More values, from the program that reports. */
  sender?: Values
}

const severities = { recoverable: 10, warning: 20, error: 30, fatal: 40 }
const severityOf = (severity: Severity | undefined): number | undefined =>
  typeof severity === 'string' ? severities[severity] : severity

const extraFields = [
  'ds_origin',
  'viewerName',
  'viewerVersion',
  'total_js_heap_size',
  'used_js_heap_size',
  'js_heap_size_limit',
  'builder_environment',
  'lantrySessionId',
]

export function sendReport(definition: BiEventDefinition, given: Values, source: ReportSource): unknown {
  const values: Values = valuesFor(definition, given)
  const endpoint = endpointOf(definition)
  const { window, biLogger, time = Date.now() } = source
  const report = merge(
    { ts: time - startOf(endpoint, source), rid: window.quvBiSession?.requestId },
    isError(definition) ? errorFields(definition, values, source) : eventFields(definition),
    selected(definition, values),
    isError(definition) && values['description']
      ? { desc: reportableText(json(given['description'])).slice(0, 512) }
      : {},
    pageFields(source),
    source.sender ?? {},
  )
  if (biLogger) return biLogger.log(report, { endpoint })
  return sendQuery(endpoint, toQueryString(report), source)
}

export function sendQuery(endpoint: string, query: string, source: Pick<ReportSource, 'window' | 'query'>): void {
  const { quvBiSession, serviceTopology } = source.window
  const address = `${joinURL(serviceTopology.biServerUrl, endpoint)}?${query}`
  quvBiSession?.sendBeacon?.(address)
  keepForTests(address, source)
}

/** The time from which a report counts: that of the editor for the editor's own reports, else that of the page. */
function startOf(endpoint: string, { window, query }: ReportSource): number {
  const isEditors = endpoint === 'editor' && isInEditor(query)
  const [, opened] = isEditors ? attempt(() => (window.parent as { mainLoaded?: number }).mainLoaded) : []
  return opened ?? window.quvBiSession?.initialTimestamp ?? Date.now()
}

const isInEditor = (query: Query): boolean => query['isEdited'] === 'true'
const LONGEST_LIST = 1000

/** The editor's automated tests read what was reported from a list on the page. */
function keepForTests(address: string, { window, query }: Pick<ReportSource, 'window' | 'query'>): void {
  const { _biCalls: calls } = window
  if (!calls || query['isqa'] !== 'true' || !isInEditor(query)) return
  calls.push(parseUrl(address))
  if (calls.length > LONGEST_LIST) calls.splice(0, Math.floor(calls.length / 4))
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
    cat: isInEditor(query) ? 1 : 2,
    iss: 1,
    ut: parseCookieString(window.document.cookie)['userType'],
  }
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
    vsi: isInEditor(query) ? undefined : quvBiSession?.viewerSessionId,
  }
}

/** Merges values. Later ones win unless they are empty, and what stays empty is not sent. */
function merge(...records: Values[]): Record<string, string | number | boolean> {
  const pairs = records.flatMap(record => Object.entries(record))
  const filled = pairs.filter(([, value]) => value !== undefined && value !== null && value !== '')
  return Object.fromEntries(filled) as Record<string, string | number | boolean>
}
