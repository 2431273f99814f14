// What the layout functions of external packages can ask about the site. They ask about the running site, or about a
// site record that they have created themselves.
import { isOpenExperiment } from '../../helpers/addresses/site'
import type { LayoutMechanism } from '../../layout/baseStyle'
import type { ComponentInLayout } from '../../layout/layouter'
import type { StructureNode } from '../../page/records'
import { mechanismOf } from '../../view-model/site/layoutSettings'
import type { SiteData } from '../siteData/siteData'

type Api = Record<string, any>

const queries: Record<string, 'dataQuery' | 'designQuery' | 'propertyQuery'> = {
  document_data: 'dataQuery',
  design_data: 'designQuery',
  component_properties: 'propertyQuery',
}

export const apiOf = ({ site, measures }: Pick<ComponentInLayout, 'site' | 'measures'>): Api => ({
  measureMap: measures,
  measure: (act: () => unknown) => act(),
  mutate: (act: () => unknown) => act(),
  isMesh: site.mechanism === 'mesh',
  getLayoutMechanism: () => site.mechanism,
  isExperimentOpen: site.isOpen,
  isMobileView: () => site.isMobileView,
  isMobileDevice: () => site.isMobileDevice,
  getViewMode: () => (site.isMobileView ? 'MOBILE' : 'DESKTOP'),
  siteWidth: site.siteWidth,
  getSiteWidth: () => site.siteWidth,
  siteX: site.siteX,
  getSiteX: () => site.siteX,
  getScreenWidth: () => measures.width['screen'],
  devicePixelRatio: measures.devicePixelRatio,
  getQuvTopAdHeight: () => site.bannerHeight,
  getPrimaryPageId: () => site.primaryPageId,
  getCurrentUrlPageId: () => site.primaryPageId,
  getMasterPageLayoutSettings: () => site.settings,
  MASTER_PAGE_ID: 'masterPage',
  QUV_ADS_ID: 'QUV_ADS',
  /** Finds an item on any page, so the page id is not needed. */
  getDataByQuery(query: string, _pageId?: string, map = 'document_data') {
    const field = Object.hasOwn(queries, map) ? queries[map] : undefined
    return field ? site.item({ id: '', componentType: '', [field]: query } as StructureNode, field) : null
  },
})

export const mechanismOfSite = (site: SiteData): LayoutMechanism =>
  mechanismOf(
    site['getRequestedLayoutMechanism']() ?? site['renderFlags']?.layoutMechanism,
    isOpenExperiment({ rendererModel: site['rendererModel'] }, 'sv_meshLayout') &&
      Boolean(site['browserFlags']().cssGridSupported),
    () => site['getMasterPageLayoutSettings']().mechanism ?? (site['getSiteMeshReadyFallbackFlag']() && 'mesh'),
  )

interface Host {
  getSiteData(): SiteData
  getAllRenderedRootIds(): readonly string[]
  isSiteBusyIncludingTransition(): boolean
  measure?(act: () => unknown): unknown
  mutate?(act: () => unknown): unknown
}

/** Everything that the site record offers, and in addition what only layout functions need. */
export function layoutAPI(host: Host): Api {
  const site = host.getSiteData()
  const isExperimentOpen = (name: string): boolean => isOpenExperiment({ rendererModel: site['rendererModel'] }, name)
  const getLayoutMechanism = () => mechanismOfSite(site)
  const live = (read: () => unknown, set?: (value: unknown) => void): PropertyDescriptor => ({
    get: read,
    enumerable: true,
    ...(set && { set }),
  })
  const now = (value: unknown): PropertyDescriptor => ({ value, enumerable: true, writable: true })
  return Object.create(site, {
    measure: now(host.measure ?? ((act: () => unknown) => act())),
    mutate: now(host.mutate ?? ((act: () => unknown) => act())),
    getAllRenderedRootIds: now(host.getAllRenderedRootIds),
    isSiteBusyIncludingTransition: now(host.isSiteBusyIncludingTransition),
    isMesh: now(getLayoutMechanism() === 'mesh'),
    getLayoutMechanism: now(getLayoutMechanism),
    isExperimentOpen: now(isExperimentOpen),
    measureMap: live(
      () => site['measureMap'],
      value => void (site['measureMap'] = value),
    ),
    isMobileZoomed: live(() => site['mobile'].isZoomed()),
    devicePixelRatio: live(() => site['mobile'].getDevicePixelRatio()),
    siteWidth: live(() => site['getSiteWidth']()),
    siteX: live(() => site['getSiteX']()),
    pageMinHeight: live(() => site['getPageMinHeight']()),
    primaryPageBackground: live(
      () =>
        site['getDataByQuery'](site['getPrimaryPageId']())?.pageBackgrounds?.[
          site['isMobileView']() ? 'mobile' : 'desktop'
        ] ?? {},
    ),
    documentType: now(site['rendererModel']?.siteInfo?.documentType),
    loadImage: now(site['imageLoader'].loadImage),
    getZoomedImageId: now(
      () =>
        site['getExistingRootNavigationInfo'](site['getFocusedRootId']())?.pageItemId ??
        site['getNonPageItemZoomData']()?.id,
    ),
    getZoomedImageCompData: now((query: string) => site['getNonPageItemZoomData']() ?? site['getDataByQuery'](query)),
  }) as Api
}
