// What the layout functions of external packages can ask about the site. They ask about the running site, or about a
// site record that they have created themselves.
import { isOpenExperiment } from '../../helpers/addresses/site'
import type { LayoutMechanism } from '../../layout/baseStyle'
import type { ComponentInLayout, LayoutSite } from '../../layout/layouter'
import { mechanismOf } from '../../view-model/site/layoutSettings'
import { drawnPageIds } from '../../view-model/structure/pageNodes'
import { runningSite } from '../siteData/runningSite'
import type { SiteData } from '../siteData/siteData'
import { getMenuById, type MenuSite } from '../siteMenu'
import { viewer } from '../viewer'

type Api = Record<string, any>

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

/** Loads the pictures that layout functions hand over during a run. Those that aren't in the window come after it. */
function loadImageOf({ imageLoader }: SiteData): (image: unknown) => void {
  let isPlanned = false
  return image => {
    imageLoader.loadImage(image)
    if (isPlanned) return
    isPlanned = true
    queueMicrotask(() => {
      isPlanned = false
      void imageLoader.loadAllImages()
    })
  }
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
    renderFixedPositionBackgrounds: now(site['renderFlags']?.renderFixedPositionBackgrounds),
    forceBI: now(site['forceBI']),
    showmobileview: now(site['showmobileview']),
    originalValuesMap: now(site['originalValuesMap'] ?? {}),
    /** What waits for the end of a resize, by picture. */
    imageResizeHandlers: now({}),
    loadImage: now(loadImageOf(site)),
    getMenuById: now((id: string) =>
      getMenuById(id, site as unknown as MenuSite, { includesHidden: true, rendersLinks: true }),
    ),
    getZoomedImageId: now(
      () =>
        site['getExistingRootNavigationInfo'](site['getFocusedRootId']())?.pageItemId ??
        site['getNonPageItemZoomData']()?.id,
    ),
    getZoomedImageCompData: now((query: string) => site['getNonPageItemZoomData']() ?? site['getDataByQuery'](query)),
  }) as Api
}

const apis = new WeakMap<LayoutSite, Api>()
/** What a layout function can ask while the viewer lays out the page. All functions of one run share it. */
export function apiOf({ site: run, measures }: Pick<ComponentInLayout, 'site' | 'measures'>): Api {
  const known = apis.get(run)
  if (known) return known
  const { $read } = viewer()!
  const site = $read(runningSite)
  site['measureMap'] = measures
  const api = layoutAPI({
    getSiteData: () => site,
    getAllRenderedRootIds: () => $read(drawnPageIds),
    isSiteBusyIncludingTransition: () => false,
  })
  apis.set(run, api)
  return api
}
