// Works out which dialog the visitor needs now, and its language.
import { MEMBERS_AREA } from '../../helpers/addresses/platformApps'
import { type Read, value } from '../../model-runtime'
import { itemOf } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, input, rendererModel } from '../../view-model/input/inputModel'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import { cookies, currentLanguage } from '../../view-model/site/languages'
import { customSignUpPageId, isLoggedIn, memberDialog, memberSettings } from '../../view-model/site/members'
import { allPageIds, isPageAllowed, isPasswordPending } from '../../view-model/site/pages'
import { primaryPageId } from '../../view-model/site/site'
import type { DialogOptions } from '.'
import type { DialogType } from './dialogNodes'

export const options = value($ => ($(input('SiteMembersAspect/dialogOptions')) ?? {}) as DialogOptions)
const query = value($ => $(currentUrl).query ?? {})

interface PageSecurity {
  passwordDigest?: string
  requireLogin?: boolean
  dialogLanguage?: string
}
const securityOf = ($: Read, pageId: string | undefined): PageSecurity =>
  itemOf($, 'document_data', pageId)?.['pageSecurity'] ?? {}

export const nextPageSecurity = value($ => securityOf($, removeHash($(options).nextPageId)))

/** The dialog that can open a protected page. */
function dialogFor($: Read, pageId: string): DialogType {
  if (isPasswordPending($, pageId)) return 'enterPassword'
  if (!securityOf($, pageId).requireLogin || $(isLoggedIn)) return 'noPermissionsToPage'
  return $(memberSettings).smFirstDialogLogin ? 'login' : 'register'
}
const dialogIfBlocked = ($: Read, pageId: string | undefined): DialogType | null =>
  pageId && !isPageAllowed($, pageId) ? dialogFor($, pageId) : null

/** The dialog that the first page opens with. */
export const initialDialog = value(($): DialogType | null => {
  if ($(query)['forgotPasswordToken']) return 'resetPasswordNewPassword'
  // The address stays as it is after the sign-up.
  if ($(query)['showSignUpDialog'] && !$(isLoggedIn)) return 'register'
  if ('sm_ef' in $(cookies) && $(appsByDefinitionId, MEMBERS_AREA)) return 'welcome'
  return dialogIfBlocked($, $(primaryPageId))
})

const waitingNavigation = input('NavigationBaseAspect/nextNavigationInfoForSM')
/** The dialog that a navigation waits for. Only one dialog is open at a time. */
export const nextDialog = value($ => ($(memberDialog) ? null : dialogIfBlocked($, $(waitingNavigation)?.pageId)))

/** A site may have pages of its own in place of two dialogs. */
export const customPageNavigation = value($ => {
  const isOfSite = (id: string | undefined): boolean => id !== undefined && $(allPageIds).includes(id)
  const [type, signUpId, refusalId] = [
    $(memberDialog),
    $(customSignUpPageId),
    removeHash($(memberSettings).customNoPermissionsPageId),
  ]
  if (type === 'register' && isOfSite(signUpId) && isPageAllowed($, signUpId))
    return { pageId: signUpId, isPopup: true }
  if (type !== 'noPermissionsToPage' || !isOfSite(refusalId) || !isPageAllowed($, refusalId)) return null
  const appSectionParams = JSON.stringify({ restrictedPageId: $(options).nextPageId })
  return { pageId: refusalId, hasAppSectionParams: true, queryParams: { appSectionParams } }
})

/** The cookie may hold "something|language", or only the language. */
const languageOfCookie = (text = ''): string => text.split('|')[1] || text.split('|')[0]!.trim()
const browserCookies = input('BrowserAspect/cookies')
export const dialogLanguage = value(($): string => {
  const { language, languageToDisplay, nextPageId } = $(options)
  const ofPage = $(isOpen, 'se_siteMembersMultilingual') ? undefined : securityOf($, nextPageId).dialogLanguage
  return (
    language ||
    languageToDisplay ||
    languageOfCookie($(browserCookies)?.['sm_ef']) ||
    ofPage ||
    $(query)['forgotPasswordLang'] ||
    $(currentLanguage)?.languageCode ||
    $(rendererModel).sitePropertiesInfo?.language ||
    'en'
  )
})
