// The late code for members: which dialog opens when, and what follows a member while he is here.
import { rowsOf } from '../../componentsCore'
import { mergeRecords, type Read, record, value } from '../../model-runtime'
import { loginBarSkins, memberDialogSkins } from '../../skins/dialogs/members'
import { effect, input } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { isLoggedIn, memberDialog, membersEntry } from '../../view-model/site/members'
import { closedPopup, isDisplayedPage, isPageAllowed } from '../../view-model/site/pages'
import { isInSSR, isPreview, isServerLook, isTemplate, primaryPageId } from '../../view-model/site/site'
import { originalStructure } from '../../view-model/structure/structure'
import { goToCustomPage, leaveClosedPopup, openFirstDialog, openNextDialog } from './closing'
import type { DialogType } from './dialogNodes'
import { customPageNavigation, initialDialog, nextDialog, options } from './dialogs'
import { LoginButton, LoginSocialBar, TinyMenuMemberSection } from './LoginSocialBar'
import { barLayout } from './layout'
import { memberDialogs } from './MemberDialog'
import { menuSections } from './menuSection'
import { watchOtherTabs } from './otherTabs'
import { askAfterAWhile, watchSession } from './session'
import { dialogTexts, shownDialog } from './shownDialog'

export { showAuthenticationDialog } from './closing'
export { authorizePages, fetchMemberDetails } from './details'
export { authenticateSession, loginUser, logOut, registerUser } from './flows'
export { reportMembers } from './reports'

export const components = [
  ...rowsOf(memberDialogs).map(row => ({ ...row, skins: memberDialogSkins })),
  ...rowsOf([LoginButton, LoginSocialBar, TinyMenuMemberSection]).map(row => ({ ...row, skins: loginBarSkins })),
]

export const layouters = [barLayout]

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

export const addedComponents = record($ => mergeRecords($(shownDialog), $(menuSections)))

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
