// Applications send the visitor to pages, anchors and components, and scroll the page.

import type { Refusal } from '../../../frames/protocol'
import type { LinkData, LinkType } from '../../../helpers/addresses/linkData'
import { renderLink } from '../../../helpers/addresses/links'
import { openWindow } from '../../../helpers/addresses/safeAddress'
import { getSiteUrl } from '../../../helpers/addresses/siteAddress'
import { TOP } from '../../../helpers/look/belowWindow'
import { own } from '../../../helpers/records'
import type { NavigationInfo } from '../../../page/records'
import { windowObject } from '../../../view-model/input/browser'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { resolvedSiteData } from '../../../view-model/site/addresses'
import { allPageIds } from '../../../view-model/site/pages'
import { currentNavigationInfo, primaryPageId } from '../../../view-model/site/site'
import { pageAnchors, pageTopAnchor } from '../../../view-model/structure/anchors'
import { compData } from '../../../view-model/structure/component'
import { FRAMES } from '../../../view-model/structure/componentTypes'
import { structure } from '../../../view-model/structure/structure'
import { isSeen } from '../frame'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

/**
 * With no id given the message quotes an empty name, as in `Page id "" was not found.`
 */
const noPage = (pageId = ''): Refusal => refusal(`Page id "${pageId}" was not found.`)
/**
 * Takes off the first "#" only, so "#c1" becomes "c1". A missing reference becomes an empty
 * string, which goTo takes as no anchor.
 */
const idOf = (reference: unknown): string => String(reference ?? '').replace('#', '')

/**
 * Names that stand for a place on the page rather than a component. goToAnchor looks here first,
 * so they work on each page and need no entry in the structure.
 */
const specialAnchors: Readonly<Record<string, string>> = {
  PAGE_TOP_ANCHOR: TOP,
  SCROLL_TO_TOP: TOP,
  SCROLL_TO_BOTTOM: 'SCROLL_TO_BOTTOM',
}
/** Scrolls to an anchor of a page, which is named by its component. */
function goToAnchor(site: ViewerSite, compId: string | undefined, pageId: string | undefined): Refusal | undefined {
  // An anchor is optional for navigateToPage, so its absence is no refusal: there is simply
  // nothing to scroll to.
  if (!compId) return undefined
  const item = site.$read(structure, compId) && compData(compId, site.$read)
  // A component counts only if its metadata names the given page. One of the master page is
  // refused here, unlike in navigateToComponent.
  const anchor = own(specialAnchors, compId) ?? (item?.metaData?.['pageId'] === pageId ? item?.id : undefined)
  if (!anchor) return refusal(`anchor with id "${compId}" was not found on the current page.`)
  site.$call('scrollToAnchor', anchor)
  return undefined
}

/**
 * Made for spreading: unless the transition is unwanted, the navigation gets no `transition` key
 * at all.
 */
const withoutTransition = (isWanted: boolean | undefined): NavigationInfo => (isWanted ? { transition: 'none' } : {})

/** Goes to a page, or to a place on it. */
function goTo(site: ViewerSite, pageId: string, anchorData: string): Refusal | undefined {
  // A place on the current page or on the master page needs no navigation, only scrolling. Without
  // an anchor even a link to the current page goes on to navigateTo.
  if (anchorData && [site.$read(primaryPageId), 'masterPage'].includes(pageId)) {
    site.$call('scrollToAnchor', anchorData)
    return undefined
  }
  if (!site.$read(allPageIds).includes(pageId)) return noPage(pageId)
  // Spreading an empty string adds nothing, so `anchorData` is left out when there is no anchor.
  site.$call('navigateTo', { pageId, ...(anchorData && { anchorData }) })
  return undefined
}

/** What follows from a link. Its references are ids, because it comes from a frame. */
const links: Partial<Record<LinkType, (site: ViewerSite, link: Readonly<Record<string, any>>) => Refusal | void>> = {
  // Navigates by address, not by page id, so the list of pages isn't consulted and nothing is
  // refused.
  DynamicPageLink(site, link) {
    const { routerId, innerRoute, queryParams, anchorDataId } = link
    const address = getSiteUrl(site.$read(resolvedSiteData), { routerId, innerRoute, queryParams })
    site.$call('navigateTo', { href: address, ...(anchorDataId && { anchorData: idOf(anchorDataId) }) })
  },
  // Only the page is required. Without an anchor this ends like a PageLink, because idOf gives an
  // empty string.
  AnchorLink: (site, { pageId, anchorDataId }) =>
    pageId ? goTo(site, idOf(pageId), idOf(anchorDataId)) : refusal('missing pageId property for AnchorLink'),
  PageLink: (site, { pageId }) =>
    pageId ? goTo(site, idOf(pageId), '') : refusal('missing pageId property for PageLink'),
  DocumentLink: open,
  WhatsAppLink: open,
  PhoneLink: open,
  EmailLink: open,
}
/**
 * Being a function declaration, it is hoisted and can stand in the table above. Without a window
 * or an address it does nothing, and no refusal is returned.
 */
