// Whether a site member is signed in, and the site's settings for members.
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { value } from '../../model-runtime'
import type { DataItem, SiteMembersEntry } from '../../page/records'
import { removeHash } from '../data/referenceFields'
import { input, rendererModel } from '../input/inputModel'
import { isLoggedOutPreviewState } from './renderFlags'
import { isPreview, masterPageData } from './site'

export const membersState = input('SiteMembersAspect')

/** The member application's entry in the table of applications. It has a token while somebody is signed in. */
export const membersEntry = value(
  $ => applicationOfType($(rendererModel).clientSpecMap, 'sitemembers') as SiteMembersEntry | undefined,
)
/**
 * Whether a member is signed in. A preview acts as if, unless it shows the page as visitors without an account see it.
 */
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
/** A policy with its link as components expect it, or null without a link. */
const withLink = (policy: Policy | undefined): object | null =>
  policy?.link ? { ...policy, linkData: policy.link, link: policy.link.id } : null
export const memberSettings = value(($): MemberSettings => {
  const settings = ($(masterPageData)?.['smSettings'] ?? {}) as MemberSettings
  const policies = ['termsOfUse', 'privacyPolicy', 'codeOfConduct'].map(name => [
    name,
    withLink(settings[name] as Policy | undefined),
  ])
  return { ...settings, ...Object.fromEntries(policies) }
})
export const customSignUpPageId = value($ => removeHash($(memberSettings).customSignUpPageId))
export const memberDialog = value($ => $(membersState)?.dialogOptions?.dialogType as string | undefined)
