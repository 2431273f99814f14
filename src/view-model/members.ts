// Site members: whether one is signed in, and who.
import { value } from '../model-runtime'
import { input, rendererModel } from './inputModel'
import { isLoggedOutPreviewState } from './renderFlags'
import { isPreview, masterPageData } from './site'

const membersState = input('SiteMembersAspect')

/**
 * Undefined if no entry has this type; isLoggedIn then rests on the preview alone.
 */
const session = value($ => Object.values($(rendererModel).clientSpecMap ?? {}).find(entry => entry.type === 'sitemembers') as { smtoken?: string } | undefined)
/** In preview a member counts as signed in, unless the preview shows the page as strangers see it. */
export const isLoggedIn = value($ => ($(isPreview) ? !$(isLoggedOutPreviewState) : false) || Boolean($(session)?.smtoken))

interface MemberDetails {
  name?: string
  email?: string
  attributes?: { nickname?: string; name?: string; imageUrl?: string }
}
/**
 * Outside preview, details need a signed-in member. Null covers both a visitor who isn't signed in
 * and details that haven't been stored.
 */
export const memberDetails = value($ => ($(isLoggedIn) || $(isPreview) ? (($(membersState)?.siteMember?.details as MemberDetails | undefined) ?? null) : null))
export const memberName = value($ => {
  const details = $(memberDetails)
  // Empty strings are skipped like missing values: with the nickname '' and the name 'Ann', the
  // result is 'Ann'. The email comes last.
  return details?.attributes?.nickname || details?.attributes?.name || details?.email || ''
})

export const memberSettings = value($ => ($(masterPageData)?.['smSettings'] ?? {}) as { customSignUpPageId?: string; customNoPermissionsPageId?: string })
/**
 * Turns a reference such as '#abc' into the bare id 'abc'; without a setting it stays undefined.
 */
export const customSignUpPageId = value($ => $(memberSettings).customSignUpPageId?.replace('#', ''))
export const memberDialog = value($ => $(membersState)?.dialogOptions?.dialogType as string | undefined)
