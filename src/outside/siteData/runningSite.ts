// The site record of the page that the visitor sees, for the layout functions of external packages. Whatever changes
// while the page is open is read from the viewer each time.
import { groupBy, mapValues } from 'es-toolkit'
import { layoutOfElement } from '../../features/pageLayout'
import type { DataMapName, Read } from '../../model-runtime'
import { dataMapNames } from '../../model-runtime/constants'
import type { DataItem } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { memberDetails } from '../../view-model/site/memberDetails'
import { effectiveRenderFlags, hasReducedMotion } from '../../view-model/site/renderFlags'
import { bannerHeight, screenSize } from '../../view-model/site/screen'
import { currentNavigationInfo, popupPageId, primaryPage, primaryPageId, siteWidth } from '../../view-model/site/site'
import { drawnPageIds, nodesByPage } from '../../view-model/structure/pageNodes'
import { type Operations, SiteData } from './siteData'

const MASTER = 'masterPage'

/**
 * An unknown map name gives null and isn't passed on to the lookup.
 */
const itemIn = ($: Read, query: string, map: DataMapName = 'document_data'): DataItem | null =>
  dataMapNames.includes(map) ? itemOf($, map, query) : null

/**
 * Each function reads from the viewer when it is called, so packages can keep a reference to it
 * and still get current values.
 */
const operations = ({ $read, $model }: ViewerSite): Operations => ({
  isMobileView: () => $model.isMobileView,
  getPrimaryPageId: () => $read(primaryPageId),
  getCurrentUrlPageId: () => $read(primaryPageId),
  // Without a popup the result is null, not undefined.
  getCurrentPopupId: () => $read(popupPageId) ?? null,
  // The popup has the current navigation information. Any other id, the master page included, gets
  // that of the primary page.
  getExistingRootNavigationInfo: id => $read(id === $read(popupPageId) ? currentNavigationInfo : primaryPage),
  // An item is found on any page, so the page id isn't needed.
  getDataByQuery: (query, _pageId, map) => itemIn($read, query, map),
  // Uses the same lookup as `getDataByQuery`, so the search isn't limited to the master page.
  getMasterPageDataByQuery: (query, map) => itemIn($read, query, map),
  getNonPageItemZoomData: () => $model.NonPageItemZoomAspect?.nonPageItemZoom?.image,
  getSiteMemberDetails: () => $read(memberDetails),
  getScreenSize: () => $read(screenSize),
  getSiteWidth: () => $read(siteWidth),
  getQuvTopAdHeight: () => $read(bannerHeight),
  getRequestedLayoutMechanism: () => $read(layoutMechanism),
  getLayoutFunc: layoutOfElement,
})

/** The shown pages in the form in which the service stores them. */
function pagesOf({ $read, $model }: ViewerSite): object {
  // The model keeps items by map, but the service wants them by page first. An item 'a' of
  // `document_data` with the page id 'p1' ends up in p1.data.document_data.a. Items without a page
  // id belong to the master page.
  const byPage = mapValues($model.data, items =>
    groupBy(Object.values(items), ({ metaData }: DataItem): string => String(metaData?.['pageId'] ?? MASTER)),
  )
  // Both views get the same nodes, so packages find the shown structure whichever one they ask
  // for.
  const pageOf = (id: string) => {
    const nodes = $read(nodesByPage, id)
    // Every map of the model is present on each page, if need be empty, so packages can read from
    // it without a check.
    const data = mapValues(byPage, items => Object.fromEntries((items[id] ?? []).map(item => [item.id, item])))
    return { structure: { DESKTOP: nodes, MOBILE: nodes }, data }
  }
  return Object.fromEntries($read(drawnPageIds).map(id => [id, pageOf(id)]))
}

/**
 * Fills in only the view that is shown. Without a layout aspect, each page still has its entry,
 * but the anchors in it are undefined.
 */
function anchorsOf(viewer: ViewerSite): object {
  const site = sharedBy(viewer.$read, 'LayoutAspect')?.siteOf(viewer)
  const view = viewer.$model.isMobileView ? 'MOBILE' : 'DESKTOP'
  return Object.fromEntries(viewer.$read(drawnPageIds).map(id => [id, { [view]: site?.anchors(id) }]))
}

/**
 * These become properties that are computed at each access. `pagesData` in particular is built
 * anew every time, so code that needs it repeatedly should hold on to the result. Pages added to
 * it are lost, whereas the items in it are those of the model.
 */
const live = (viewer: ViewerSite): Record<string, () => unknown> => ({
  currentUrl: () => viewer.$model.currentUrl,
  rendererModel: () => viewer.$model.rendererModel,
  renderFlags: () => viewer.$read(effectiveRenderFlags),
  prefersReducedMotion: () => viewer.$read(hasReducedMotion),
  pagesData: () => pagesOf(viewer),
  pagesDataRaw: () => ({ pagesData: pagesOf(viewer) }),
  anchorsMap: () => anchorsOf(viewer),
})

export const runningSite = kept((viewer: ViewerSite): SiteData => {
  const { publicModel, documentServicesModel, rendererModel, serviceTopology, requestModel, currentUrl } = viewer.$model
  // These are the values at the time of creation. Those that can change while the page is open are
  // replaced below by live properties.
  const site = new SiteData({
    publicModel,
    documentServicesModel,
    rendererModel,
    siteHeader: { userId: rendererModel.userId },
    serviceTopology,
    requestModel,
    currentUrl,
    quvBiSession: viewer.$model.quvBiSession ?? {},
    urlFormatModel: rendererModel.urlFormatModel,
    renderFlags: { ...viewer.$read(effectiveRenderFlags) },
    routers: rendererModel.routers,
    ssr: { shouldRenderPage: true, aspectsComponentStructures: {} },
  })
  // Must come after the constructor, so that the functions that read from the viewer take the
  // place of those with the same name in the record.
  Object.assign(site, operations(viewer), { tpasRenderedInSsr: {} })
  // The number changes as the visitor moves through the site, so it is read at each call.
  site['biData'].getPageNumber = () => viewer.$model.biAspect.pageNumber
  for (const [name, get] of Object.entries(live(viewer))) {
    // Packages may put something else in its place.
    const set = (value: unknown): void => void Object.defineProperty(site, name, { value, writable: true })
    // Replaces the plain value from the constructor. The property has to stay configurable,
    // because `set` redefines it: after an assignment it holds the given value and no longer
    // follows the viewer.
    Object.defineProperty(site, name, { get, set, enumerable: true, configurable: true })
  }
  return site
})
