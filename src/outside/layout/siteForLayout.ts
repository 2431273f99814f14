// Creates a site record from the data that comes with a rendered page. With it, the page can be laid out before its
// page documents have loaded.
import { own } from '../../helpers/records'
import { removeHash } from '../../view-model/data/referenceFields'
import { SiteData } from '../siteData'

type LayoutData = Record<string, any>

const modelFields = [
  'documentServicesModel',
  'publicModel',
  'rendererModel',
  'serviceTopology',
  'requestModel',
  'quvBiSession',
  'currentUrl',
  'ssr',
  'urlFormatModel',
  'renderFlags',
]

/** The pages by id. The server puts the structure it rendered under `DESKTOP`, even if it rendered the mobile view. */
function pagesOf({ displayedPagesData = {}, isMobileView }: LayoutData, isWarmup: boolean): LayoutData {
  if (!isWarmup || !isMobileView) return displayedPagesData
  const inBothViews = ({ structure, ...page }: LayoutData) => ({
    ...page,
    structure: { DESKTOP: structure['DESKTOP'], MOBILE: structure['DESKTOP'] },
  })
  return Object.fromEntries(Object.entries<LayoutData>(displayedPagesData).map(([id, page]) => [id, inBothViews(page)]))
}

export function createSiteData(
  layoutData: LayoutData,
  _dependencies?: unknown,
  isWarmup = false,
  prefersReducedMotion = false,
): SiteData {
  const pagesData = pagesOf(layoutData, isWarmup)
  const given = modelFields.filter(name => layoutData[name] !== undefined).map(name => [name, layoutData[name]])
  const site = new SiteData({ ...Object.fromEntries(given), pagesData })
  const itemOf = (pageId: string, map: string, id: string): unknown =>
    own(own(pagesData[pageId]?.data, map) as LayoutData, id)
  Object.assign(site, {
    prefersReducedMotion,
    pagesDataRaw: { pagesData },
    tpasRenderedInSsr: {},
    resolvedDataMaps: undefined,
    anchorsMap: layoutData['anchorsMap'] ?? {},
    isMobileView: () => Boolean(layoutData['isMobileView']),
    getNonPageItemZoomData: () => layoutData['getNonPageItemZoomData']?.image,
    getSiteMemberDetails: () => layoutData['siteMemberDetails'],
    getMasterPageDataByQuery: (query: string, map = 'document_data') =>
      itemOf('masterPage', map, removeHash(query)) ?? null,
    /** Looks for the item on the given page first, then on the displayed pages, then on all others. */
    getDataByQuery(query: string, pageId = 'masterPage', map = 'document_data') {
      const id = removeHash(query)
      for (const page of [pageId, ...site['getAllPossiblyRenderedRoots'](), ...Object.keys(pagesData)]) {
        const item = itemOf(page, map, id)
        if (item) return item
      }
      return own(layoutData['pagesDataItemsMap'], id) ?? null
    },
    _browserFlags: { ...site['_browserFlags'], ...layoutData['browserFlags'] },
  })
  site['biData'].getPageNumber = () => site['quvBiSession'].pn
  const { primaryPageNavigationInfo } = layoutData
  if (primaryPageNavigationInfo) site['setRootNavigationInfo'](primaryPageNavigationInfo, true)
  return site
}
