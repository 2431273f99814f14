// What packages tell applications and site code about the site: the current page, the session, the applications.

import { siteMemberOf } from '../../features/siteWorker/siteMember'
import { toQueryString } from '../../helpers/addresses/address'
import { applicationOfType } from '../../helpers/addresses/platformApps'
import { parseSiteUrl } from '../../helpers/addresses/siteAddress'
import { blogAppPartNames } from '../../helpers/blogParts'
import { rareSettings } from '../../helpers/rareSettings'
import { own } from '../../helpers/records'
import type { ApplicationEntry, DataItem, NavigationInfo, SiteLanguage } from '../../page/records'
import { hexSha256 } from '../utilities'
import type { Operations, SiteData } from './siteData'

const page = (site: SiteData): Operations => {
  // An unknown page gives an empty object, so the fields can be read without a check.
  const itemOf = (id: string): Partial<DataItem> => site['getDataByQuery'](id) ?? {}
  const title = (): string | undefined => itemOf(site['getPrimaryPageId']())['title']
  // Builds the address of the place that `info` describes, either on the published site or, before
  // publication, on a substitute address.
  const addressOf = (info: NavigationInfo): string => {
    const base = site['getPublicBaseUrl']()
    const { pageId = '', tpaInnerRoute, queryParams, routerDefinition } = info
    // A router needs the complete information. For other pages, only the fields that matter are
    // passed, with the title from the page's item.
    const wanted = routerDefinition
      ? info
      : { pageId, title: itemOf(pageId)['title'], ...(tpaInnerRoute && { tpaInnerRoute }), queryParams }
    // Only an explicit false means unpublished. If the model or the field is missing, the site
    // counts as published.
    if (site['documentServicesModel']?.isPublished !== false) return site['getPageUrl'](wanted, undefined, base, false)
    // A page titled 'Blog' with the inner route 'post/1' gives '/Blog/post/1'. Without an inner
    // route nothing is added.
    const inner = tpaInnerRoute ? `/${String(itemOf(pageId)['title']).replace(' ', '-')}/${tpaInnerRoute}` : ''
    return rareSettings.unpublishedSite + inner + toQueryString(site['getQueryParams']())
  }
  return {
    getPageDataForRmi() {
      const { descriptionSEO = '', metaKeywordsSEO = '' } = itemOf(site['getPrimaryPageId']())
      return {
        currentNavigationInfo: site['getRootNavigationInfo'](),
        currentUrlPageTitle: title(),
        currentPageSEODescription: descriptionSEO,
        currentPageSEOKeywords: metaKeywordsSEO,
      }
    },
    // Describes the current place, or the one in `given`. With `isFromAddress`, the browser's
    // address is parsed instead and `given` is ignored.
    getNavigationDataForRgi(isFromAddress: boolean, given?: NavigationInfo) {
      const { host, full } = site['currentUrl']
      // The slash at the end is removed, so callers can append a path that begins with one.
      const baseUrl = site['getPublicBaseUrl']()?.replace(/\/$/, '')
      const info: NavigationInfo = isFromAddress
        ? (parseSiteUrl(site['getResolvedSiteData'](), full) ?? {})
        : (given ?? site['getRootNavigationInfo']() ?? {})
      // An address that can't be parsed leaves the page id undefined here. Otherwise the primary
      // page stands in for a missing id.
      const currentPageId = isFromAddress ? info.pageId : (given?.pageId ?? site['getPrimaryPageId']())
      const { tpaInnerRoute, routerDefinition } = info
      const currentPageFullUrl = isFromAddress ? full : addressOf({ ...info, pageId: currentPageId })
      return { tpaInnerRoute, routerDefinition, currentPageId, host, baseUrl, currentPageFullUrl }
    },
    // Both parts are needed. If either is missing, the page counts as having no router data.
    getRouterDataForRgi(id: string) {
      const { routerDefinition, routerPublicData: routerData } = site['getExistingRootNavigationInfo'](id) ?? {}
      return routerData && routerDefinition ? { routerData, routerDefinition } : undefined
    },
    /** Services for comments tell the articles of the older blog apart by this. */
    getUniquePageId(id: string) {
      // All drafts share one fixed id, whatever the page contains.
      if (site['currentUrl'].query?.draft === 'true') return hexSha256('editor')
      const items = Object.values<DataItem>(site['pagesData'][id]?.data?.document_data ?? {})
      // The part that shows a single article leads to its data in `quvapps`, where the second
      // element identifies the article. The site id goes into the hash too, so equal article ids
      // on two sites give different results.
      const part = items.find(item => item['appPartName'] === blogAppPartNames.SINGLE_POST)
      const post = part && own(site['quvapps']?.blog as Record<string, unknown[]> | undefined, part.id)
      return post ? site['getHash'](site['siteId'], 'blog', post[1]) : undefined
    },
  }
}

