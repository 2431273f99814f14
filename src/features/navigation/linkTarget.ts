// From a link to the page and the place to which it leads.
import { pickBy } from 'es-toolkit'
import { decoded, parseUrl } from '../../helpers/addresses/address'
import { parseSiteUrl, withItsQuery } from '../../helpers/addresses/siteAddress'
import { TOP } from '../../helpers/look/belowWindow'
import { isFilled } from '../../helpers/records'
import type { DataItem, NavigationInfo } from '../../page/records'
import { placeToRemember } from '../../place/remembered'
import { data } from '../../view-model/data/data'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { resolvedSiteData } from '../../view-model/site/addresses'
import { currentNavigationInfo, primaryPageId } from '../../view-model/site/site'
import { anchorCompId } from '../anchors'
import type { LinkRecord } from '.'

/** The place on a page that its address names. In the older address format the fragment names the page. */
const fragmentOf = (address: string | null | undefined): string | undefined =>
  /^[^#]*#(?!!)(.+)/.exec(address ?? '')?.[1]

/** The navigation for a link. Undefined if the site has no such page. */
export function targetOf(site: ViewerSite, link: LinkRecord): NavigationInfo | undefined {
  const { href, noUrlChangeAttr, target, isKeepingRoots, compId, ...given } = link
  const address = noUrlChangeAttr || href
  const facts = site.$read(resolvedSiteData)
  const found: NavigationInfo | null = address ? parseSiteUrl(facts, address) : { ...given }
  if (!found) return undefined
  const info = address ? withItsQuery(facts, address, found) : found
  const pageOf = (id: string | undefined): DataItem | undefined => site.$read(data.document_data, id)
  const page = pageOf(info.pageId)
  if (info.pageId && !page) return undefined

  const root = site.$read(currentNavigationInfo)
  const isPopup = link.isPopup ?? Boolean(page?.['isPopup'])
  const isLeavingPopup = Boolean(pageOf(root?.pageId)?.['isPopup']) && !isPopup
  const isLeavingZoom = Boolean(root?.imageZoom) && !info.imageZoom
  // The page behind it stays where it was. Another page opens at its top.
  const isBehind = target !== '_self' && info.pageId === site.$read(primaryPageId)
  const fragment = fragmentOf(href)
  const place = fragment && fragment !== 'top' ? decoded(fragment) : TOP
  const isHere = info.pageId === root?.pageId
  const named = isHere && link.anchorData ? anchorCompId(site.$read, link.anchorData, compId) : link.anchorData
  const anchor = named ?? (info.imageZoom || isPopup ? undefined : place)
  const keepsPlace =
    (isBehind && (isLeavingPopup || isLeavingZoom)) || (anchor === TOP && link.shouldDisableScrollToTop)
  const { anchorData: _, ...rest } = info
  const window = site.$read(windowObject)
  return {
    ...rest,
    ...(!address && isKeepingRoots && { isKeepingRoots }),
    isPopup,
    navigationTime: Date.now(),
    ...(link.anchorData && !info.tpaInnerRoute && keptOn(site, info)),
    ...(link.pageItemAdditionalData ? { pageItemAdditionalData: link.pageItemAdditionalData } : {}),
    ...(link.shouldDisableScrollToTop && {
      shouldDisableScrollToTop: true,
      ...(window && { leftAt: placeToRemember(window) }),
    }),
    ...(anchor && !keepsPlace && { anchorData: anchor }),
    ...(fragment && { fragment }),
  }
}

/** A link to a place on an open page keeps what an application shows there, and what the address still has of its query. */
function keptOn({ $model, $read }: ViewerSite, { pageId, queryParams }: NavigationInfo): Partial<NavigationInfo> {
  const { primaryPage, popupPage } = $model.navigationInfos
  const open = [primaryPage, popupPage].find(page => page?.pageId === pageId)
  const { query } = parseUrl($read(windowObject)?.location.href ?? '')
  const kept = pickBy(open?.queryParams ?? {}, (_, name) => Object.hasOwn(query, name))
  return {
    ...(open?.tpaInnerRoute && { tpaInnerRoute: open.tpaInnerRoute }),
    ...(isFilled(kept) && { queryParams: { ...kept, ...queryParams } }),
    ...(kept['appSectionParams'] && { hasAppSectionParams: true }),
  }
}
