// The functions of a site record about addresses, the hosting service, apps, and the visitor's session.
import { omit, once } from 'es-toolkit'
import { getBaseUrlWithPath } from '../../helpers/addresses/address'
import { urlFormatOf } from '../../helpers/addresses/pages'
import type { PageItem, ResolvedSiteData } from '../../helpers/addresses/site'
import { getPageUrl } from '../../helpers/addresses/siteAddress'
import { siteFactsOf } from '../../helpers/addresses/siteFacts'
import { getMediaFullStaticUrl } from '../../helpers/pictures'
import type { ClientSpecMapEntry, NavigationInfo } from '../../page/records'
import { getAppPrefixes, getLightboxes, getPages, getRouterPrefixes } from '../siteStructure'
import type { Operations, SiteData } from './siteData'

/** The editor's preview has no public address, so we use the first parts of the one with which it began. */
const base = (site: SiteData): Operations => {
  // The address is worked out at the first call, not while the record is being put together,
  // because isSiteHistoryEndpoint belongs to another group of functions. After that, once keeps
  // the result, so a later change of currentUrl doesn't move the base.
  const inPreview = once(() => getBaseUrlWithPath(site['currentUrl'], site['isSiteHistoryEndpoint']() ? 8 : 7))
  return { getExternalBaseUrl: () => site['publicModel']?.externalBaseUrl ?? inPreview() }
}

const pages = (site: SiteData): Operations => ({
  /** Collects the data that our functions for addresses and links need. */
  getResolvedSiteData(): ResolvedSiteData {
    const ids: string[] = site['getAllPageIds']()
    // The master page joins the ids only for this lookup. allPageIds below gets the list without
    // it, so code that loops over the pages doesn't meet the master page there.
    const items = [...ids, 'masterPage'].map(id => [id, site['getDataByQuery'](id) as PageItem])
    // Most values are read now, so the result is a snapshot. getMetaSiteId and getCustomUrlMapping
    // are handed over as functions and read the record only when they are called.
    return {
      ...siteFactsOf({
        rendererModel: { ...site['rendererModel'], urlFormatModel: site['urlFormatModel'], routers: site['routers'] },
        serviceTopology: site['serviceTopology'],
        externalBaseUrl: site['getExternalBaseUrl'](),
        unicodeExternalBaseUrl: site['getUnicodeExternalBaseUrl'](),
      }),
      isViewerMode: site['isViewerMode'](),
      isFeedbackEndpoint: site['isFeedbackEndpoint'](),
      isSiteHistoryEndpoint: site['isSiteHistoryEndpoint'](),
      publicBaseUrl: site['getPublicBaseUrl'](),
      primaryPageId: site['getPrimaryPageId']() ?? undefined,
      currentUrlPageId: site['getPrimaryPageId']() ?? undefined,
      mainPageId: site['getMainPageId'](),
      currentUrl: site['currentUrl'],
      allPageIds: ids,
      pagesDataItemsMap: Object.fromEntries(items),
      mapFromPageUriSeoToPageId: site['mapFromPageUriSeoToPageId'],
      pageResponseForUrl: site['pageResponseForUrl'],
      rootNavigationInfo: site['getRootNavigationInfo'](),
      cookie: site['getCookie'](),
      isPermalink: site['isPermalink'],
      getMetaSiteId: site['getMetaSiteId'],
      getCustomUrlMapping: site['getCustomUrlMapping'],
    }
  },
  getUrlFormat: () => urlFormatOf({ urlFormatModel: site['urlFormatModel'] }),
  isUsingUrlFormat: format => site['getUrlFormat']() === format,
  getPageUrl(
    page: NavigationInfo,
    format?: NavigationInfo['format'],
    baseUrl?: string,
    cleanQuery = true,
    urlMapping?: never,
  ) {
    // A site that uses hashBang overrules the format that the caller asks for. On other sites a
    // missing format stays undefined and is left out below, so that a format already set in page
    // survives the spread.
    const wanted = site['isUsingUrlFormat']('hashBang') ? 'hashBang' : format
    const options = { forceAddPageInfo: false, cleanQuery, urlMapping, ...(baseUrl && { baseUrl }) }
    // Each call collects the site data again, which includes a lookup for every page. The address
    // therefore follows the current state, but building many addresses in a loop repeats that
    // work.
    return getPageUrl(site['getResolvedSiteData'](), { ...page, ...(wanted && { format: wanted }) }, options)
  },
  // The true only repeats the default of cleanQuery, to reach the last parameter. The custom
  // mapping is used only on request.
  getCurrentUrl: (format, baseUrl, usesMapping) =>
    site['getPageUrl'](
      site['getRootNavigationInfo'](),
      format,
      baseUrl,
      true,
      usesMapping ? site['getCustomUrlMapping']() : undefined,
    ),
  getMainPageUrl: (format, baseUrl) => site['getPageUrl']({ pageId: site['getMainPageId']() }, format, baseUrl),
  getForbiddenPageUriSEOs: () => site['urlFormatModel']?.forbiddenPageUriSEOs ?? {},
  isImageZoom: page => page.imageZoom,
  getUnicodeExternalBaseUrl: () => site['publicModel']?.unicodeExternalBaseUrl,
  getPublicBaseUrl() {
    const { documentServicesModel: editor } = site
    // With the editor's model present, an unpublished site gives an empty string and doesn't fall
    // back to the external base address.
    return editor ? (editor.isPublished ? editor.publicUrl : '') : site['getExternalBaseUrl']()
  },
  getDocumentLocation: () => site['currentUrl'],
  getCustomUrlMapping: () => site['customUrlMapping'],
  // Changes the shared mapping in place, so whoever got it from getCustomUrlMapping sees the new
  // entry too. The mapping object must already exist, and a second item for the same segment
  // replaces the first.
  setCustomUrlMapping: (segment, item) => void (site['customUrlMapping'][segment] = item),
  // omit returns a new object, so callers can't change the query of currentUrl through it.
  getQueryParams: () => omit(site['currentUrl'].query ?? {}, ['lightbox']),
})

