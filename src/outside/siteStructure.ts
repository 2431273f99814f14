// Lists the pages, address prefixes, apps and popups of a site, for site code and for apps.
import { type FormatSource, pageUriSeoOf } from '../helpers/addresses/pages'
import type { PageItem } from '../helpers/addresses/site'
import { own } from '../helpers/records'
import type { ApplicationEntry, ClientSpecMap, RouterRecord } from '../page/records'

interface PageEntry {
  name: string | undefined
  id: string
  type: 'static' | 'template'
  /**
   * Missing if the page has no address, or one that begins with 'blank' while includeBlankUrl is
   * off.
   */
  url?: string
  applicationId?: string
  tpaPageId?: string
  prefix?: string
  /**
   * Present only on the main page. The key is absent elsewhere, not false.
   */
  isMainPage?: true
}
interface Routers {
  configMap?: Record<string, RouterRecord>
}
interface PagesOptions {
  isExcluded?: (pageId: string) => boolean
  mainPageId: string
  routers?: Routers | undefined
  applications: ClientSpecMap
  includeBlankUrl?: boolean
  includeAppsHiddenPages?: boolean
  urlFormatModel?: FormatSource['urlFormatModel']
}

const SITE_CODE = 'quv-code'

interface PageRouter {
  prefix: string
  id: string
  type: 'router' | 'dynamicPages'
}

/** The router of each page that a router can show. If there are several for a page, the last one counts. */
function routersByPage(routers: Routers | undefined): Map<string, PageRouter> {
  // A later router replaces the value for a page, but a Map keeps the key at its first place, so
  // the order of the prefixes does not change.
  const byPage = new Map<string, PageRouter>()
  for (const [id, { prefix, appDefinitionId, pages }] of Object.entries(routers?.configMap ?? {})) {
    const type = appDefinitionId === SITE_CODE ? 'router' : 'dynamicPages'
    for (const pageId of Object.values(pages)) byPage.set(pageId, { prefix, id, type })
  }
  return byPage
}

/**
 * An application without widgets has no main section. One widget is enough if it has a page, is
 * published by either flag and is not hidden.
 */
export const hasMainSection = ({ widgets }: Pick<ApplicationEntry, 'widgets'>): boolean =>
  Object.values(widgets ?? {}).some(widget => {
    const isPublished = widget.published || (widget as { dorvoEditorPublished?: boolean }).dorvoEditorPublished
    return widget.appPage && isPublished && !widget.appPage.hidden
  })

export function getPages(items: readonly PageItem[], options: PagesOptions): PageEntry[] {
  const byPage = routersByPage(options.routers)
  return items
    .filter(item => !options.isExcluded?.(item.id))
    .flatMap(item => {
      const { pageUriSEO, tpaApplicationId, appInnerID, tpaPageId, id, title } = item
      // An id of 0 counts as none, so appInnerID is used then.
      const appId = tpaApplicationId || appInnerID
      // If the application is not in the table, the page is still listed as a template, but
      // without an applicationId.
      const app = appId ? (own(options.applications, String(appId)) as ApplicationEntry | undefined) : undefined
      // Applies to tpaApplicationId alone: a page that has just an appInnerID stays even if its
      // application has no main section. The empty list makes flatMap drop the page.
      if (tpaApplicationId && app && !hasMainSection(app) && !options.includeAppsHiddenPages) return []
      const router = byPage.get(id)
      // 'blank-1' gives no url by default, and '/blank-1' with includeBlankUrl unless the format
      // model names another address.
      const hasUrl = pageUriSEO && (options.includeBlankUrl || !pageUriSEO.startsWith('blank'))
      return [
        {
          name: title,
          id,
          type: appId || router ? ('template' as const) : ('static' as const),
          ...(hasUrl && { url: `/${pageUriSeoOf({ pageId: id, pageUriSEO }, options.urlFormatModel)}` }),
          ...(app && { applicationId: app.appDefinitionId }),
          ...(appId && tpaPageId && { tpaPageId }),
          ...(router && { prefix: router.prefix }),
          ...(id === options.mainPageId && { isMainPage: true as const }),
        },
      ]
    })
}

/**
 * Applications of other types, such as 'siteextension', are left out.
 */
export const getApps = (applications: ClientSpecMap) =>
  Object.values(applications)
    .filter((app): app is ApplicationEntry => app.type === 'public' || app.type === 'quvapps')
    .map(app => ({ name: app.appDefinitionName, applicationId: app.appDefinitionId }))

/**
 * Gives one entry for each page with a router, not for each router: two pages of 'blog' give
 * '/blog' twice, and a router without pages gives nothing.
 */
export const getRouterPrefixes = (routers: Routers | undefined) =>
  [...routersByPage(routers).values()].map(({ prefix, id, type }) => ({ name: prefix, type, id, prefix: `/${prefix}` }))

/**
 * Expects the result of getPages. The prefix is undefined for a page that got no url there.
 */
export const getAppPrefixes = (pages: readonly PageEntry[]) =>
  pages
    .filter(({ applicationId }) => applicationId)
    .map(({ name, url, applicationId }) => ({ name, type: 'app', prefix: url, applicationId }))

export const getLightboxes = (items: readonly PageItem[]) =>
  items.filter(({ isPopup }) => isPopup).map(({ title, id }) => ({ name: title, id }))
