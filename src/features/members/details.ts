// Keeps who is signed in, and which pages he may see.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { memberDialog } from '../../view-model/site/members'
import { isPageAllowed } from '../../view-model/site/pages'
import { tellFrames } from '../frameNotices'
import type { MemberDetails } from '.'
import { ask } from './service'

export async function fetchMemberDetails(site: ViewerSite, isAnew: boolean): Promise<MemberDetails> {
  const { payload } = await ask(site, 'getMemberDetails')
  site.setMemberDetails(payload)
  const frames = site.$model.SiteMembersAspect.memberDetailsChangeRegisteredComps
  if (isAnew) tellFrames(site, frames, 'MEMBER_DETAILS_UPDATED', payload)
  return payload
}

/** The pages that the member may see. If the request fails, they stay closed, and their dialog says why. */
export async function authorizePages(site: ViewerSite): Promise<string[] | undefined> {
  const answer = await ask(site, 'getAuthorizedPages').catch(() => undefined)
  const { authorizedPages = {} } = answer ?? {}
  site.$runInBatch(() => {
    for (const [id, file] of Object.entries(authorizedPages)) site.setPageJsonFileName(id, file as string)
    site.setAreGrantsKnown(true)
  })
  // He may have followed a link to one of them meanwhile.
  const parked = site.$model.NavigationBaseAspect.nextNavigationInfoForSM
  if (parked && !site.$read(memberDialog) && isPageAllowed(site.$read, parked.pageId)) site.$call('navigateTo', parked)
  return answer && Object.keys(authorizedPages)
}
