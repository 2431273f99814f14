// The reports of the older blog components: their events, their errors, and how long each took to appear for the first
// time.
import { attempt, pickBy } from 'es-toolkit'
import type { BiEventDefinition } from '../../features/reports/gate'
import { blogErrorDefaults, blogEventDefaults, blogEvents as events } from '../../helpers/blogReports'
import { logger } from '../logging/logger'
import type { SiteData } from '../siteData'

const CLIENT_VIEWER_ERROR = 4
interface PartError {
  code?: number
  description?: string
  issue?: number
  severity?: number
  category?: number
}
/**
 * `satisfies` checks the entries but keeps their exact keys, so `errors.APP_PART_FAILED_TO_LOAD`
 * below is known to exist.
 */
const errors = {
  GENERIC_ERROR: { code: -20000, description: 'classics unspecified error' },
  APP_PART_FAILED_TO_LOAD: { code: -20011, description: 'Failed to load app part', issue: CLIENT_VIEWER_ERROR },
} satisfies Record<string, PartError>
logger.register('blog', 'error', errors)
Object.freeze(errors)

type Values = Record<string, unknown>
/** Sends a report. A report that fails must not disturb the component, so we ignore its errors. */
const report = (site: SiteData, definition: BiEventDefinition, values: Values = {}): void =>
  void attempt(() => logger.reportBI(site, definition, values))

function reportError(
  site: SiteData,
  { description, code, issue, severity, category, ...error }: PartError = {},
  values?: Values,
): void {
  // Renames the fields for the report and drops the empty ones, which would otherwise overwrite
  // the defaults with undefined. A code or severity of 0 is dropped too. The failed app part gives
  // `desc`, `errorCode: -20011` and `issue: 4`.
  const own = pickBy({ desc: description, errorCode: code, issue, severity, category }, Boolean)
  // The named fields win over the defaults, but the defaults win over whatever else the error
  // carries.
  report(site, { ...error, ...blogErrorDefaults, ...own }, values)
}

/**
 * Here the definition wins over the defaults in all its fields.
 */
const reportEvent = (site: SiteData, definition: BiEventDefinition, values?: Values): void =>
  report(site, { ...blogEventDefaults, ...definition }, values)

/**
 * Both sets live as long as the module and hold only component ids, so sites that share the module
 * share them too.
 */
const started = new Set<string>()
const finished = new Set<string>()

export const quvappsClassicsLogger = {
  events,
  errors,
  reportError,
  reportEvent,
  reportFirstTimeRenderStart(site: SiteData, component_id: string, app_part_name: string): void {
    if (!site['isViewerMode']() || started.has(component_id)) return
    // Noted before the report is sent, so one that fails is not tried again at the next render.
    started.add(component_id)
    reportEvent(site, events.FIRST_TIME_APP_PART_RENDER_START, { component_id, app_part_name, site_id: site['siteId'] })
  },
  reportFirstTimeRenderFinish(
    site: SiteData,
    component_id: string,
    app_part_name: string,
    app_part_state: unknown,
    duration: number,
    render_duration: number,
  ): void {
    // A finish counts only after a start that was noted, and once for each component. Later
    // renders are ignored, so the durations are those of the first.
    if (!site['isViewerMode']() || !started.has(component_id) || finished.has(component_id)) return
    finished.add(component_id)
    reportEvent(site, events.FIRST_TIME_APP_PART_RENDER_FINISH, {
      component_id,
      app_part_name,
      app_part_state,
      duration,
      render_duration,
      site_id: site['siteId'],
    })
  },
  reportAppPartMetadataError: (site: SiteData): void =>
    reportError(site, errors.APP_PART_FAILED_TO_LOAD, { cid: logger.getVisitorId(site) }),
}
