// Who has logged in in another tab, such as the one that a mailed link has opened, isn't asked to do it here again.
// Until he wants something for members, this page stays as it is: applications would load anew, and lose what he is
// writing there.
import { windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { isLoggedIn, memberDialog } from '../../view-model/site/members'
import type { DialogOptions } from '.'
import { fetchMemberDetails } from './details'
import { tellOpener } from './flows'
import { last, notes } from './session'

/** The last log-in that the server has considered: for this page, or when it was asked. */
const known = kept(site => ({ until: site.$read(windowObject)?.performance?.timeOrigin ?? Infinity }))

/** Asks for a log-in, unless the visitor has logged in elsewhere meanwhile. Then he goes on to what he wanted. */
export function askUnlessMember(site: ViewerSite, options: DialogOptions, ask: () => void): void {
  const time = Number(last('logIn', site.$read(windowObject)))
  if (site.$read(isLoggedIn) || time <= site.$read(known).until) return ask()
  site.$read(known).until = time
  site.$call('reloadClientSpecMap', () => (site.$read(isLoggedIn) ? void goOn(site, options) : ask()))
}

/** The page that he wanted to see opens as soon as the service has said that he may. */
async function goOn(site: ViewerSite, { nextNavigationInfo, successCallback }: DialogOptions): Promise<void> {
  site.$runInBatch(() => {
    if (nextNavigationInfo) site.setNextNavigationForSM(nextNavigationInfo)
    site.setDialogOptions(null)
  })
  if (successCallback) tellOpener(site, successCallback, await fetchMemberDetails(site, false).catch(() => undefined))
}

/** Called when a dialog opens. It may be open in several tabs. */
export function watchOtherTabs(this: ViewerSite): void {
  this.$read(watch)
}
const watch = kept(site => {
  site.$read(windowObject)?.addEventListener('storage', ({ key }) => {
    const isAsked = ['login', 'register'].includes(site.$read(memberDialog) ?? '')
    if (key === notes.logIn && isAsked) askUnlessMember(site, site.$model.SiteMembersAspect.dialogOptions!, () => {})
  })
  return true
})
