// Site members and their log-in button.
import { value, type Read } from '../../model-runtime'
import { input, serviceTopology } from '../../view-model/input/inputModel'
import { handler, fields, same, type ComponentProps, type SiteProps } from '../../view-model/props/rows'
import { textsOf } from '../../view-model/site/languages'
import { isLoggedIn, memberDetails, memberDialog, memberName, memberSettings } from '../../view-model/site/members'
import { queryValue } from '../../view-model/site/site'
import { compData } from '../../view-model/structure/component'

const operationNames = [
  'getMemberDetails', 'logout', 'showAuthenticationDialog', 'reportSiteMembersBi', 'registerToMemberDetailsChange',
  'unRegisterMemberDetailsChange',
] as const

export const siteProps: SiteProps = {
  ...same(isLoggedIn, 'MemberLogin.isLoggedIn SiteMembersDorvoTypes.isLoggedIn'),
  ...same(memberDetails, 'SiteMembersDorvoTypes.memberDetails SiteMembersDorvoTypes.memberDetailsInPreview'),
  'SiteMembersDorvoTypes.smSettings': memberSettings,
  'SiteMembersDorvoTypes.siteMembersUrl': value($ => $(serviceTopology)?.siteMembersUrl),
  'SiteMembersDorvoTypes.forgotPasswordToken': value($ => queryValue($, 'forgotPasswordToken')),
  'SiteMembersDorvoTypes.dialogToDisplay': memberDialog,
  'SiteMembersDorvoTypes.isSiteMembersDialogOpen': value($ => Boolean($(memberDialog))),
  ...fields('SiteMembersDorvoTypes.', input('SiteMembersAspect'), 'isSiteMembersDialogsOpenAllowed'),
  ...Object.fromEntries(operationNames.map(name => [`SiteMembersDorvoTypes.${name}`, handler(name)])),
  'LoginButton.isReadyToShow': value($ => !$(isLoggedIn) || Boolean($(memberName))),
}

const loginText = (id: string, key: string, $: Read): string =>
  $(textsOf)<Record<string, string>>('loginButtonTranslations', compData(id, $)?.['language'] ?? 'en', {})?.[key] ?? ''

export const componentProps: ComponentProps = {
  'LoginButton.actionTitle': (id, $) => loginText(id, $(isLoggedIn) ? 'Login_Button_Sign_Out' : 'Login_Button_Sign_In', $),
  'LoginButton.memberTitle': (id, $) => (
    $(isLoggedIn) && $(memberName) ? `${loginText(id, 'Login_Button_Hello', $)} ${$(memberName)}` : ''
  ),
}
