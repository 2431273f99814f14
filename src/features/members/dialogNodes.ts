// The records of the ten dialogs: component, skin and id.
import type { StructureNode } from '../../page/records'

const components = 'wysiwyg.viewer.components.dialogs'
const skins = 'wysiwyg.viewer.skins.dialogs'
const dialog = (id: string, component: string, skin: string) => ({
  id,
  componentType: `${components}.${component}`,
  skin: `${skins}.${skin}`,
})
const ofMembers = (id: string, component: string, skin: string) =>
  dialog(id, `siteMemberDialogs.${component}`, `siteMembersDialogs.${skin}`)
export const dialogNodes = {
  login: ofMembers('memberLoginDialog', 'MemberLoginDialog', 'memberLoginDialogSkinMaterial'),
  register: ofMembers('signUpDialog', 'SignUpDialog', 'signUpDialogSkinMaterial'),
  resetPasswordEmail: ofMembers(
    'requestResetPasswordDialog',
    'RequestPasswordResetDialog',
    'requestPasswordResetDialogSkinMaterial',
  ),
  resetPasswordNewPassword: ofMembers('resetPasswordDialog', 'ResetPasswordDialog', 'resetPasswordDialogSkinMaterial'),
  notification: dialog('notificationDialog', 'NotificationDialog', 'notificationDialogSkinMaterial'),
  enterPassword: dialog('enterPasswordDialog', 'EnterPasswordDialog', 'enterPasswordDialogSkinMaterial'),
  emailVerification: ofMembers(
    'emailVerificationDialog',
    'EmailVerificationDialog',
    'emailVerificationDialogSkinMaterial',
  ),
  sentConfirmationEmail: ofMembers(
    'sentConfirmationEmailDialog',
    'SentConfirmationEmailDialog',
    'sentConfirmationEmailMaterial',
  ),
  welcome: ofMembers('welcomeDialog', 'WelcomeDialog', 'welcomeDialogSkinMaterial'),
  noPermissionsToPage: ofMembers(
    'noPermissionsToPageDialog',
    'NoPermissionsToPageDialog',
    'noPermissionsToPageMaterial',
  ),
} satisfies Record<string, Partial<StructureNode>>

export type DialogType = keyof typeof dialogNodes

/** The names of two dialogs in reports. The others are reported by their ids. */
export const reportNames: Partial<Record<DialogType, string>> = {
  emailVerification: 'confirm email to start',
  sentConfirmationEmail: 'sent confirmation email',
}
