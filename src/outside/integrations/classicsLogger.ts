// The reports of the older blog components: their events, their errors, and how long each took to appear for the first
// time.
import { attempt } from 'es-toolkit'
import type { BiEventDefinition } from '../../features/reports/gate'
import { logger } from '../logging/logger'
import type { SiteData } from '../siteData'

const SOURCE = 12
const event = (eventId: number, names: string, more: object = {}): BiEventDefinition => ({
  eventId,
  params: Object.fromEntries(
    names
      .split(' ')
      .filter(Boolean)
      .map(name => [name, name]),
  ),
  ...more,
})
const ofParts = (eventId: number, names: string, sampleRatio?: number): BiEventDefinition =>
  event(eventId, `${names} site_id`, { adapter: 'blog-ugc', src: SOURCE, ...(sampleRatio && { sampleRatio }) })

const events = Object.freeze({
  APP_PART_LOADING_STAGES: ofParts(511, 'component_id component_type startTime endTime stage_process'),
  SITE_PUBLISHED_WITH_BLOG: event(64, ''),
  CATEGORY_CLICKED: event(502, 'site_id'),
  TAG_CLICKED: event(503, 'site_id'),
  SHARE_CLICKED: event(504, 'type post_id site_id', { sampleRatio: 1 }),
  SINGLE_POST_LINK_CLICKED: event(505, 'post_id site_id msid'),
  SELECTION_SHARER_OPENED: event(507, 'post_id site_id'),
  SELECTION_SHARER_CLICKED: event(508, 'type post_id site_id'),
  LIKE_CLICKED: event(512, 'like_status post_id'),
  APP_PART_RENDERED: ofParts(513, 'component_id app_part_name duration app_part_state occurrence_count', 30),
  APP_PART_DATA_REQUEST_FINISHED: ofParts(514, 'component_id app_part_name duration is_batched occurrence_count', 10),
  FIRST_TIME_APP_PART_RENDER_START: ofParts(516, 'component_id app_part_name', 10),
  FIRST_TIME_APP_PART_RENDER_FINISH: ofParts(
    517,
    'component_id app_part_name app_part_state duration render_duration',
    10,
  ),
})

const CLIENT_VIEWER_ERROR = 4
interface PartError {
  code?: number
  description?: string
  issue?: number
  severity?: number
  category?: number
}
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
  report(
    site,
    {
      ...error,
      desc: description || errors.GENERIC_ERROR.description,
      errorCode: code || errors.GENERIC_ERROR.code,
      type: 10,
      issue: issue || CLIENT_VIEWER_ERROR,
      severity: severity || 30,
      category: category || 2,
      reportType: 'error',
      packageName: 'blog',
      src: SOURCE,
    },
    values,
  )
}

const eventDefaults = {
  type: 40,
  adapter: 'blog-ugc',
  category: 2,
  reportType: 'event',
  packageName: 'blog',
  params: {},
  src: SOURCE,
} as const
const reportEvent = (site: SiteData, definition: BiEventDefinition, values?: Values): void =>
  report(site, { ...eventDefaults, ...definition }, values)

const started = new Set<string>()
const finished = new Set<string>()

export const quvappsClassicsLogger = {
  events,
  errors,
  reportError,
  reportEvent,
  reportFirstTimeRenderStart(site: SiteData, component_id: string, app_part_name: string): void {
    if (!site['isViewerMode']() || started.has(component_id)) return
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
