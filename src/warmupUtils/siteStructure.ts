// What site code and applications are told about the site: its pages, prefixes and popups.
import type { ApplicationEntry, ClientSpecMap, RouterRecord } from '../page/records'
import { own } from '../coreUtils/records'
import type { PageItem } from './site'

/**
 * Optional keys are left out of the object when they do not apply, so a test for the key's
 * presence works for prefix and isMainPage.
 */
export interface PageEntry {
  name: string | undefined
  id: string
  type: 'static' | 'template'
  url?: string
  applicationId?: string
  tpaPageId?: string
  prefix?: string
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
}

/**
 * Routers of this application are reported as "router", those of other applications as
 * "dynamicPages".
 */
const SITE_CODE = 'quv-code'

/** Router of each page that one shows. Of several the last counts. */
const routersByPage = (routers: Routers | undefined): Map<string, { prefix: string; id: string; type: 'router' | 'dynamicPages' }> =>
  new Map(
    Object.entries(routers?.configMap ?? {}).flatMap(([id, { prefix, appDefinitionId, pages }]) =>
      Object.values(pages).map(pageId => [pageId, { prefix, id, type: appDefinitionId === SITE_CODE ? ('router' as const) : ('dynamicPages' as const) }] as const),
    ),
  )

/**
 * One widget is enough, but it must have all three: an app page, one of the two published flags,
 * and a page that is not hidden. No widgets means no main section.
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
      // An id of 0 or an empty one falls through to appInnerID.
      const appId = tpaApplicationId || appInnerID
      const app = appId ? (own(options.applications, String(appId)) as ApplicationEntry | undefined) : undefined
      // Drops pages of an installed application without a visible main section. A page stays if
      // its application is not in the table, or if it is tied to one through appInnerID alone.
      if (tpaApplicationId && app && !hasMainSection(app) && !options.includeAppsHiddenPages) return []
      const router = byPage.get(id)
      // Segments that begin with "blank", such as "blank-1", give no url unless the caller asks
      // for them.
      const hasUrl = pageUriSEO && (options.includeBlankUrl || !pageUriSEO.startsWith('blank'))
      return [{
        name: title,
        id,
        type: appId || router ? ('template' as const) : ('static' as const),
        ...(hasUrl && { url: `/${pageUriSEO}` }),
        ...(appId && { ...(app && { applicationId: app.appDefinitionId }), ...(tpaPageId && { tpaPageId }) }),
        ...(router && { prefix: router.prefix }),
        ...(id === options.mainPageId && { isMainPage: true as const }),
      }]
    })
}

export const getApps = (applications: ClientSpecMap) =>
  Object.values(applications).flatMap(app =>
    app.type === 'public' || app.type === 'quvapps' ? [{ name: app.appDefinitionName, applicationId: app.appDefinitionId }] : [],
  )

/**
 * Entries come from the page map, so a router appears once for each page it holds there: two pages
 * give two equal entries, and no pages give none.
 */
export const getRouterPrefixes = (routers: Routers | undefined) =>
  [...routersByPage(routers).values()].map(({ prefix, id, type }) => ({ name: prefix, type, id, prefix: `/${prefix}` }))

/**
 * Expects the result of getPages, where applicationId is the application's definition id. The
 * prefix is undefined for a page that got no url.
 */
export const getAppPrefixes = (pages: readonly PageEntry[]) =>
  pages.flatMap(({ name, url, applicationId }) => (applicationId ? [{ name, type: 'app' as const, prefix: url, applicationId }] : []))

export const getLightboxes = (items: readonly PageItem[]) => items.flatMap(({ isPopup, title, id }) => (isPopup ? [{ name: title, id }] : []))
