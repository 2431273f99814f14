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

/** The pages that the member may see. If the request fails, they stay closed, and their dialog says why. */
export async function authorizePages(site: ViewerSite): Promise<string[] | undefined> {
  const answer = await ask(site, 'getAuthorizedPages').catch(() => undefined)
  if (!answer) return undefined
  const { authorizedPages = {} } = answer
  site.$runInBatch(() =>
    Object.entries(authorizedPages).forEach(([id, file]) => site.setPageJsonFileName(id, file as string)),
  )
  return Object.keys(authorizedPages)
}
