// The dialogs of site members: which one the visitor needs now, and how it stands on the page.
import { own } from '../../helpers/records'
import { languageDirection } from '../../helpers/visitor/languages'
import { record, value, type Read } from '../../model-runtime'
import { itemOf } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, input, rendererModel } from '../../view-model/input/inputModel'
import { appsByDefinitionId } from '../../view-model/site/applications'
import { cookies, currentLanguage, textsOf } from '../../view-model/site/languages'
import { customSignUpPageId, isLoggedIn, memberDialog, memberSettings, membersEntry } from '../../view-model/site/members'
import { allPageIds, isPageAllowed, isPasswordPending, isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { isServerLook, primaryPageId } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'

export { privatePage } from './privatePage'

const MEMBER_AREA = '9d1e6b3a-f25c-4a07-b8e4-3c6d0f92a1b7'

type DialogType = keyof typeof dialogs
const components = 'wysiwyg.viewer.components.dialogs'
const skins = 'wysiwyg.viewer.skins.dialogs'
const dialog = (id: string, component: string, skin: string) => ({
  id, componentType: `${components}.${component}`, skin: `${skins}.${skin}`,
})
const ofMembers = (id: string, component: string, skin: string) => dialog(
  id, `siteMemberDialogs.${component}`, `siteMembersDialogs.${skin}`,
)
const dialogs = {
  login: ofMembers('memberLoginDialog', 'MemberLoginDialog', 'memberLoginDialogSkinMaterial'),
  register: ofMembers('signUpDialog', 'SignUpDialog', 'signUpDialogSkinMaterial'),
  resetPasswordEmail: ofMembers('requestResetPasswordDialog', 'RequestPasswordResetDialog', 'requestPasswordResetDialogSkinMaterial'),
  resetPasswordNewPassword: ofMembers('resetPasswordDialog', 'ResetPasswordDialog', 'resetPasswordDialogSkinMaterial'),
  notification: dialog('notificationDialog', 'NotificationDialog', 'notificationDialogSkinMaterial'),
  enterPassword: dialog('enterPasswordDialog', 'EnterPasswordDialog', 'enterPasswordDialogSkinMaterial'),
  emailVerification: ofMembers('emailVerificationDialog', 'EmailVerificationDialog', 'emailVerificationDialogSkinMaterial'),
  sentConfirmationEmail: ofMembers('sentConfirmationEmailDialog', 'SentConfirmationEmailDialog', 'sentConfirmationEmailMaterial'),
  welcome: ofMembers('welcomeDialog', 'WelcomeDialog', 'welcomeDialogSkinMaterial'),
  noPermissionsToPage: ofMembers('noPermissionsToPageDialog', 'NoPermissionsToPageDialog', 'noPermissionsToPageMaterial'),
}

interface DialogOptions {
  language?: string
  languageToDisplay?: string
  initial?: boolean
  nextPageId?: string
  checkCommunityCheckbox?: boolean
}
const options = value($ => ($(input('SiteMembersAspect/dialogOptions')) ?? {}) as DialogOptions)
const query = value($ => $(currentUrl).query ?? {})

interface PageSecurity {
  requireLogin?: boolean
  dialogLanguage?: string
}
const securityOf = ($: Read, pageId: string | undefined): PageSecurity => itemOf($, 'document_data', pageId)?.['pageSecurity'] ?? {}

/** What stands between the visitor and a page. */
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
  if ($(query)['showSignUpDialog']) return 'register'
  if ('sm_ef' in $(cookies) && $(appsByDefinitionId, MEMBER_AREA)) return 'welcome'
  return dialogIfBlocked($, $(primaryPageId))
})

const waitingNavigation = input('NavigationBaseAspect/nextNavigationInfoForSM')
/** The dialog that a navigation waits for. One dialog at a time. */
export const nextDialog = value($ => ($(memberDialog) ? null : dialogIfBlocked($, $(waitingNavigation)?.pageId)))

/** A site may have pages of its own in place of two dialogs. */
export const customPageNavigation = value($ => {
  const isOfSite = (id: string | undefined): boolean => id !== undefined && $(allPageIds).includes(id)
  const [type, signUpId, refusalId] = [$(memberDialog), $(customSignUpPageId), removeHash($(memberSettings).customNoPermissionsPageId)]
  if (type === 'register' && isOfSite(signUpId)) return { pageId: signUpId, isPopup: true }
  if (type !== 'noPermissionsToPage' || !isOfSite(refusalId) || !isPageAllowed($, refusalId)) return null
  const appSectionParams = JSON.stringify({ restrictedPageId: $(options).nextPageId })
  return { pageId: refusalId, hasAppSectionParams: true, queryParams: { appSectionParams } }
})

/** Behind the bar if there is one. */
const languageOfCookie = (text = ''): string => text.split('|')[1] || text.split('|')[0]!.trim()
const browserCookies = input('BrowserAspect/cookies')
export const dialogLanguage = value(($): string => {
  const { language, languageToDisplay, nextPageId } = $(options)
  const ofPage = $(isOpen, 'se_siteMembersMultilingual') ? undefined : securityOf($, nextPageId).dialogLanguage
  return (
    language || languageToDisplay || languageOfCookie($(browserCookies)?.['sm_ef']) || ofPage || $(query)['forgotPasswordLang'] ||
    $(currentLanguage)?.languageCode || $(rendererModel).sitePropertiesInfo?.language || 'en'
  )
})

/** The first page has nothing behind it to go back to. */
const isLastWayIn = value($ => Boolean($(options).initial) && !$(isPrimaryPageAllowed) && $(primaryPageId) === $(mainPageId))
/** What all dialogs are told. */
const dialogProps = value($ => ({
  direction: languageDirection($(dialogLanguage)),
  language: $(dialogLanguage),
  translations: { ...$(textsOf)('dialogMixinTranslations', $(dialogLanguage), {}), ...$(textsOf)('SM', $(dialogLanguage), {}) },
  notClosable: $(memberDialog) === 'resetPasswordNewPassword' || $(isLastWayIn),
  checkCommunityCheckbox: $(options).checkCommunityCheckbox,
  smCollectionExposure: $(membersEntry)?.collectionExposure,
  smCollectionId: $(membersEntry)?.smcollectionId,
}))

export const addedComponents = record($ => {
  const node = own(dialogs, $(memberDialog))
  if (!node || $(isServerLook) || $(customPageNavigation)) return {}
  return ownedBy('SiteMembersAspect', { [node.id]: { structure: { ...node, type: 'Component' }, props: $(dialogProps) } })
})
