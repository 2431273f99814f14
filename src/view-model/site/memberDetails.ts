// The name and details of the member who is signed in.
import { value } from '../../model-runtime'
import { isLoggedIn, membersState } from './members'
import { isPreview } from './site'

interface MemberDetails {
  name?: string
  email?: string
  /** The address of members whom site code has signed up. */
  loginEmail?: string
  attributes?: { nickname?: string; name?: string; imageUrl?: string }
}
export const memberDetails = value($ =>
  $(isLoggedIn) || $(isPreview) ? (($(membersState)?.siteMember?.details as MemberDetails | undefined) ?? null) : null,
)
export const memberName = value($ => {
  const { attributes, name, email, loginEmail } = $(memberDetails) ?? {}
  return attributes?.nickname || attributes?.name || name || email || loginEmail || ''
})
