// Sends reports for external packages. They pass their site record and define their own events and errors.
import { mapValues } from 'es-toolkit'
import { isError, selected } from '../../features/reports/definitions'
import { sendQuery, sendReport } from '../../features/reports/events'
import { type BiEventDefinition, isInSample, isWanted } from '../../features/reports/gate'
import { reportable, toldValue } from '../../features/reports/values'
import { isRecord } from '../../helpers/records'
import { currentPolicy, mayUseChannel } from '../../helpers/visitor/consent'
import type { SiteData } from '../siteData'
import { sourceOf } from './source'

type Site = SiteData | undefined | null
type Table = Record<string, BiEventDefinition>

/**
 * `packageName` and `errorName` are missing here because `logger.register` adds them when this
 * module loads.
 */
export const errors = {
  DATA_PLUGIN_ERROR: {
    errorCode: 111029,
    severity: 'fatal',
    params: { p1: 'store', p2: 'path', p3: 'value', p4: 'stack' },
  },
} satisfies Table
export const events = {
  MAX_SCROLL_BTWN_BEAT2_BEAT3: {
    eventId: 416,
    adapter: 'ugc-viewer',
    sampleRatio: 10,
    params: { max_scroll: 'maxScroll', page_length: 'pageLength' },
  },
} satisfies Table

/**
 * Without a site there is nothing to sample, so the answer is no.
 */
export const shouldIncludeInSampleRatio = (site: Site, ratio: number): boolean => {
  if (!site) return false
  const { window, query } = sourceOf(site)
  return isInSample(ratio, window, query)
}

export const logger = {
  /** Adds the package and the name to each error definition, so that they are part of its reports. */
  register(packageName: string, kind: string, table: Table): void {
    // Other kinds of tables are accepted and left unchanged.
    if (kind !== 'error') return
    // Changes the definitions themselves, so a caller that later passes the same object to
    // `reportBI` has both fields in it. Registering a table again under another package overwrites
    // the package name.
    for (const [errorName, definition] of Object.entries(table)) Object.assign(definition, { packageName, errorName })
  },
  shouldSendReport(site: SiteData, definition: BiEventDefinition): boolean {
    const { window, query } = sourceOf(site)
    return isWanted(definition, window, query)
  },
  reportBI(site: Site, definition: BiEventDefinition, values: Record<string, unknown> = {}): void {
    // External code may pass something that is no definition. That is checked before
    // `shouldSendReport` reads it, and nothing is sent.
    if (!site || !isRecord(definition) || !logger.shouldSendReport(site, definition)) return
    const { sender, ...source } = sourceOf(site)
    // For anything but an error this is false, and spreading false adds nothing to the sender.
    const more = isError(definition) && { is_rollout: source.window.quvBiSession?.is_rollout ?? 0 }
    // Builds a new sender, so that `is_rollout` doesn't end up in the one from `sourceOf`.
    sendReport(definition, values, { ...source, sender: { ...sender, ...more } })
  },
  getVisitorId: (site: SiteData): string | undefined => site['quvBiSession']?.viewerSessionId,
  // The values go through `toldValue` before the selection. Without `params`, `selected` gets an
  // empty definition.
  extractAdditionalParams: (params: BiEventDefinition['params'], values: Record<string, unknown>) =>
    selected(params ? { params } : {}, mapValues(values, toldValue)),
  // Only strings are converted. Other values, objects included, come back as they are, without a
  // look inside.
  sanitizePIIForBi: (value: unknown): unknown => (typeof value === 'string' ? reportable(value) : value),
}
// Runs on import, so the definitions are complete before an importing module can report with them.
logger.register('utils', 'error', errors)

/** Sends a report whose query is already written, if the visitor allows such reports. */
export function sendOwnQuery(site: SiteData, endpoint: string, query: string): void {
  const source = sourceOf(site)
  // Consent is checked here because these queries go straight to `sendQuery`, without passing
  // through `reportBI`. The policy is read anew for every report, so a changed choice applies to
  // the next one.
  if (mayUseChannel(currentPolicy(source.window), 'events')) sendQuery(endpoint, query, source)
}
