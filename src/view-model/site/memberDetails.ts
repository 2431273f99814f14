// The name and details of the member who is signed in.
import { value } from '../../model-runtime'
import { isLoggedIn, membersState } from './members'
import { isPreview } from './site'

interface MemberDetails {
  name?: string
  email?: string
  attributes?: { nickname?: string; name?: string; imageUrl?: string }
}
export const memberDetails = value($ =>
  $(isLoggedIn) || $(isPreview) ? (($(membersState)?.siteMember?.details as MemberDetails | undefined) ?? null) : null,
)
export const memberName = value($ => {
  const details = $(memberDetails)
  return details?.attributes?.nickname || details?.attributes?.name || details?.name || details?.email || ''
})
