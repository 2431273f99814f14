// Site members: whether one is signed in, and who.
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { value } from '../../model-runtime'
import type { DataItem, SiteMembersEntry } from '../../page/records'
import { removeHash } from '../data/referenceFields'
import { input, rendererModel } from '../input/inputModel'
import { isLoggedOutPreviewState } from './renderFlags'
import { isPreview, masterPageData } from './site'

export const membersState = input('SiteMembersAspect')

/** What the service knows of the site's members. */
export const membersEntry = value($ => applicationOfType($(rendererModel).clientSpecMap, 'sitemembers') as SiteMembersEntry | undefined)
/** In preview a member counts as signed in, unless the preview shows the page as strangers see it. */
export const isLoggedIn = value($ => ($(isPreview) && !$(isLoggedOutPreviewState)) || Boolean($(membersEntry)?.smtoken))

interface Policy {
  link?: DataItem
}
interface MemberSettings {
  customSignUpPageId?: string
  customNoPermissionsPageId?: string
  smFirstDialogLogin?: boolean
  [policy: string]: unknown
}
/** A policy without a link says nothing. */
const withLink = (policy: Policy | undefined): object | null => (
  policy?.link ? { ...policy, linkData: policy.link, link: policy.link.id } : null
)
export const memberSettings = value(($): MemberSettings => {
  const settings = ($(masterPageData)?.['smSettings'] ?? {}) as MemberSettings
  const policies = ['termsOfUse', 'privacyPolicy', 'codeOfConduct'].map(name => [name, withLink(settings[name] as Policy | undefined)])
  return { ...settings, ...Object.fromEntries(policies) }
})
export const customSignUpPageId = value($ => removeHash($(memberSettings).customSignUpPageId))
export const memberDialog = value($ => $(membersState)?.dialogOptions?.dialogType as string | undefined)
