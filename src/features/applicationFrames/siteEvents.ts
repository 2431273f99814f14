// The events of the site that applications can hear. Each starts with a function, which returns what ends it.
import type { ToApplications } from '../../frames/protocol'
import { value } from '../../model-runtime'
import { applications } from '../../view-model/site/applications'
import { tellEvent } from '../frameNotices'
import type { Sender } from './accept'
import { hearInstance } from './answers'
import { isSeen } from './frame'
import { type ChangeKind, hearPageChanges } from './pageChanges'
import { hearQuickAction } from './quickActions'
import { hearScrolling } from './scrollReports'
import { sectionPlace } from './sections'

/**
 * Topics are left out because they have no fixed list of names. Every other event needs an entry
 * in `siteEvents`, or its mapped type fails to compile.
 */
type Kind = Exclude<keyof ToApplications, `TPA_PUB_SUB_${string}`>
type Hear = (sender: Sender) => () => void

/**
 * Each name is also the end of two method names: `SessionChanged` leads to
 * `registerToSessionChanged` and `unRegisterToSessionChanged`. Renaming one here changes which
 * methods are called.
 */
type Notice = 'SiteMetadataChange' | 'CommonConfigUpdated' | 'SessionChanged' | 'ConsentPolicyUpdated'
/** Events that features tell to all components that have registered with them. */
const registered =
  (notice: Notice): Hear =>
  ({ site, frame: { id, component } }) => {
    site.$call(`registerTo${notice}`, id, component)
    return () => site.$call(`unRegisterTo${notice}`, id)
  }

/**
 * The names of the two methods aren't symmetrical: `registerToKeyDown` starts the listening and
 * `unRegisterKeyDown`, without "To", ends it.
 */
const keys =
  (kind: 'KeyDown' | 'KeyUp', eventType: 'KEY_DOWN' | 'KEY_UP'): Hear =>
  ({ site, frame }) => {
    const tell = ({ charCode, keyCode }: KeyboardEvent): void => {
      // Asked anew at each key press, so a frame that is hidden after it has registered hears
      // nothing until it is seen again.
      if (!isSeen(site.$read, frame)) return
      tellEvent(frame.component, eventType, { charCode, keyCode })
    }
    // One object serves both calls, so that the ending names the same listener as the start. Its
    // handler is stored as `onKeyDown` or `onKeyUp`, depending on the kind.
    const listener = { props: { id: frame.id }, [`on${kind}`]: tell, leavesKeys: true }
    site.$call(`registerTo${kind}`, listener)
    return () => site.$call(`unRegister${kind}`, listener)
  }

const pages =
  (kind: ChangeKind): Hear =>
  sender =>
    hearPageChanges(sender, kind)

/**
 * Where the application's own page is in itself. It is told again when the table of applications has come anew, because
 * the visitor may see something else there now.
 */
const routes: Hear = ({ site, frame: { id, component } }) => {
  // Undefined when the component has no section place or that place has no state. `tell` then
  // stays silent.
  const route = value($ => $(sectionPlace, id)?.state)
  const tell = (): void => {
    const newState = site.$read(route)
    if (newState === undefined) return
    tellEvent(component, 'STATE_CHANGED', { newState })
  }
  // Both watches call the same `tell`, which reads the route afresh, so a new table of
  // applications repeats an unchanged state. Each watch has its own ending, and both must be
  // called.
  const endings = [site.$watch(route, tell), site.$watch(applications, tell)]
  return () => endings.forEach(end => end())
}

/**
 * The keys are also what `reportUse` goes by: registering for an event that is neither listed here
 * nor a topic isn't counted as use.
 */
export const siteEvents: { readonly [K in Kind]: Hear } = {
  COMMON_CONFIG_UPDATE: registered('CommonConfigUpdated'),
  CONSENT_POLICY_UPDATE: registered('ConsentPolicyUpdated'),
  INSTANCE_CHANGED: ({ site, frame: { application, component } }) =>
    hearInstance(site, application?.applicationId, component),
  KEY_DOWN: keys('KeyDown', 'KEY_DOWN'),
  KEY_UP: keys('KeyUp', 'KEY_UP'),
  MEMBER_DETAILS_UPDATED: ({ site, frame: { id, component } }) => {
    // The ending needs this same object, so it is kept in the closure. `sendPostMessage` is read
    // from the component once, when the listening starts.
    const listener = { props: { id }, sendPostMessage: component.sendPostMessage }
    site.$call('registerToMemberDetailsChange', listener)
    return () => site.$call('unRegisterMemberDetailsChange', listener)
  },
  PAGE_NAVIGATION: pages('PAGE_NAVIGATION'),
  PAGE_NAVIGATION_CHANGE: pages('PAGE_NAVIGATION_CHANGE'),
  PAGE_NAVIGATION_IN: pages('PAGE_NAVIGATION_IN'),
  PAGE_NAVIGATION_OUT: pages('PAGE_NAVIGATION_OUT'),
  QUICK_ACTION_TRIGGERED: hearQuickAction,
  SCROLL: hearScrolling,
  SESSION_CHANGED: registered('SessionChanged'),
  SITE_METADATA_CHANGED: registered('SiteMetadataChange'),
  STATE_CHANGED: routes,
}
