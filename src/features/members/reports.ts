// What the owner's statistics hear of the dialogs: never what somebody typed.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { BiEventDefinition } from '../reports/host'

const event = (eventId: number, ...names: string[]) => ({
  eventId, adapter: 'site-members', src: 5, sampleRatio: 1, params: Object.fromEntries([...names, 'visitor_id'].map(name => [name, name])),
})
const { sampleRatio: _, ...dialogOpened } = event(607, 'context', 'app_id', 'initator', 'has_social')

const events = {
  SITE_MEMBER_OPEN_LOGIN_OR_SIGNUP_DIALOGS: event(601, 'action'),
  SITE_MEMBER_EXIT_DIALOG: event(602, 'context'),
  SITE_MEMBER_SUBMIT_BUTTON: event(603, 'context'),
  SITE_MEMBER_CLICKED_FORGOT_PASSWORD: event(604),
  SITE_MEMBER_AUTH_DIALOG_OPENED: dialogOpened,
  SITE_MEMBER_NOTIFICATION_OPEN: event(608, 'notification_name'),
  SITE_MEMBER_CLICK_LINK: event(609, 'context', 'name'),
  SITE_MEMBER_LOGIN_SUCCESS: { eventId: 520, adapter: 'hed', params: { c1: 'userName' } },
} satisfies Record<string, object>

/** Without consent there is no visitor id, and nobody hears anything. */
export function reportMembers(site: ViewerSite, name: string, data: object = {}): void {
  const visitor_id = site.$model.quvBiSession?.visitorId
  if (!Object.hasOwn(events, name) || !visitor_id) return
  site.$call('reportBI', events[name as keyof typeof events] as unknown as BiEventDefinition, { ...data, visitor_id })
}
