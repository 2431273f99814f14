// What the layout functions of external packages can ask about the site. They ask about the running site, or about a
// site record that they have created themselves.
import { isOpenExperiment } from '../../helpers/addresses/site'
import type { ComponentInLayout, LayoutSite } from '../../layout/layouter'
import { drawnPageIds } from '../../view-model/structure/pageNodes'
import { runningSite } from '../siteData/runningSite'
import type { SiteData } from '../siteData/siteData'
import { getMenuById, type MenuSite } from '../siteMenu'
import { viewer } from '../viewer'
import { mechanismOfSite } from './mechanism'

type Api = Record<string, any>

interface Host {
  getSiteData(): SiteData
  getAllRenderedRootIds(): readonly string[]
  isSiteBusyIncludingTransition(): boolean
  measure?(act: () => unknown): unknown
  mutate?(act: () => unknown): unknown
}

/** Loads the pictures that layout functions hand over during a run. Those that aren't in the window come after it. */
function loaderOf({ imageLoader }: SiteData): SiteData['imageLoader'] {
  let isPlanned = false
  const loadImage = (image: unknown): void => {
    imageLoader.loadImage(image)
    if (isPlanned) return
    isPlanned = true
    queueMicrotask(() => {
      isPlanned = false
      void imageLoader.loadAllImages()
    })
  }
  return { ...imageLoader, loadImage }
}

/** Everything that the site record offers, and in addition what only layout functions need. */
export function layoutAPI(host: Host): Api {
  const site = host.getSiteData()
  const imageLoader = loaderOf(site)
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
    imageLoader: now(imageLoader),
    loadImage: now(imageLoader.loadImage),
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
