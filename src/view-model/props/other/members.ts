// Site members and their log-in button.
import { value, type Read } from '../../../model-runtime'
import { input, serviceTopology } from '../../input/inputModel'
import { textsOf } from '../../site/languages'
import { isLoggedIn, memberDetails, memberDialog, memberName, memberSettings } from '../../site/members'
import { queryValue } from '../../site/site'
import { compData } from '../../structure/component'
import { calls, fields, same, type ComponentProps, type SiteProps } from '../rows'

/**
 * Gives components the state of the visiting member and the operations for logging in and out. The
 * names listed here become props that call the site function of the same name. The log-in button
 * builds its texts from the same log-in state, through loginText.
 */
const operationNames = [
  'getMemberDetails', 'logout', 'showAuthenticationDialog', 'reportSiteMembersBi', 'registerToMemberDetailsChange', 'unRegisterMemberDetailsChange',
]

/**
 * The button waits in one case only: the visitor is logged in but the name is not known yet.
 * Visitors who are logged out see it at once.
 */
export const memberProps: SiteProps = {
  ...same(isLoggedIn, 'MemberLogin.isLoggedIn SiteMembersDorvoTypes.isLoggedIn'),
  ...same(memberDetails, 'SiteMembersDorvoTypes.memberDetails SiteMembersDorvoTypes.memberDetailsInPreview'),
  'SiteMembersDorvoTypes.smSettings': memberSettings,
  'SiteMembersDorvoTypes.siteMembersUrl': value($ => $(serviceTopology)?.siteMembersUrl),
  'SiteMembersDorvoTypes.forgotPasswordToken': value($ => queryValue($, 'forgotPasswordToken')),
  'SiteMembersDorvoTypes.dialogToDisplay': memberDialog,
  'SiteMembersDorvoTypes.isSiteMembersDialogOpen': value($ => Boolean($(memberDialog))),
  ...fields('SiteMembersDorvoTypes.', input('SiteMembersAspect'), 'isSiteMembersDialogsOpenAllowed'),
  ...Object.fromEntries(operationNames.map(name => [`SiteMembersDorvoTypes.${name}`, calls(name)])),
  'LoginButton.isReadyToShow': value($ => !$(isLoggedIn) || Boolean($(memberName))),
}

/**
 * A component without a language asks for English, and a text that is not found becomes an empty
 * string.
 */
const loginText = (id: string, key: string, $: Read): string =>
  $(textsOf)<Record<string, string>>('loginButtonTranslations', compData(id, $)?.['language'] ?? 'en', {})?.[key] ?? ''

/**
 * The title needs both a log-in and a name: the greeting "Hello" and the name "Ann" give "Hello
 * Ann", and otherwise it is empty.
 */
export const memberCompProps: ComponentProps = {
  'LoginButton.actionTitle': (id, $) => loginText(id, $(isLoggedIn) ? 'Login_Button_Sign_Out' : 'Login_Button_Sign_In', $),
  'LoginButton.memberTitle': (id, $) => ($(isLoggedIn) && $(memberName) ? `${loginText(id, 'Login_Button_Hello', $)} ${$(memberName)}` : ''),
}
