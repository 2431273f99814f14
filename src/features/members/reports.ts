// Reports what happens in the members' dialogs and in components, never what somebody typed.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { BiEventDefinition } from '../reports/host'

/** Reads field names like "cdn stage pn:pageNumber", where `pn` is the name in the report. */
const fields = (names: string): Record<string, string> =>
  Object.fromEntries(
    names
      .split(' ')
      .filter(Boolean)
      .map(name => name.split(':'))
      .map(([told, own = told]) => [told, own]),
  )

const ofMembers = (eventId: number, names = '', sampling: object = { sampleRatio: 1 }): BiEventDefinition => ({
  eventId,
  adapter: 'site-members',
  src: 5,
  params: fields(`${names} visitor_id`),
  ...sampling,
})
const ofPage = (eventId: number, names = '', more: object = {}): BiEventDefinition => ({
  eventId,
  adapter: 'ugc-viewer',
  params: fields(names),
  ...more,
})

const transfer = (size: string): string =>
  ['Name', 'DnsTime', 'ConnectTime', 'Ttfb', 'ResponseTime', 'Kbps']
    .map(name => `${size}${name.replace(/[A-Z]/g, letter => `_${letter.toLowerCase()}`)}:${size}${name}`)
    .join(' ')

const events: Readonly<Record<string, BiEventDefinition>> = {
  SITE_MEMBER_OPEN_LOGIN_OR_SIGNUP_DIALOGS: ofMembers(601, 'action'),
  SITE_MEMBER_EXIT_DIALOG: ofMembers(602, 'context'),
  SITE_MEMBER_SUBMIT_BUTTON: ofMembers(603, 'context'),
  SITE_MEMBER_CLICKED_FORGOT_PASSWORD: ofMembers(604),
  SITE_MEMBER_AUTH_DIALOG_OPENED: ofMembers(607, 'context app_id initator has_social', {}),
  SITE_MEMBER_NOTIFICATION_OPEN: ofMembers(608, 'notification_name'),
  SITE_MEMBER_CLICK_LINK: ofMembers(609, 'context name'),
  SITE_MEMBER_LOGIN_SUCCESS: { eventId: 520, adapter: 'hed', params: fields('c1:userName') },

  LOAD_IMAGES_DATA: { eventId: 341, adapter: 'mlt', params: fields('c1:imagePerf') },
  VECTOR_ART_VIEWER_FIXER: ofPage(322),
  DATA_FIXED_PAGE_REQUEST: ofPage(
    349,
    'stage pn:pageNumber master_page:masterPage loading_time:duration cdn cdn_hit:cdnHit',
    { sampleRatio: 1 },
  ),
  LP_BUTTON_CLICK: ofPage(
    352,
    'postSignUp postLogin target_url:targetUrl button_name:buttonName active_fold:activeFold total_folds:totalFolds text ' +
      'component_id:componentId loginCompName',
    { vidEzizSampleRatio: 0 },
  ),
  IMAGES_DOWNLOAD: ofPage(353, 'imagePerf kbps ttfb'),
  MONOTYPE_FONTS_USED_ON_SITE: ofPage(355),
  USER_INTERACTION: ofPage(368, 'type time'),
  UNSAFE_HTML_IN_TEXT_COMPONENT: ofPage(369, 'filtered_content component_id component_type'),
  CLICK_TO_ACTION: ofPage(372, 'data field_type input_type'),
  CDN_PERFORMANCE: ofPage(379, `${transfer('small')} ${transfer('large')}`),
  PAGE_COMP_TYPES_LIST: ofPage(390, 'first_page:firstPage comp_list:compList'),
  FONTS_DOWNLOADED: ofPage(417, 'quv_fonts:quvFonts user_fonts:userFonts'),
}

/** Without consent there is no visitor id, and nothing is reported. */
export function reportMembers(site: ViewerSite, name: string, data: object = {}): void {
  const visitor_id = site.$model.quvBiSession?.visitorId
  if (Object.hasOwn(events, name) && visitor_id) site.$call('reportBI', events[name]!, { ...data, visitor_id })
}
