// Keeps who is signed in, and which pages he may see.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { MemberDetails } from '.'
import { ask } from './service'

export async function fetchMemberDetails(site: ViewerSite, isAnew: boolean): Promise<MemberDetails> {
  const { payload } = await ask(site, 'getMemberDetails')
  site.setMemberDetails(payload)
  const frames = isAnew ? Object.values(site.$model.SiteMembersAspect.memberDetailsChangeRegisteredComps) : []
  const news = { intent: 'addEventListener', eventType: 'MEMBER_DETAILS_UPDATED', params: payload }
  tellEach(site, frames, frame => frame?.sendPostMessage?.(news))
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
