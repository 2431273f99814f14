// Opens pages by their passwords, and resets members' forgotten passwords.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { pagesById } from '../../view-model/site/pages'
import { currentNavigationInfo } from '../../view-model/site/site'
import { dialogLanguage, nextPageSecurity } from './dialogs'
import { tellOpener } from './flows'
import { reportMembers } from './reports'
import { ask, pageAddress, Refused, siteFacts } from './service'
import { GENERAL_ERROR, WRONG_PASSWORD } from './texts'

/** Opens the page for the rest of this visit. The dialog stays until the page is shown. */
function approvePage(site: ViewerSite): Promise<void> {
  const { nextPageId, nextNavigationInfo } = site.$model.SiteMembersAspect.dialogOptions ?? {}
  if (!nextPageId) return Promise.resolve()
  return new Promise(resolve => {
    site.$call('registerNavigationCallbacks', resolve)
    site.setApprovedPasswordPage(nextPageId, true)
    site.$call('navigateTo', nextNavigationInfo ?? { pageId: nextPageId })
  })
}

/** "…/p1.json.z?v=3" is the file "p1.json". */
const fileOf = (address: string | undefined): string | undefined => {
  const name = address?.split('.json')[0]!.split('/').at(-1)
  return name && `${name}.json`
}

/** Checks a page's password. Older sites store a digest of it with the page, for all others the service is asked. */
export async function openPageByPassword(site: ViewerSite, { password }: { password: string }): Promise<void> {
  if (!password) throw new Refused(WRONG_PASSWORD)
  const known = site.$read(nextPageSecurity).passwordDigest
  if (known && password !== known) throw new Refused(WRONG_PASSWORD)
  const pageId = site.$model.SiteMembersAspect.dialogOptions?.nextPageId ?? ''
  if (!known) {
    const { metaSiteId } = site.$read(siteFacts)
    const { siteId } = site.$model.rendererModel.siteInfo
    const { payload } = await ask(site, 'validatePassword', { password, metaSiteId, siteId, pageId })
    const file = fileOf(payload?.urls?.[0])
    if (file) site.setPageJsonFileName(pageId, file)
    // Without the page's document there would be nothing to show.
    else if (!site.$read(pagesById, pageId)?.pageJsonFileName) throw new Refused(GENERAL_ERROR)
  }
  await approvePage(site)
}

const notify = (site: ViewerSite, notificationType: string): void =>
  site.setDialogOptions({ dialogType: 'notification', notificationType, languageToDisplay: site.$read(dialogLanguage) })

/** Opens the dialog that asks where to mail a link. The last one, which may have led here, is no longer of use. */
export function askForMail(site: ViewerSite, email?: string): void {
  reportMembers(site, 'SITE_MEMBER_CLICKED_FORGOT_PASSWORD')
  const { dialogOptions } = site.$model.SiteMembersAspect
  const language = site.$read(dialogLanguage)
  site.setDialogOptions({ ...dialogOptions, dialogType: 'resetPasswordEmail', language, email })
  forgetMailedLink(site)
}

export async function mailNewPassword(site: ViewerSite, { email }: { email: string }): Promise<void> {
  site.$call('interactionStarted', 'members-reset-password')
  const { successCallback } = site.$model.SiteMembersAspect.dialogOptions ?? {}
  const lang = site.$read(dialogLanguage)
  await ask(site, 'sendForgotPasswordMail', {
    returnUrl: site.$read(pageAddress),
    ...site.$read(siteFacts),
    lang,
    email,
  })
  tellOpener(site, successCallback)
  notify(site, 'resetPasswordEmail')
  site.$call('interactionEnded', 'members-reset-password')
}

export async function changePassword(site: ViewerSite, { password }: { password: string }): Promise<void> {
  reportMembers(site, 'SITE_MEMBER_SUBMIT_BUTTON', { context: 'resetPasswordDialog' })
  const { forgotPasswordToken } = site.$model.currentUrl.query
  await ask(site, 'resetMemberPassword', { forgotPasswordToken, newPassword: password })
  notify(site, 'resetPasswordNewPassword')
  forgetMailedLink(site)
}

/** Takes a mailed link's token out of the address, so that neither a reload nor Back asks for a new password again. */
function forgetMailedLink(site: ViewerSite): void {
  if (!site.$model.currentUrl.query['forgotPasswordToken']) return
  const page = site.$read(currentNavigationInfo)
  const queryParams = { ...page?.queryParams, forgotPasswordToken: undefined, forgotPasswordLang: undefined }
  site.$call('navigateTo', { ...page, queryParams, replaceHistory: true })
}

export async function resendVerification(site: ViewerSite, context: string): Promise<void> {
  reportMembers(site, 'SITE_MEMBER_CLICK_LINK', { context, name: 'resend confirmation email' })
  await ask(site, 'resendEmailVerification')
  site.switchDialogType('sentConfirmationEmail')
}