function open(site: ViewerSite, link: Readonly<Record<string, any>>): void {
  const { href } = renderLink(link as LinkData, site.$read(resolvedSiteData), site.$read(currentNavigationInfo))
  const window = site.$read(windowObject)
  if (window && href) openWindow(window, href, '_self')
}

export const ways = {
  // A missing link is looked up as "undefined", which finds no handler, so `link!` is never
  // reached without a link. Unknown types are ignored without a refusal.
  navigateTo: ({ site, data: { link } }) =>
    own(links as Record<string, (typeof links)['PageLink']>, String(link?.['type']))?.(site, link!),

  navigateToPage({ site, way, data: { pageId = '', anchorId, noTransition } }) {
    if (pageId === site.$read(primaryPageId)) return goToAnchor(site, anchorId, pageId)
    if (!site.$read(allPageIds).includes(pageId)) return noPage(pageId)
    // `way` is spread last, so its fields win over those built here.
    site.$call('navigateTo', {
      pageId,
      ...withoutTransition(noTransition),
      ...(anchorId && { anchorData: anchorId }),
      ...way,
    })
    // By now the navigation has been requested, so a refusal here concerns the anchor alone.
    return goToAnchor(site, anchorId, pageId)
  },
  navigateToAnchor: ({ site, data: { anchorId } }) => goToAnchor(site, anchorId, site.$read(primaryPageId)),

  navigateToComponent({ site, way, data: { compId = '', pageId, noPageTransition } }) {
    const { $read } = site
    const { componentType, metaData } = $read(structure, compId) ?? {}
    if (componentType === `${FRAMES}.TPAGluedWidget`) return refusal('Navigation to glued widget not supported.')
    const currentPageId = $read(currentNavigationInfo)?.pageId
    // Without a page id the current page is meant, and nothing is navigated.
    const isOther = pageId !== undefined && pageId !== currentPageId
    if (isOther && !$read(allPageIds).includes(pageId)) return noPage(pageId)

    // Components of the master page count as being on whichever page is asked for.
    const isThere = [pageId ?? currentPageId, 'masterPage'].includes(metaData?.pageId)
    // The target is set before the navigation is called, and only if the component belongs there.
    // A valid page is still visited when it lacks the component, and the refusal follows.
    if (isThere) site.$call('setCompToScrollTo', compId)
    if (isOther) site.$call('navigateTo', { pageId, ...withoutTransition(noPageTransition), ...way })
    if (isThere) return undefined
    return refusal(
      pageId === undefined
        ? `Current page does not contain the component id "${compId}".`
        : `Page id "${pageId}" does not contain the component id "${compId}".`,
    )
  },

  getCurrentPageAnchors({ site: { $read } }) {
    // The top of the page comes first in the answer, under an id made from the page's: for page
    // "c1" it is built from "TOP_PAGE_c1".
    const top = pageTopAnchor($read, `TOP_PAGE_${$read(primaryPageId)}`)
    return [top, ...$read(pageAnchors)].map(({ compId, name }) => ({ id: compId, title: name }))
  },

  // Frames of pages that were left don't scroll the one that the visitor sees.
  scrollBy: ({ site, frame, data: { x = 0, y = 0 } }) =>
    new Promise(resolve => {
      // The promise resolves in both branches, so an application that awaits the answer isn't left
      // waiting when its frame isn't seen.
      if (isSeen(site.$read, frame)) site.$call('scrollSiteBy', x, y, () => resolve(undefined))
      else resolve(undefined)
    }),
  scrollTo: ({ site, frame, data: { x = 0, y = 0, scrollAnimation } }) =>
    new Promise(resolve => {
      const onComplete = (): void => resolve(undefined)
      if (!isSeen(site.$read, frame)) onComplete()
      else if (scrollAnimation) site.$call('animatedScrollTo', { x, y }, { onComplete })
      else site.$call('scrollSiteTo', x, y, onComplete)
    }),
} satisfies Partial<AppHandlers>
