// The functions of a site record that return items, the theme and styles. Also stores values for external packages.
import { own } from '../../helpers/records'
import { DALFactory, PAGE_DATA_DATA_TYPES } from '../dataAccess'
import { getDataByQuery } from './dataResolver'
import type { Operations, SiteData } from './siteData'

const MASTER = 'masterPage'
const DOCUMENT = 'document_data'

/**
 * The functions call each other through `site` and not directly. If a record replaces one of them,
 * as the running site does with `getDataByQuery`, those that build on it follow.
 */
const items = (site: SiteData): Operations => {
  // `pick` chooses the place of a value with the pointer functions, and the data access then reads
  // the value there.
  const get = (pick: (pointers: any) => any) =>
    DALFactory.getInstance(site).get(pick(DALFactory.getPointersInstance(site)))
  // Hands over the primary page and the popup along with the page id. Without a page id and a map,
  // it asks for document data of the master page.
  const resolveData = (query: unknown, pageId = MASTER, map = DOCUMENT) =>
    getDataByQuery(
      { pagesData: site['pagesData'] },
      [site['getPrimaryPageId'](), site['getCurrentPopupId']()],
      pageId,
      map,
      query,
    )
  const settings = (name: string) => () => site['getMasterPageDataByQuery'](MASTER)?.[name] ?? {}
  return {
    resolveData,
    getDataByQuery: resolveData,
    getMasterPageDataByQuery: (query, map = DOCUMENT) =>
      getDataByQuery({ pagesData: site['pagesData'] }, [], MASTER, map, query),
    findDataOnMasterPageByPredicate: accepts =>
      Object.values(site['pagesData'].masterPage?.data?.[DOCUMENT] ?? {}).find(accepts),
    // An empty path means the same as none: the whole page.
    getPageData: (id, path) =>
      get(({ page, getInnerPointer }) => {
        const pointer = page.getPagePointer(id)
        return path?.length ? getInnerPointer(pointer, path) : pointer
      }),
    getMasterPageData: path => site['getPageData'](MASTER, path),
    // Callers pass the name of the map, but the pointers need the key under which
    // PAGE_DATA_DATA_TYPES lists that name, so it is looked up backwards.
    getPageDataMap: (id, map) =>
      get(({ data }) =>
        data.getPageDataMap(
          Object.keys(PAGE_DATA_DATA_TYPES).find(type => PAGE_DATA_DATA_TYPES[type] === map),
          id,
        ),
      ),
    getMasterPageLayoutSettings: settings('layoutSettings'),
    getMasterPageStyleSettings: settings('styleSettings'),
    // Settings without a value are left out rather than returned as undefined. Spreading the
    // result over other settings then leaves theirs alone, while a quality of 0 is kept.
    getGlobalImageQuality() {
      const { quality, unsharpMask } = site['getDataByQuery']('IMAGE_QUALITY') ?? {}
      return { ...(quality !== undefined && { quality }), ...(unsharpMask !== undefined && { unsharpMask }) }
    },
    getPageUsedFonts: id => site['getDataByQuery'](id)?.usedFonts,
    // Changes the stored item itself, so later readers of that item see the fonts. An unknown id
    // is ignored.
    setPageUsedFonts(id, fonts) {
      const item = site['pagesData'].masterPage?.data?.[DOCUMENT]?.[id]
      if (item) item.usedFonts = fonts
    },
  }
}

const theme = (site: SiteData): Operations => {
  // The number after the underscore is the index in the theme: 'color_11' gives entry 11. A name
  // without an underscore becomes NaN and finds nothing.
  const entry = (map: 'getColorsMap' | 'getFontsMap', name: string): string | undefined =>
    site[map]()?.[Number(name.split('_')[1])]
  const stylesOf = (pageId: string) => site['pagesData'][pageId]?.data?.theme_data ?? {}
  return {
    getGeneralTheme: () =>
      DALFactory.getInstance(site).get(DALFactory.getPointersInstance(site)['general'].getSiteThemeDataItem()),
    getColorsMap: () => site['getGeneralTheme']()?.color,
    getFontsMap: () => site['getGeneralTheme']()?.font,
    // A value that isn't a theme color comes back unchanged, so callers can pass '#ff0000' as well
    // as 'color_11'. `getFont` has no such fallback.
    getColor: name => entry('getColorsMap', name) || name,
    getFont: name => entry('getFontsMap', name),
    // Callers get a copy, so they can change the styles without touching the page.
    getAllStylesFromPage: pageId => structuredClone(stylesOf(pageId)),
    // The roots come as master page, page, popup and are merged in reverse. If a style id exists
    // on several of them, the master page wins, then the page.
    getAllStylesFromPossiblyRenderedRoots: () =>
      structuredClone(Object.assign({}, ...site['getAllPossiblyRenderedRoots']().map(stylesOf).reverse())),
  }
}

const stores = (site: SiteData): Operations => ({
  // Creates the map on the first request and stores it, so that callers can write into it and find
  // their entries again.
  getClonedDataItemsIdsMap: key => (site['clonedDataItemsIdsMap'][key] ??= {}),
  getGhostStructureData: () => site['ghostStructureData'],
  removeGhostStructureData(id) {
    if (own(site['ghostStructureData'], id)) delete site['ghostStructureData'][id]
  },
  // Stored by text first and then by component. Registering the same component again replaces its
  // structure.
  registerMediaRichTextInnerComponent: (textId, id, structureInfo) =>
    void ((site['mediaRichTextInnerComponents'][textId] ??= {})[id] = { id, structureInfo }),
  getMediaRichTextInnerComponents: textId => site['mediaRichTextInnerComponents'][textId],
  clearMediaRichTextInnerComponents: textId => void delete site['mediaRichTextInnerComponents'][textId],
  registerLayoutFunc: (key, layout) => void site['layoutFunctions'].set(key, layout),
  getLayoutFunc: key => site['layoutFunctions'].get(key),
  // Removing the picture from the loader also releases a batch that waits for it.
  onImageUnmount(id) {
    delete site['imageCssCache'][id]
    site['imageLoader'].removeImage(id)
  },
  getNonPageItemZoomData: () => site['siteAspectsData'].nonPageItemZoom?.globalData?.image,
  getSiteMemberDetails: () => site['siteAspectsData'].siteMembers?.globalData?.memberDetails,
})

export const lookups = (site: SiteData): Operations => ({ ...items(site), ...theme(site), ...stores(site) })