const applications = (site: SiteData): Operations => {
  const all = (): ApplicationEntry[] => Object.values(site['getClientSpecMap']() ?? {})
  // Instances that were renewed while the page is open, by application id. Undefined if there are
  // none.
  const renewed = (): Record<string, string> | undefined =>
    site['siteAspectsData']?.dynamicClientSpecMap?.globalData?.appInstanceMap
  return {
    getAppInstance: renewed,
    getSMToken: () =>
      (applicationOfType(site['getClientSpecMap'](), 'sitemembers') as { smtoken?: string } | undefined)?.smtoken,
    // Passes on just these two fields, not the rest of what is known about the member.
    getSMbySiteExtensionInstanceForRgi() {
      const { uid, permissions } = siteMemberOf(site['getClientSpecMap']() ?? {})
      return { uid, permissions }
    },
    // Keyed by `appDefinitionId`, so of several entries with the same one the last remains. A
    // renewed instance takes precedence over the one in the client spec map.
    getAppsDataForRgi: () =>
      Object.fromEntries(
        all().map(({ appDefinitionId, applicationId, instance, instanceId, type }) => [
          appDefinitionId,
          {
            appDefinitionId,
            applicationId,
            instance: own(renewed(), String(applicationId)) ?? instance,
            instanceId,
            type,
          },
        ]),
      ),
    /** The settings of a widget from an application's studio, as its maker has set them. */
    getAppStudioWidgetProperties(id: string) {
      const items = Object.values<DataItem>(site['pagesData'].masterPage?.data?.document_data ?? {})
      // The item stores the root component as a reference: the id 'comp1' matches '#comp1'.
      const widget = items.find(({ type, rootCompId }) => type === 'WidgetDescriptor' && rootCompId === `#${id}`)
      const schemas: { structure?: Record<string, { allOf?: Schema[] }> }[] =
        widget?.['widgetApi']?.propertiesSchemas ?? []
      // Takes the first property of each schema and merges its `allOf` parts, later ones winning.
      // A property `size` with the parts {$ref: '#number'} and {default: '12'} gives {size: 12}.
      return Object.fromEntries(
        schemas.flatMap(({ structure = {} }) =>
          Object.entries(structure)
            .slice(0, 1)
            .map(([name, { allOf = [] }]) => [name, defaultOf(Object.assign({}, ...allOf))]),
        ),
      )
    },
  }
}

interface Schema {
  $ref?: string
  type?: string
  default?: unknown
}
/**
 * Converts a default to the kind that its schema names. `$ref` takes precedence over `type`,
 * without its first character: '#number' becomes 'number'.
 */
function defaultOf({ $ref, type, default: given }: Schema): unknown {
  const kind = $ref?.slice(1) ?? type
  // Without this line, a number without a default would become NaN and a boolean would become
  // false.
  if (given === undefined) return undefined
  if (kind === 'number' || kind === 'integer') return Number(given)
  // The text 'false' has to give false, which a plain conversion with Boolean wouldn't do.
  if (kind === 'boolean') return given === true || given === 'true'
  return given
}

