// Functions for addresses and page lists, as external packages call them. These packages pass either a whole site
// record or the result of its `getResolvedSiteData`.
import { joinURL } from '../helpers/addresses/address'
import * as pages from '../helpers/addresses/pages'
import { siteExtension } from '../helpers/addresses/platformApps'
import { carriedEnding, carriedNames } from '../helpers/addresses/queryWhitelist'
import type { PageItem, ResolvedSiteData, UrlOptions } from '../helpers/addresses/site'
import * as siteAddress from '../helpers/addresses/siteAddress'
import type {
  ClientSpecMap,
  NavigationInfo,
  PageList,
  ParsedUrl,
  RendererModel,
  ServiceTopology,
} from '../page/records'
import { addSiteExtensionsApps, hasQuvCode } from './codeApps'
import { ensureUrlFormatModel, getMasterPageURLs, getPageJsonFileNameFromUrl, getPageURLs } from './pageFiles'
import type { SiteData } from './siteData'
import * as structure from './siteStructure'

export type AnySite = SiteData | ResolvedSiteData
/**
 * A record that has the method is asked for its resolved data. One without it counts as resolved
 * already and comes back as the same object, so calling this twice on resolved data changes
 * nothing.
 */
export const getResolvedSiteData = (site: AnySite): ResolvedSiteData =>
  (site as Partial<SiteData>)['getResolvedSiteData']?.() ?? site

export const quvUrlParser = {
  parseUrl: (site: AnySite, address: string | ParsedUrl) =>
    siteAddress.parseSiteUrl(getResolvedSiteData(site), address),
  // Packages pass these by position, so a new parameter may only go to the end. An empty `baseUrl`
  // is treated like a missing one and its key is left out, while `urlMapping` is passed on even
  // when it is `undefined`.
  getUrl: (
    site: AnySite,
    page: NavigationInfo,
    forceAddPageInfo = false,
    cleanQuery = false,
    baseUrl?: string,
    urlMapping?: UrlOptions['urlMapping'],
    excludedQueryKeys: readonly string[] = [],
    ignorePageUriSeo = false,
  ): string =>
    siteAddress.getSiteUrl(getResolvedSiteData(site), page, {
      forceAddPageInfo,
      cleanQuery,
      urlMapping,
      excludedQueryKeys,
      ignorePageUriSeo,
      ...(baseUrl && { baseUrl }),
    }),
  normalizeProtocolForSameSite: (site: AnySite, address: string): string =>
    siteAddress.normalizeProtocolForSameSite(getResolvedSiteData(site), address),
  utils: { getResolvedSiteData, queryParamsWhitelist: { names: carriedNames, matchers: [carriedEnding] } },
}

export const pagesUrlUtils = {
  ensureUrlFormatModel,
  // The page list may be missing at either level and then counts as empty. The format is read from
  // the outer model, not from `rendererModel`.
  getMapFromPageUriSeoToPageId: (model: {
    rendererModel?: RendererModel
    urlFormatModel: RendererModel['urlFormatModel']
  }) => pages.pageIdsBySegment(model.rendererModel?.pageList?.pages ?? [], model.urlFormatModel),
  getPageURLs,
  getMasterPageURLs,
  // The first page with the id decides. An unknown id and a page without a file name both give an
  // empty text, so callers can't tell the two apart.
  getPageJsonFileName: ({ pages: list }: PageList, id: string): string =>
    list.find(({ pageId }) => pageId === id)?.pageJsonFileName ?? '',
  getMasterPageJsonFileName: ({ masterPageJsonFileName }: PageList): string => masterPageJsonFileName ?? '',
  getPageJsonFileNameFromUrl,
  getJsonUrlFromJsonFileName: pages.getJsonUrlFromJsonFileName,
}

/**
 * Taken from the function itself, so that the parameters below follow when its options change.
 */
type PagesOptions = Parameters<typeof structure.getPages>[1]
export const siteStructureUtils = {
  // The options are spread last and would win over the named parameters. The `Pick` lets callers
  // set just the two flags, and so keeps `isExcluded` and the others from being replaced by
  // accident.
  getPages: (
    items: readonly PageItem[],
    isExcluded: (id: string) => boolean,
    mainPageId: string,
    routers: PagesOptions['routers'],
    applications: ClientSpecMap,
    options?: Pick<PagesOptions, 'includeBlankUrl' | 'includeAppsHiddenPages'>,
  ) => structure.getPages(items, { isExcluded, mainPageId, routers, applications, ...options }),
  getApps: structure.getApps,
  getRouterPrefixes: structure.getRouterPrefixes,
  getAppPrefixes: structure.getAppPrefixes,
  // An id without an item is dropped, since `flatMap` flattens the empty list away. For the ids
  // `a` and `b` with an item for `a` alone, one item is handed on.
  getLightboxes: (ids: readonly string[], itemOf: (id: string) => PageItem | undefined) =>
    structure.getLightboxes(ids.flatMap(id => itemOf(id) ?? [])),
  clientSpecMap: { hasMainSection: structure.hasMainSection },
}

export const platformAppsUtils = {
  joinURL,
  hasQuvCode,
  widgetTypes: { POPUP: 'Popup', PAGE: 'Page', MASTER_PAGE: 'masterPage', APPLICATION: 'Application' },
  // Callers get `null` where there is no such application, never `undefined`.
  getSiteExtensionAppDataIfExist: (applications: ClientSpecMap) => siteExtension(applications) ?? null,
  // Packages speak of `versions.dataBinding`, our function of `dataBindingVersion`. A missing or
  // empty version leaves the key out altogether.
  addSiteExtensionsApps: (
    applications: ClientSpecMap,
    serviceTopology: ServiceTopology,
    versions: { dataBinding?: string } | undefined,
    rendererModel: RendererModel,
  ) =>
    addSiteExtensionsApps(applications, {
      serviceTopology,
      rendererModel,
      ...(versions?.dataBinding && { dataBindingVersion: versions.dataBinding }),
    }),
}
