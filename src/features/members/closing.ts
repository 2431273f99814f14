// Opens dialogs without a click, and decides which page the visitor sees when one closes.
import { pickBy } from 'es-toolkit'
import { decoded } from '../../helpers/addresses/address'
import type { NavigationInfo } from '../../page/records'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import { currentUrl, type ViewerSite } from '../../view-model/input/inputModel'
import { mainPagePath } from '../../view-model/site/addresses'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import { memberDialog, memberSettings } from '../../view-model/site/members'
import { allPageIds, isPageAllowed, isPrimaryPageAllowed, mainPageId } from '../../view-model/site/pages'
import { currentNavigationInfo, isTemplate, pageOnly, primaryPage, primaryPageId } from '../../view-model/site/site'
import type { DialogOptions } from '.'
import { type DialogType, dialogNodes, reportNames } from './dialogNodes'
import { tellOpener } from './flows'
import { askUnlessMember } from './otherTabs'
import { reportMembers } from './reports'

const MEMBER_INFO = '5a8c2e4f-0b7d-4913-ae6c-d2f81b09c4e3'

/**
 * The page that the address names, with the place on it. The browser goes there by itself only if the page is there
 * when it arrives. In the older address format the fragment names the page.
 */
function addressedPage(site: ViewerSite): NavigationInfo | undefined {
  const page = site.$read(primaryPage)
  const fragment = /^#(?!!)(.+)/.exec(site.$read(windowObject)?.location?.hash ?? '')?.[1]
  return page && fragment ? { ...page, fragment, anchorData: decoded(fragment) } : page
}

export function openFirstDialog(this: ViewerSite, dialogType: DialogType | null): void {
  this.setLoaded(true)
  if (!dialogType || this.$read(memberDialog)) return
  const nextPageId = this.$read(primaryPageId)
  const nextNavigationInfo = this.$model.NavigationBaseAspect.nextNavigationInfoForSM ?? addressedPage(this)
  this.setDialogOptions({
    dialogType,
    initial: true,
    ...pickBy({ nextPageId, nextNavigationInfo }, Boolean),
  } as DialogOptions)
  reportMembers(this, 'SITE_MEMBER_AUTH_DIALOG_OPENED')
}

export function openNextDialog(this: ViewerSite, dialogType: DialogType, parked: NavigationInfo | null): void {
  const next = parked && { nextNavigationInfo: parked, nextPageId: parked.pageId! }
  const open = (): void => {
    // He may have gone elsewhere meanwhile.
    if (this.$model.NavigationBaseAspect.nextNavigationInfoForSM !== parked) return
    this.setDialogOptions({ dialogType, ...next })
    reportMembers(this, 'SITE_MEMBER_AUTH_DIALOG_OPENED')
  }
  if (dialogType === 'enterPassword') open()
  else askUnlessMember(this, { ...next }, open)
}

export function showAuthenticationDialog(site: ViewerSite, options: DialogOptions = {}): void {
  if (site.$read(isTemplate)) {
    const { language } = options
    return site.setDialogOptions({
      dialogType: 'notification',
      notificationType: 'template',
      ...(language && { language }),
    })
  }
  const isLogin =
    typeof options.showLoginDialog === 'boolean'
      ? options.showLoginDialog
      : site.$read(memberSettings).smFirstDialogLogin
  const all = { ...site.$model.SiteMembersAspect.dialogOptions, ...options, dialogType: isLogin ? 'login' : 'register' }
  askUnlessMember(site, all, () => site.setDialogOptions(all))
}

/** Opens a page of the site in place of the dialog. An application's window that asked for it would cover the page. */
export function goToCustomPage(this: ViewerSite, page: NavigationInfo): void {
  const { compId } = this.$model.SiteMembersAspect.dialogOptions ?? {}
  if (compId) void this.$call('closeWindow', compId)
  if (page.isPopup) this.$call('registerCloseHandler', page.pageId!, () => giveUp(this))
  this.$call('navigateTo', page)
  this.switchDialogType(null)
}

/** A popup that the visitor may not see can come with the address, or by Back. It gives way to its dialog. */
export function leaveClosedPopup(this: ViewerSite, popup: NavigationInfo): void {
  this.$call('registerNavigationCallbacks', () => this.$call('navigateTo', pageOnly(popup)))
  this.$call('navigateTo', pageOnly(this.$read(primaryPage)))
}

/** The visitor has closed the page that stands for a dialog. If he had logged in, there would be no options any more. */
function giveUp(site: ViewerSite): void {
  const { dialogOptions } = site.$model.SiteMembersAspect
  if (!dialogOptions || dialogOptions.dialogType) return
  site.setDialogOptions(null)
  tellGivenUp(site, dialogOptions)
}

/** Whoever has asked for the dialog, or for the popup behind it, hears that it won't come. */
function tellGivenUp(site: ViewerSite, { cancelCallback, nextPageId }: DialogOptions): void {
  tellOpener(site, cancelCallback)
  if (nextPageId) site.$call('tellPopupOpener', nextPageId)
}

/** Returns to the page that the visitor came from. If the closed page was his first one, he gets to the home page. */
export function closeDialog(site: ViewerSite, isExit = false): void {
  const options = site.$model.SiteMembersAspect.dialogOptions ?? {}
  const type = options.dialogType as DialogType | undefined
  if (isExit && type)
    reportMembers(site, 'SITE_MEMBER_EXIT_DIALOG', { context: reportNames[type] ?? dialogNodes[type]?.id })
  tellGivenUp(site, options)
  site.setNextNavigationForSM(null)
  site.setDialogOptions(null)
  const homePage = site.$read(mainPageId)
  if (!site.$read(isPrimaryPageAllowed) && isPageAllowed(site.$read, homePage))
    return site.$call('navigateTo', { pageId: homePage })
  // The address may already name the closed page, so the current page is opened again. If it is protected, like the home
  // page, its dialog comes again.
  site.$call('navigateTo', { ...pageOnly(site.$read(currentNavigationInfo)), shouldDisableScrollToTop: true })
}

export function closeWelcome(site: ViewerSite, isExit = false): void {
  closeDialog(site, isExit)
  const domain = (site.$read(currentUrl).hostname ?? '').replace(/^www/, '')
  for (const path of new Set([site.$read(mainPagePath) || '/', '/'])) {
    site.$call('deleteCookie', { name: 'sm_ef', domain, path })
    site.$call('deleteCookie', { name: 'sm_ef', path })
  }
}

/** Opens the member's profile page, if the site has one. */
export function goToProfile(site: ViewerSite): void {
  closeWelcome(site)
  const application = Number(site.$read(appsByDefinitionId, MEMBER_INFO)?.applicationId)
  const isProfile = (id: string): boolean => {
    const page = site.$read(data.document_data, id)
    return Boolean(application) && page?.['tpaApplicationId'] === application && page['tpaPageId'] === 'member_info'
  }
  const pageId = site.$read(allPageIds).find(isProfile)
  if (pageId) site.$call('navigateTo', { pageId })
}
