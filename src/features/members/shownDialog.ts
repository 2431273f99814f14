// The dialog for members that is open: its node, its props and its callbacks.
import { pickBy, upperFirst } from 'es-toolkit'
import { renderLink } from '../../helpers/addresses/links'
import { withoutParams } from '../../helpers/addresses/withoutParams'
import { isFilled, isRecord, own, parseJson } from '../../helpers/records'
import { languageDirection } from '../../helpers/visitor/languages'
import { record, type Source, value } from '../../model-runtime'
import { callback, input, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { pageBehind } from '../../view-model/props/rows'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { textsOf } from '../../view-model/site/languages'
import { memberDetails } from '../../view-model/site/memberDetails'
import { memberDialog, memberSettings, membersEntry } from '../../view-model/site/members'
import { isPageAllowed, isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { isServerLook, primaryPage } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { notHere, textRequests } from '../../view-model/structure/translations'
import { closeDialog, closeWelcome, goToProfile } from './closing'
import { type DialogType, dialogNodes, reportNames } from './dialogNodes'
import { customPageNavigation, dialogLanguage, options } from './dialogs'
import { logIn, logOut, signUp } from './flows'
import { askForMail, changePassword, mailNewPassword, openPageByPassword, resendVerification } from './passwords'
import { reportMembers } from './reports'
import { askProvider, logInThrough, providers } from './social'
import { english, GENERAL_ERROR } from './texts'

/** Site code and applications may open a dialog in a language that nothing else on the page has. */
export const dialogTexts = textRequests(notHere(value($ => ($(memberDialog) ? [$(dialogLanguage)] : []))))
const texts = value(($): Record<string, string> => {
  const namespaces = ['siteMembersTranslations', 'dialogMixinTranslations', 'SM']
  return Object.assign({}, english, ...namespaces.map(name => $(textsOf)(name, $(dialogLanguage), {})))
})
const notices = value(($): Record<string, object> => {
  const text = $(texts)
  const notice = (title: string, description: string, buttonText = text['SMContainer_OK']) => ({
    title: text[title],
    description: text[description],
    buttonText,
  })
  return {
    template: notice(
      'siteMembersTranslations_TEMPLATE_NOTIFICATION_TITLE',
      'siteMembersTranslations_TEMPLATE_NOTIFICATION_MESSAGE',
    ),
    siteowner: notice('SITEMEMBERMANGAGER_OWNER_LOGOUT_ACTION_TITLE', 'SITEMEMBERMANGAGER_OWNER_LOGOUT_ACTION_MESSAGE'),
    stillLoggedIn: notice('SMLogout_Failed_Title', GENERAL_ERROR),
    resetPasswordNewPassword: {
      ...notice('siteMembersTranslations_Reset_Password_Sucess_Title', ''),
      onButtonClick: $(goToLogin),
    },
    resetPasswordEmail: notice(
      'siteMembersTranslations_RESET_PASSWORD_CHECKEMAIL_TITLE',
      'siteMembersTranslations_RESET_PASSWORD_CHECKEMAIL_TEXT',
      text['Reset_Password_OK'],
    ),
    register: {
      ...notice('', ''),
      description: `${text['SMApply_Success1'] ?? ''} ${text['SMApply_Success2'] ?? ''}`.replace(
        '{0}',
        () => $(applicantEmail) ?? '',
      ),
    },
  }
})
const applicantEmail = value($ => $(memberDetails)?.email ?? $(input('SiteMembersAspect/siteMember')).details?.email)

const bound = <A extends unknown[]>(act: (site: ViewerSite, ...args: A) => unknown) =>
  callback((site, ...args: A) => act(site, ...args))
const goToLogin = bound(site => {
  site.setDialogOptions({ dialogType: 'login' })
  reportMembers(site, 'SITE_MEMBER_SUBMIT_BUTTON', { context: 'resetPasswordSuccessNotification' })
})
const switchTo = (dialogType: DialogType) =>
  bound((site, email?: string) =>
    site.setDialogOptions({ ...site.$model.SiteMembersAspect.dialogOptions, dialogType, email }),
  )
const verification = (type: DialogType, notification_name: string) => ({
  onResendLinkClick: bound(site => resendVerification(site, reportNames[type]!)),
  onDialogReady: bound(site => reportMembers(site, 'SITE_MEMBER_NOTIFICATION_OPEN', { notification_name })),
})

const enabledProviders = value($ =>
  pickBy(providers, (_, name) => Boolean($(memberSettings)[`socialLogin${upperFirst(name)}Enabled`])),
)
const throughOthers = {
  providers: enabledProviders,
  onProviderAsk: bound(askProvider),
  onTokenMessage: bound(logInThrough),
}

/** Whether an application shows the members' profiles to each other. */
const hasSocialApp = value($ =>
  Object.values($(rendererModel).routers?.configMap ?? {}).some(({ config }) => {
    const { type, patterns } = (parseJson(config) ?? {}) as { type?: unknown; patterns?: unknown }
    return type === 'public' && isRecord(patterns) && isFilled(patterns)
  }),
)

/**
 * The callbacks and special props of each dialog. A form's callback returns a promise, which fails with an error code.
 */
const calls: Partial<Record<DialogType, Record<string, Source<unknown>>>> = {
  login: {
    ...throughOthers,
    onSubmitCallback: bound(logIn),
    onSwitchDialogLinkClick: switchTo('register'),
    onForgetYourPasswordClick: bound(askForMail),
  },
  register: {
    ...throughOthers,
    onSubmitCallback: bound(signUp),
    onSwitchDialogLinkClick: switchTo('login'),
    hasSocialAppInstalled: hasSocialApp,
  },
  resetPasswordEmail: { onSubmitCallback: bound(mailNewPassword) },
  resetPasswordNewPassword: { onSubmitCallback: bound(changePassword), onForgetYourPasswordClick: bound(askForMail) },
  enterPassword: { onSubmitCallback: bound(openPageByPassword) },
  emailVerification: verification('emailVerification', 'confirm email to access'),
  sentConfirmationEmail: verification('sentConfirmationEmail', 'sent confirmation email'),
  welcome: { onSubmitCallback: bound(goToProfile), onCloseDialogCallback: bound(closeWelcome) },
  noPermissionsToPage: { onSwitchAccountClick: bound(site => logOut(site)) },
}

const policyNames = {
  termsOfUse: 'SMContainer_Terms',
  privacyPolicy: 'SMContainer_Privacy',
  codeOfConduct: 'SMContainer_Conduct',
}
const policies = value($ =>
  Object.entries(policyNames).flatMap(([name, label]) => {
    const { linkData } = ($(memberSettings)[name] ?? {}) as { linkData?: Parameters<typeof renderLink>[0] }
    const href = linkData && renderLink(linkData, $(resolvedSiteData), $(primaryPage))?.href
    // They open in a window of their own, where this dialog would come again.
    return href ? [{ label, href: withoutParams(href, ['showSignUpDialog']) }] : []
  }),
)

/** The dialogs that stand in the place of a protected page. */
const doors: readonly unknown[] = ['login', 'register', 'enterPassword', 'noPermissionsToPage']
/** Whether the dialog can't be closed, because the home page is protected too, and there is no other to return to. */
const isLastWayIn = value(
  $ => doors.includes($(memberDialog)) && !$(isPrimaryPageAllowed) && !isPageAllowed($, $(mainPageId)),
)
const close = bound(closeDialog)
const dialogProps = value($ => {
  const type = $(memberDialog) as DialogType
  return {
    window: $(pageBehind),
    direction: languageDirection($(dialogLanguage)),
    language: $(dialogLanguage),
    translations: $(texts),
    notClosable: type === 'resetPasswordNewPassword' || $(isLastWayIn),
    onCloseDialogCallback: $(close),
    checkCommunityCheckbox: $(options).checkCommunityCheckbox,
    email: $(options).email,
    smCollectionExposure: $(membersEntry)?.collectionExposure,
    smCollectionId: $(membersEntry)?.smcollectionId,
    ...(type === 'register' && { policies: $(policies) }),
    ...(type === 'notification' && own($(notices), $(options).notificationType)),
    ...Object.fromEntries(Object.entries(own(calls, type) ?? {}).map(([name, source]) => [name, $(source)])),
  }
})

export const shownDialog = record($ => {
  const node = own(dialogNodes, $(memberDialog))
  if (!node || $(isServerLook) || $(customPageNavigation)) return {}
  return ownedBy('SiteMembersAspect', {
    [node.id]: { structure: { ...node, type: 'Component' }, props: $(dialogProps) },
  })
})
