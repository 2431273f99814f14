// Puts the members' dialogs on the page, with their props and callbacks.
import { pickBy, upperFirst } from 'es-toolkit'
import { rowsOf } from '../../componentsCore'
import { renderLink } from '../../helpers/addresses/links'
import { withoutParams } from '../../helpers/addresses/withoutParams'
import { isFilled, isRecord, own, parseJson } from '../../helpers/records'
import { languageDirection } from '../../helpers/visitor/languages'
import { type Layouter, setStyle } from '../../layout/layouter'
import { mergeRecords, type Read, record, type Source, value } from '../../model-runtime'
import { loginBarSkins, memberDialogSkins } from '../../skins/dialogs/members'
import { callback, effect, input, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { pageBehind } from '../../view-model/props/rows'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { textsOf } from '../../view-model/site/languages'
import { memberDetails } from '../../view-model/site/memberDetails'
import { isLoggedIn, memberDialog, memberSettings, membersEntry } from '../../view-model/site/members'
import {
  closedPopup,
  isDisplayedPage,
  isPageAllowed,
  isPrimaryPageAllowed,
  mainPageId,
} from '../../view-model/site/pages'
import { isInSSR, isPreview, isServerLook, isTemplate, primaryPage, primaryPageId } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { originalStructure } from '../../view-model/structure/structure'
import { notHere, textRequests } from '../../view-model/structure/translations'
import {
  closeDialog,
  closeWelcome,
  goToCustomPage,
  goToProfile,
  leaveClosedPopup,
  openFirstDialog,
  openNextDialog,
} from './closing'
import { type DialogType, dialogNodes, reportNames } from './dialogNodes'
import { customPageNavigation, dialogLanguage, initialDialog, nextDialog, options } from './dialogs'
import { logIn, logOut, signUp } from './flows'
import { LoginButton, LoginSocialBar, TinyMenuMemberSection } from './LoginSocialBar'
import { memberDialogs } from './MemberDialog'
import { menuSections } from './menuSection'
import { watchOtherTabs } from './otherTabs'
import { askForMail, changePassword, mailNewPassword, openPageByPassword, resendVerification } from './passwords'
import { reportMembers } from './reports'
import { askAfterAWhile, watchSession } from './session'
import { askProvider, logInThrough, providers } from './social'
import { english, GENERAL_ERROR } from './texts'

export { showAuthenticationDialog } from './closing'
export { authorizePages, fetchMemberDetails } from './details'
export { authenticateSession, loginUser, logOut, registerUser } from './flows'
export { reportMembers } from './reports'

export const components = [
  ...rowsOf(memberDialogs).map(row => ({ ...row, skins: memberDialogSkins })),
  ...rowsOf([LoginButton, LoginSocialBar, TinyMenuMemberSection]).map(row => ({ ...row, skins: loginBarSkins })),
]

const NAME_ROOM = 60
/** The width from the bar's first element to its last. The member's name may be cut, but keeps some room. */
function neededWidth(bar: HTMLElement | undefined): number {
  const boxes = [...(bar?.children ?? [])].map(element => element.getBoundingClientRect())
  if (!boxes.length) return 0
  const name = bar!.querySelector('span')
  const cut = name && name.scrollWidth > name.offsetWidth ? Math.max(0, NAME_ROOM - name.offsetWidth) : 0
  return Math.ceil(Math.max(...boxes.map(({ right }) => right)) - Math.min(...boxes.map(({ left }) => left))) + cut
}
/** Keeps the log-in bar as wide as its content. */
const barLayout: Layouter<number> = {
  types: [LoginSocialBar.statics!.compType!],
  measure({ id, part, measures }) {
    const needed = neededWidth(part('bar'))
    measures.minWidth[id] = needed
    measures.width[id] = Math.max(needed, measures.width[id] ?? 0)
    return needed
  },
  patch: ({ node }, needed) => setStyle(node, { minWidth: needed || '' }),
}
export const layouters = [barLayout]

// ---- Effects

const isMemberHere = value($ => $(isLoggedIn) && Boolean($(membersEntry)) && !$(isInSSR))
const mayHaveGrants = value($ => $(isMemberHere) && !$(isTemplate) && !$(isPreview))
const areGrantsKnown = input('SiteMembersAspect/areGrantsKnown')
/** A page from a cache doesn't say what this member may see. Until the service does, nobody is sent away. */
const isSure = ($: Read, dialog: DialogType | null): boolean =>
  dialog !== 'noPermissionsToPage' || !$(mayHaveGrants) || $(areGrantsKnown)

const isFirstDialogDone = input('SiteMembersAspect/loaded')
export const firstDialog = effect(
  openFirstDialog,
  $ => !$(isFirstDialogDone) && isSure($, $(initialDialog)) && [$(initialDialog)],
)
const parked = input('NavigationBaseAspect/nextNavigationInfoForSM')
const dialogOnTheWay = effect(
  openNextDialog,
  $ => $(isFirstDialogDone) && $(nextDialog) && isSure($, $(nextDialog)) && [$(nextDialog), $(parked)],
)
const failedNavigation = input('NavigationBaseAspect/failedNavigation')
/**
 * Closes the dialog once its page is shown. An open dialog would keep the new page from scrolling to its place. If the
 * page doesn't load, a notice offers another try, which needs no password.
 */
const openedPage = effect('setDialogOptions', $ => {
  const { dialogType, nextPageId } = $(options)
  if (dialogType !== 'enterPassword' || !nextPageId || !isPageAllowed($, nextPageId)) return false
  const isShown = isDisplayedPage($, nextPageId) && $(originalStructure, nextPageId)
  return Boolean(isShown || $(failedNavigation)?.pageId === nextPageId) && [null]
})
const popupDialog = effect(
  leaveClosedPopup,
  $ => $(input('afterFirstClientRender')) && $(closedPopup) && [$(closedPopup)],
)
const customDialog = effect(
  goToCustomPage,
  $ => $(input('afterFirstClientRender')) && $(customPageNavigation) && [$(customPageNavigation)],
)
export const details = effect('getMemberDetails', $ => $(isMemberHere) && [])
const session = effect(watchSession, $ => $(isMemberHere) && !$(isPreview) && [])
const steps = effect(askAfterAWhile, $ => $(isMemberHere) && !$(isPreview) && [$(primaryPageId)])
const otherTabs = effect(watchOtherTabs, $ => Boolean($(memberDialog)) && [])
const grants = effect('authorizeMemberPages', $ => $(mayHaveGrants) && !$(isServerLook) && [])

// ---- Props of the dialogs

/** Site code and applications may open a dialog in a language that nothing else on the page has. */
const dialogTexts = textRequests(notHere(value($ => ($(memberDialog) ? [$(dialogLanguage)] : []))))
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

const dialog = record($ => {
  const node = own(dialogNodes, $(memberDialog))
  if (!node || $(isServerLook) || $(customPageNavigation)) return {}
  return ownedBy('SiteMembersAspect', {
    [node.id]: { structure: { ...node, type: 'Component' }, props: $(dialogProps) },
  })
})

export const addedComponents = record($ => mergeRecords($(dialog), $(menuSections)))

export default part({
  components,
  layouters,
  addedComponents,
  effects: [
    firstDialog,
    dialogOnTheWay,
    openedPage,
    popupDialog,
    customDialog,
    details,
    session,
    steps,
    otherTabs,
    grants,
    dialogTexts,
  ],
})
