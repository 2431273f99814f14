// The form of each dialog: its texts, by their keys, and its fields.
import type { DialogType } from './dialogNodes'
import type { Code } from './service'
import { WRONG_PASSWORD } from './texts'

export interface Field {
  name: string
  label: string
  type: 'email' | 'password' | 'checkbox'
  autocomplete?: string
  /** Whether the value can be sent. If not, `error` is shown. */
  isValid?(value: string, all: Readonly<Record<string, string>>): boolean
  error?: string
  /** The service's error codes that belong to this field. */
  codes?: readonly Code[]
}
interface Form {
  title?: string
  intro?: string
  fields?: readonly Field[]
  /** The text of the main button. */
  submit?: string
  /** The prop that the button calls if the form has nothing to send. */
  onSubmit?: string
  /** Links below the form: their texts, and the props that they call. */
  links?: readonly (readonly [text: string, call: string])[]
}

const email: Field = {
  name: 'email',
  label: 'SMForm_Email',
  type: 'email',
  autocomplete: 'email',
  isValid: value => /^\S+@\S+\.\S+$/.test(value),
  error: 'SMForm_Error_Email',
  codes: [18880, 19995, 19999],
}
const password: Field = {
  name: 'password',
  label: 'SMForm_Password',
  type: 'password',
  autocomplete: 'current-password',
  isValid: value => value !== '',
  error: WRONG_PASSWORD,
  codes: [17005, WRONG_PASSWORD],
}
const newPassword: Field = {
  ...password,
  autocomplete: 'new-password',
  isValid: value => value.length >= 4,
  error: 'SMForm_Error_Password',
}
const again: Field = {
  ...newPassword,
  name: 'again',
  label: 'SMForm_Retype_Password',
  error: 'SMForm_Error_Retype',
  isValid: (value, all) => value === all['password'],
}
export const community: Field = { name: 'privacyStatus', label: 'SMForm_Join_Community', type: 'checkbox' }

const toLogin = ['SMContainer_Have_Account', 'onSwitchDialogLinkClick'] as const
const resend = [['Verify_Resend', 'onResendLinkClick']] as const

export const forms: Record<DialogType, Form> = {
  login: {
    title: 'SMContainer_Login',
    fields: [email, password],
    submit: 'SMContainer_Login',
    links: [
      ['SMContainer_Forgot_Password', 'onForgetYourPasswordClick'],
      ['SMContainer_Need_Account', 'onSwitchDialogLinkClick'],
    ],
  },
  register: {
    title: 'SMContainer_Sign_Up',
    fields: [email, newPassword, again],
    submit: 'SMContainer_Sign_Up',
    links: [toLogin],
  },
  resetPasswordEmail: {
    title: 'Reset_Password_Title',
    intro: 'Reset_Password_Intro',
    fields: [email],
    submit: 'Reset_Password_Send',
  },
  resetPasswordNewPassword: {
    title: 'Reset_Password_Choose',
    fields: [{ ...newPassword, label: 'SMForm_New_Password' }, again],
    submit: 'Reset_Password_Save',
    // Mailed links expire, and this dialog has no other way out.
    links: [['Reset_Password_New_Link', 'onForgetYourPasswordClick']],
  },
  enterPassword: {
    title: 'Password_Page_Title',
    intro: 'Password_Page_Intro',
    submit: 'Password_Page_Open',
    fields: [{ ...password, autocomplete: 'off' }],
  },
  emailVerification: { title: 'Verify_Title', intro: 'Verify_Intro', links: resend },
  sentConfirmationEmail: { title: 'Verify_Sent_Title', intro: 'Verify_Sent_Intro', links: resend },
  welcome: { title: 'Welcome_Title', intro: 'Welcome_Intro', submit: 'Welcome_Profile', onSubmit: 'onSubmitCallback' },
  noPermissionsToPage: {
    title: 'No_Permission_Title',
    intro: 'No_Permission_Intro',
    submit: 'No_Permission_Switch',
    onSubmit: 'onSwitchAccountClick',
  },
  // Its texts come with its props.
  notification: { onSubmit: 'onButtonClick' },
}
