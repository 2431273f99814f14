// The form of each dialog: its texts, by their keys, and its fields.
import type { DialogType } from './dialogNodes'
import type { Code } from './service'
import { WRONG_PASSWORD } from './texts'

export type Values = Readonly<Record<string, string>>
/** A prop with what a button does. */
export type Action = `on${string}Click`

/** What the site's owner has set for its members. */
export interface CommunityProps {
  smCollectionExposure?: string
  hasSocialAppInstalled?: boolean
}
export interface Field {
  name: string
  label: string
  type: 'email' | 'password' | 'checkbox'
  autocomplete?: string
  /** Whether the value can be sent. If not, `error` is shown. */
  isValid?(value: string, all: Values): boolean
  error?: string
  /** The service's error codes that belong to this field. */
  codes?: readonly Code[]
  isShown?(site: CommunityProps): boolean
  /** The value for the service, if it isn't what was typed. */
  read?(typed: FormDataEntryValue | null): string
}
export interface Form {
  title?: string
  intro?: string
  fields?: readonly Field[]
  /** The text of the main button. */
  submit?: string
  /** What the button does if the form has nothing to send. */
  onSubmit?: Action
  /** Links below the form: their texts, and what they do. */
  links?: readonly (readonly [text: string, act: Action])[]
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
const community: Field = {
  name: 'privacyStatus',
  label: 'SMForm_Join_Community',
  type: 'checkbox',
  read: tick => (tick ? 'PUBLIC' : 'PRIVATE'),
  // It only makes sense where other members can see the profile.
  isShown: ({ smCollectionExposure, hasSocialAppInstalled = false }) =>
    smCollectionExposure === 'Public' && hasSocialAppInstalled,
}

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
    fields: [email, newPassword, again, community],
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
  welcome: { title: 'Welcome_Title', intro: 'Welcome_Intro', submit: 'Welcome_Profile' },
  noPermissionsToPage: {
    title: 'No_Permission_Title',
    intro: 'No_Permission_Intro',
    submit: 'No_Permission_Switch',
    onSubmit: 'onSwitchAccountClick',
  },
  // Its texts come with its props.
  notification: { onSubmit: 'onButtonClick' },
}

export const valuesOf = ({ fields = [] }: Form, data: FormData): Values =>
  Object.fromEntries(fields.map(({ name, read = typed => String(typed ?? '') }) => [name, read(data.get(name))]))

export const wrongFields = ({ fields = [] }: Form, values: Values): readonly Field[] =>
  fields.filter(({ name, isValid }) => isValid && !isValid(values[name]!, values))
