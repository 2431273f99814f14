// What a page does once files of its release are gone: the visitor's way leads to the new one.
import { own } from '../../helpers/records'
import type { HostInstance } from '../../host-model'
import { navigationInfos } from '../../host-model/viewer'
import { isAlike } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { memberDialog } from '../../view-model/site/members'
import { hasJustCome, leaveToNextPage } from './historySteps'

export function leaveRelease(window: Window, host: HostInstance, viewer: FeskInstance): void {
  void import('../../helpers/visitor/notice').then(({ followRelease }) => followRelease(window)).catch(() => {})
  const { nextNavigationInfoForSM: parked } = viewer.$model.NavigationBaseAspect
  // The code is missing that would let him in. The new page brings its dialog along.
  if (parked && !viewer.$read(memberDialog)) return viewer.$call('navigateTo', parked)
  const next = host.$read(navigationInfos)
  // A popup may have opened by itself. Who misses its code finds a notice.
  if (next.popupPage) return
  // Some code is only asked for once the next page is there. Its address is shown by then.
  const isThere = isAlike(next, viewer.$model.navigationInfos)
  if (isThere && !hasJustCome(window)) return
  // The new page would ask for the password again.
  if (own(viewer.$model.SiteMembersBaseAspect.approvedPasswordPages, next.primaryPage?.pageId)) return
  // The visitor is on the way to a page that would miss this code.
  if (isThere || next.primaryPage?.skipHistory) window.location.reload()
  else leaveToNextPage(window, host)
}
