// The reports of older blogs. The packages of the blog send most of them, and the viewer some.
type Definition = Readonly<Record<string, unknown>>

const SOURCE = 12
const event = (eventId: number, names: string, more: object = {}): Definition => ({
  eventId,
  params: Object.fromEntries(
    names
      .split(' ')
      .filter(Boolean)
      .map(name => [name, name]),
  ),
  ...more,
})
const ofParts = (eventId: number, names: string, sampleRatio?: number): Definition =>
  event(eventId, `${names} site_id`, { adapter: 'blog-ugc', src: SOURCE, ...(sampleRatio && { sampleRatio }) })

/** The events, by the names that the packages of the blog use. */
export const blogEvents = Object.freeze({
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

/** The fields of events that their definitions leave out. */
export const blogEventDefaults = {
  type: 40,
  adapter: 'blog-ugc',
  category: 2,
  reportType: 'event',
  packageName: 'blog',
  params: {},
  src: SOURCE,
} as const
/** The fields of errors that their definitions leave out. */
export const blogErrorDefaults = {
  desc: 'classics unspecified error',
  errorCode: -20000,
  type: 10,
  issue: 4,
  severity: 30,
  category: 2,
  reportType: 'error',
  packageName: 'blog',
  src: SOURCE,
} as const
