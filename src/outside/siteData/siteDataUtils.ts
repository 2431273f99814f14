// Functions that read or change a site record from outside.
import { isDynamicPage, isPageItem } from '../../helpers/addresses/pages'
import { isAlike } from '../../model-runtime'
import { DALFactory } from '../dataAccess'
import type { SiteData } from './siteData'

type Key = string | number
const read = (site: SiteData, ...path: Key[]): any => DALFactory.getInstance(site).getByPath(path)
/**
 * The value comes before the path, because the path is a rest parameter and has to be last.
 */
const write = (site: SiteData, value: unknown, ...path: Key[]): void =>
  DALFactory.getInstance(site).setByPath(path, value)
/**
 * Creates a reader for one store. Without a key it returns the whole store, otherwise one entry.
 * The comparison is with undefined, so an empty string is still looked up as a key.
 */
const field = (name: string) => (site: SiteData, key?: string) =>
  key === undefined ? read(site, name) : read(site, name, key)

export const siteDataUtils = {
  incrementQuvappsRenderCounter(site: SiteData, name: string, counter = 'general'): void {
    // A counter that does not exist yet starts at 0, so two calls for 'blog' give { general: 2 }.
    write(site, (read(site, 'quvappsRenderCounters', name, counter) ?? 0) + 1, 'quvappsRenderCounters', name, counter)
  },
  /** Sets the current page or popup. An open popup stays open when the page changes, except with `isReset`. */
  setRootNavigationInfo(site: SiteData, info: Record<string, any>, isReset?: boolean): void {
    const pageId = info['pageId'] as string
    const isPopup = site['isPopupPage'](pageId)
    // Pages of a router get their additional data plus a running index, for example 'a0' and then
    // 'a1', so repeated visits can be told apart. The value is written into the caller's `info`
    // before that object is stored.
    if (isDynamicPage(site['getRouters'](true), pageId)) {
      const index = read(site, 'dynamicPages', 'routersRendererIndex') ?? 0
      info['routersRendererIndex'] = `${info['pageAdditionalData']}${index}`
      write(site, index + 1, 'dynamicPages', 'routersRendererIndex')
    }
    // A popup does not replace the info of the master page, which stays that of the primary page.
    const roots = { [pageId]: info, ...(!isPopup && { masterPage: info }) }
    // The computed key comes last, so a reset that opens a popup clears the old popup and still
    // sets the new one.
    const ids = { ...(isReset && { popupPage: null }), [isPopup ? 'popupPage' : 'primaryPage']: pageId }
    write(site, { ...read(site, '_currentRootInfos'), ...roots }, '_currentRootInfos')
    write(site, { ...read(site, '_currentPageIds'), ...ids }, '_currentPageIds')
  },
  isMobileStructureExists(site: SiteData): boolean {
    const page = DALFactory.getPointersInstance(site)['page'].getPagePointer('masterPage')
    // Without a pointer to the master page the answer is true. The structure is checked only if
    // there is one.
    return !page || Boolean(read(site, 'pagesData', 'masterPage', 'structure', 'MOBILE'))
  },
  getBrowserFlag: field('_browserFlags'),
  getSvgString: (site: SiteData, id: string) => read(site, 'svgShapes', id, 'content'),
  getSvgInfo: (site: SiteData, id: string) => read(site, 'svgShapes', id, 'info'),
  setSvgShapeStore: (site: SiteData, id: string, shape: unknown) => write(site, shape, 'svgShapes', id),
  getMediaStore: field('mediaStore'),
  isEditingMode: (site: SiteData): boolean => read(site, 'renderFlags', 'componentViewMode') === 'editor',
  isQuvAdsAllowed: (site: SiteData): boolean => Boolean(read(site, 'renderFlags', 'isQuvAdsAllowed')),
  isHeaderFixedPosition(site: SiteData): boolean {
    const { components } = DALFactory.getPointersInstance(site) as Record<string, any>
    // The header is looked up for the current view mode, so the answer can differ between desktop
    // and mobile. A header without a layout gives false.
    const header = components?.['getHeader'](site['getViewMode']())
    return Boolean(DALFactory.getInstance(site).get(header)?.layout?.fixedPosition)
  },
  getMapFromPageUriSeoToPageId: field('mapFromPageUriSeoToPageId'),
  getRequestModel: field('requestModel'),
  getRendererModel: field('rendererModel'),
  setCustomUrlMapping: (site: SiteData, segment: string, item: unknown) =>
    write(site, item, 'customUrlMapping', segment),
  getAllPageIds: (site: SiteData): string[] =>
    Object.entries(read(site, 'pagesData', 'masterPage', 'data', 'document_data') ?? {})
      .filter(([, item]) => isPageItem(item as Parameters<typeof isPageItem>[0]))
      .map(([id]) => id),
  updateScreenSize(site: SiteData, size: object): void {
    // Merges the new size into the known one, so { width: 1000 } keeps the known height. Nothing
    // is written if the result is alike.
    const known = read(site, 'screenSize')
    if (!isAlike({ ...known, ...size }, known)) write(site, { ...known, ...size }, 'screenSize')
  },
  // The store starts as a plain object without `has`, and until it is replaced by one that has it,
  // the result is undefined instead of false.
  isPageLoaded: (site: SiteData, pageId: string): boolean | undefined => site['resolvedDataMaps']?.has?.(pageId),
}