/**
 * Maps the name of each generated function to the topology field that it returns. A new entry here
 * is enough to add such a function.
 */
const topologyFields = {
  getStaticMediaUrl: 'staticMediaUrl',
  getScriptsDomainUrl: 'scriptsDomainUrl',
  getStaticHTMLComponentUrl: 'staticHTMLComponentUrl',
  getStaticVideoUrl: 'staticVideoUrl',
  getStaticAudioUrl: 'staticAudioUrl',
  getAdaptiveVideoDomain: 'adaptiveVideoDomain',
  getStaticVideoHeadRequestUrl: 'staticVideoHeadRequestUrl',
}
/**
 * The generated functions read the topology when called, so it may be set after the record is
 * built. Without a topology they return undefined.
 */
const services = (site: SiteData): Operations => ({
  ...Object.fromEntries(
    Object.entries(topologyFields).map(([name, field]) => [name, () => site['getServiceTopologyProperty'](field)]),
  ),
  getServiceTopologyProperty: name => site['serviceTopology']?.[name],
  getMediaFullStaticUrl: path =>
    getMediaFullStaticUrl(
      site['getServiceTopologyProperty']('mediaRootUrl') ?? '',
      site['getStaticMediaUrl']() ?? '',
      path,
    ),
  getRendererModel: () => site['rendererModel'],
  getPublicModel: () => site['publicModel'],
  getSiteMetaData: () => site['rendererModel'].siteMetaData,
  getMetaSiteId: () => site['rendererModel'].metaSiteId,
  getRunningExperiments: () => site['rendererModel'].runningExperiments,
  getPremiumFeatures: () => site['rendererModel'].premiumFeatures,
  isPremiumDomain: () => Boolean(site['rendererModel'].premiumFeatures?.includes('HasDomain')),
  // Any single feature is enough: a list with one entry gives true, while an empty or missing list
  // gives false.
  isPremiumUser: () => Boolean(site['rendererModel'].premiumFeatures?.length),
  getUserId: () => site['siteHeader']?.userId,
  getCookie: () => site['requestModel']?.cookie,
})

const applications = (site: SiteData): Operations => {
  // Without a map of apps this is an empty list, so the search by type returns an empty array and
  // the search by definition id returns undefined.
  const all = (): ClientSpecMapEntry[] => Object.values(site['getClientSpecMap']() ?? {})
  return {
    getClientSpecMap: () => site['rendererModel']?.clientSpecMap,
    getClientSpecMapEntry: id => site['getClientSpecMap']()?.[id],
    getClientSpecMapEntriesByType: type => all().filter(app => app.type === type),
    getClientSpecMapEntryByAppDefinitionId: id =>
      all().find(app => 'appDefinitionId' in app && app.appDefinitionId === id),
    getSiteStructureForRmi() {
      const { routers = {} } = site
      const items = site['getPagesDataItems']().filter(Boolean) as PageItem[]
      // These entries serve both as the pages and as the source of the app prefixes, so changing
      // an option here affects both. The lightboxes are taken from the unfiltered items, since
      // popup pages are named to getPages as excluded.
      const entries = getPages(items, {
        isExcluded: site['isPopupPage'],
        mainPageId: site['getMainPageId'](),
        routers,
        applications: site['getClientSpecMap']() ?? {},
        includeBlankUrl: true,
        includeAppsHiddenPages: true,
        urlFormatModel: site['urlFormatModel'],
      })
      return {
        pages: entries,
        prefixes: [...getRouterPrefixes(routers), ...getAppPrefixes(entries)],
        lightboxes: getLightboxes(items),
      }
    },
  }
}

const session = (site: SiteData): Operations => ({
  getSessionInfoProp: name => site['publicModel']?.sessionInfo?.[name],
  setSessionInfoProp(name, value) {
    // Without a public model the value is silently dropped. Otherwise sessionInfo is created at
    // the first write.
    if (site['publicModel']) (site['publicModel'].sessionInfo ??= {})[name] = value
  },
  getSvSession: () => site['getSessionInfoProp']('svSession'),
  subSvSession(callback, isImmediate) {
    const known = site['getSvSession']()
    // An immediate subscriber is called even while the session is unknown, then with undefined. It
    // isn't queued, so it won't hear of the value later.
    if (known || isImmediate) callback(known)
    else site['_svQueue'].push(callback)
  },
  pubSvSession(value) {
    site['setSessionInfoProp']('svSession', value)
    // The value is stored before the callbacks run, so they can read it with getSvSession.
    // splice(0) empties the queue first, so each queued callback runs once, and one that is added
    // during the loop waits for the next publication.
    for (const callback of site['_svQueue'].splice(0)) callback(value)
  },
})

/**
 * Building the groups reads nothing from site. The functions find each other on it when called, so
 * by then it must carry all five groups. No name occurs in two groups, so their order doesn't
 * matter.
 */
export const addresses = (site: SiteData): Operations => ({
  ...base(site),
  ...pages(site),
  ...services(site),
  ...applications(site),
  ...session(site),
})
