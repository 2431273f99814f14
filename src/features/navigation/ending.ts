// The end of a navigation: the last page leaves, the focus and the place on the page follow, and who waits hears of it.
import { markNew } from '../../componentsCore/lateClicks'
import { nextTask } from '../../frames/nextTask'
import { TOP } from '../../helpers/look/belowWindow'
import { own } from '../../helpers/records'
import { whenShown } from '../../helpers/visitor/whenShown'
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { primaryPageId } from '../../view-model/site/site'
import { anchorCompId } from '../anchors'
import { hasArrived } from './arrival'
import { drawRest } from './firstWindow'
import { forgetPages } from './leftPages'
import { moveFocus } from './pageFocus'
import { changePages } from './transition'

/** The name under which the visitor's wait for a page is reported. */
export const INTERACTION = 'page-navigation'

const pageElement = (site: ViewerSite): HTMLElement | null | undefined =>
  site.$read(windowObject)?.document.getElementById(site.$read(primaryPageId) ?? '')

/** The visitor's click may have been meant for what stood here before. */
export function markPageNew(site: ViewerSite): void {
  const page = pageElement(site)
  if (page) markNew(page)
}

/** The page that was drawn last. The visitor sees it until the next one is there, whatever that waits for. */
export const lastArrived = kept(() => ({ pageId: undefined as string | undefined }))

/** Starts the transition once the new page is drawn. */
export async function arrive(site: ViewerSite): Promise<void> {
  // The layout comes in a microtask of its own. Before it, the page may be too short for the place where it opens.
  await Promise.resolve()
  await Promise.resolve()
  if (!site.$read(hasArrived)) return
  site.$read(lastArrived).pageId = site.$read(primaryPageId)
  pageElement(site)?.style.removeProperty('visibility')
  markPageNew(site)
  // The report tells how long the visitor waited for the page. The transition doesn't count.
  site.$call('interactionEnded', INTERACTION)
  site.$call('reportPageNavigationDone', site.$model.navigationInfos.primaryPage?.pageId)
  const left = site.$model.NavigationBaseAspect.dyingPrimaryPageInfo?.pageId
  let isAtOnce = true
  changePages(site, isInUse => endTransition(site, isInUse, isAtOnce))
  isAtOnce = false
  void drawRest(site).then(() => left && forgetPages(site, left))
}

function endTransition(site: ViewerSite, isInUse: boolean, isAtOnce: boolean): void {
  const { primaryPage } = site.$model.navigationInfos
  const isHidden = isAtOnce && hideLastPage(site)
  site.$runInBatch(() => {
    if (!isHidden) site.setDyingPrimaryPageInfo(null)
    site.setIsDuringTransition(false)
  })
  moveFocus(site, primaryPage?.restoreFocusTo)
  // Who reads the next page already, or types there, stays where he is.
  endNavigation(site, isInUse ? {} : primaryPage, true)
}

/**
 * Without an animation, the next page's first frame needn't wait until the last page is taken apart: that is only hidden
 * first. False if there is nothing to hide: the last page may be the next one, at another address.
 */
function hideLastPage(site: ViewerSite): boolean {
  const left = site.$model.NavigationBaseAspect.dyingPrimaryPageInfo
  const isSame = left?.pageId === site.$read(primaryPageId)
  const page = isSame ? null : site.$read(windowObject)?.document.getElementById(left?.pageId ?? '')
  if (!page) return false
  page.style.display = 'none'
  whenShown(async () => {
    await nextTask()
    if (site.$model.NavigationBaseAspect.dyingPrimaryPageInfo === left) site.setDyingPrimaryPageInfo(null)
  })
  return true
}

/** Called when the page or popup is shown. Scrolls to the requested place. */
export function endNavigation(
  site: ViewerSite,
  { pageId, isPopup, restoreScrollTo, anchorData }: NavigationInfo = {},
  isNewPage = false,
): void {
  site.setNavigationInteractedStarted(false)
  const isDrawn = own(site.$model.ComponentsRenderAspect.compRefs, pageId)
  // These wait for the layout, which also runs in a microtask. Before it, a new page or popup may be too short to scroll
  // to that place.
  if (restoreScrollTo !== undefined) queueMicrotask(() => site.$call('returnToPlace', restoreScrollTo))
  // A first page that was closed is drawn only now. So is a popup with data that has yet to come. This waits for the place.
  else if (anchorData && anchorData !== TOP && !isDrawn)
    site.$call('setCompToScrollTo', anchorCompId(site.$read, anchorData))
  else if (anchorData && isPopup) queueMicrotask(() => site.$call('scrollToAnchor', anchorData))
  else if (anchorData) site.$call('scrollToAnchor', anchorData, isNewPage)
  if (!isNewPage) site.$call('interactionEnded', INTERACTION)
  site.$call('runNavigationCallbacks')
}
