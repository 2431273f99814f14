// From a link to the page and the place to which it leads.
import { decoded } from '../../helpers/addresses/address'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { TOP } from '../../helpers/look/belowWindow'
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
  const info: NavigationInfo | null = address ? parseSiteUrl(site.$read(resolvedSiteData), address) : { ...given }
  if (!info) return undefined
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
  // A link to an anchor keeps the inner page that an application shows, and the query with which the visitor has come.
  const { primaryPage, popupPage } = site.$model.navigationInfos
  const shown = [primaryPage, popupPage].find(open => open?.pageId === info.pageId)
  const { tpaInnerRoute, queryParams } = (link.anchorData && !info.tpaInnerRoute && shown) || {}
  const window = site.$read(windowObject)
  return {
    ...rest,
    ...(!address && isKeepingRoots && { isKeepingRoots }),
    isPopup,
    navigationTime: Date.now(),
    ...(tpaInnerRoute && { tpaInnerRoute }),
    ...(queryParams && { queryParams: { ...queryParams, ...info.queryParams } }),
    ...(queryParams?.['appSectionParams'] && { hasAppSectionParams: true }),
    ...(link.pageItemAdditionalData ? { pageItemAdditionalData: link.pageItemAdditionalData } : {}),
    ...(link.shouldDisableScrollToTop && {
      shouldDisableScrollToTop: true,
      ...(window && { leftAt: placeToRemember(window) }),
    }),
    ...(anchor && !keepsPlace && { anchorData: anchor }),
    ...(fragment && { fragment }),
  }
}
