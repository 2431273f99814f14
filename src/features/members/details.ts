// Keeps who is signed in, and which pages he may see.
import type { ViewerSite } from '../../view-model/input/inputModel'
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

/** If the request fails, the pages stay closed, and their dialog says why. */
export async function authorizePages(site: ViewerSite): Promise<string[]> {
  const { authorizedPages = {} } = await ask(site, 'getAuthorizedPages').catch((): Record<string, any> => ({}))
  site.$runInBatch(() =>
    Object.entries(authorizedPages).forEach(([id, file]) => site.setPageJsonFileName(id, file as string)),
  )
  return Object.keys(authorizedPages)
}