const visit = (site: SiteData): Operations => ({
  // Deleted languages are left out before counting, so a site whose languages are all deleted
  // isn't enabled. The status itself isn't passed on.
  getMultilingualInfoForRgi() {
    const shown = (site['getSiteLanguages']() as (SiteLanguage & { status?: string; isPrimaryLanguage: boolean })[])
      .filter(({ status }) => status !== 'Deleted')
      .map(({ name, locale, languageCode, countryCode, isPrimaryLanguage }) => ({
        name,
        locale,
        languageCode,
        countryCode,
        isPrimaryLanguage,
      }))
    const currentLanguageCode = site['getCurrentLanguageCode']() ?? ''
    return { currentLanguageCode, siteLanguages: shown, isEnabled: shown.length > 0 }
  },
  getSessionInfoForRgi: () => ({ svSession: site['getSvSession']() }),
  getSiteRevisionForRgi: () => site['getSiteRevision'](),
  getRegionalSettingsForRgi() {
    // Without site properties, the three fields are undefined instead of causing an error.
    const { languageCode: language, sitePropertiesInfo: { locale, currency, timeZone: timezone } = {} as any } =
      site['rendererModel']
    // Outside a browser there may be no `navigator`, and the result is then null.
    const browserLocale = typeof navigator === 'undefined' ? null : navigator.language
    return { language, locale, currency, timezone, browserLocale }
  },
  // Viewer mode takes the revision from the public model, or 0 if there is none. Otherwise the
  // document services know the current one.
  getSiteRevision: () =>
    site['isViewerMode']()
      ? (site['publicModel']?.siteRevision ?? 0)
      : site['getDocumentServicesModelProperty']('revision'),
  getDocumentServicesModelProperty: name => site['documentServicesModel']?.[name],
  // The parameter only has to be present, its value doesn't matter.
  isApplicationStudio: () => 'applicationStudio' in (site['currentUrl'].query ?? {}),
  getCTToken: () => site['getSessionInfoProp']('ctToken'),
  setCTToken: token => site['setSessionInfoProp']('ctToken', token),
  // An empty token is treated like a missing one, so callers receive a text in either case.
  getHubSecurityToken: () => site['getSessionInfoProp']('hs') || 'NO_HS',
  setHubSecurityToken: token => site['setSessionInfoProp']('hs', token),
  // The parts are joined with slashes before hashing, so their order matters: 's', 'blog' and 'p'
  // are hashed as 's/blog/p'.
  getHash: (...parts: unknown[]) => hexSha256(parts.join('/')),
  getOrigin: () => `${site['currentUrl'].protocol}//${site['currentUrl'].host}`,
  // Cuts the origin out of the main page's address, which leaves the path and whatever follows it.
  getMainPagePath: () => site['getMainPageUrl']().replace(site['getOrigin'](), ''),
  // Without a known location for skins, the result is undefined rather than a broken address.
  getStaticThemeUrlWeb() {
    const skins = site['serviceTopology']?.scriptsLocationMap?.skins
    return skins && `${skins}/images/wysiwyg/core/themes`
  },
  getSiteMediaToken: () => `APP ${site['rendererModel'].siteMediaToken}`,
  getMediaAuthToken: () => `APP ${site['rendererModel'].mediaAuthToken}`,
  // The page number and id are asked for at the time of the call, while the two start times are
  // read from the record as stored.
  getPerformanceBiData() {
    const { pageLoadStart, networkPageLoadStart } = site['biData']
    const [pageNumber, pageId] = [site['biData'].getPageNumber(), site['biData'].getPageId()]
    return { pageNumber, pageId, pageUrl: site['getCurrentUrl'](), pageLoadStart, networkPageLoadStart }
  },
})

export const siteCodeFacts = (site: SiteData): Operations => ({ ...page(site), ...applications(site), ...visit(site) })
