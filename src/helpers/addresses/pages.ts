// The pages of a site: their address segments, the files of their documents, and the routers that show some of them.
import type {
  DataItem,
  Experiments,
  NavigationInfo,
  PageList,
  RendererModel,
  RouterRecord,
  UrlFormat,
} from '../../page/records'
import { own } from '../records'
import { DEFAULT_PAGE_URI_SEO, errorPages } from '../settings'
import { decoded } from './address'
import type { ResolvedSiteData } from './site'

type UrlFormatModel = RendererModel['urlFormatModel']
export interface FormatSource {
  runningExperiments?: Experiments
  urlFormatModel?: Partial<UrlFormatModel>
}

/** The address format of a site. Sites that don't name one are old, and use the "#!" format. */
export const urlFormatOf = ({ urlFormatModel }: FormatSource): UrlFormat => urlFormatModel?.format || 'hashBang'

interface PageName {
  pageId: string
  pageUriSEO?: string | undefined
}
type ResolvedNames = Partial<Pick<UrlFormatModel, 'pageIdToResolvedUriSEO'>> | undefined

/** A page's segment in addresses. It differs from `pageUriSEO` if two pages wanted the same one. */
export const pageUriSeoOf = ({ pageId, pageUriSEO }: PageName, format: ResolvedNames): string =>
  format?.pageIdToResolvedUriSEO?.[pageId]?.curr || pageUriSEO || DEFAULT_PAGE_URI_SEO

/** The page ids by address segment. If two pages have the same segment, the later one wins. */
export const pageIdsBySegment = (pages: readonly PageName[], format: ResolvedNames): Record<string, string> =>
  Object.fromEntries(pages.map(page => [pageUriSeoOf(page, format), page.pageId]))
export const getMapFromPageUriSeoToPageId = ({
  pageList,
  urlFormatModel,
}: Pick<RendererModel, 'pageList' | 'urlFormatModel'>) => pageIdsBySegment(pageList?.pages ?? [], urlFormatModel)

/** Whether an item is a page of the site or of an application. */
export const isPageItem = (item: DataItem | undefined): boolean => item?.type === 'Page' || item?.type === 'AppPage'

/** The id of the home page. The site's item names it by id, by reference, or with the page's own item. */
export function mainPageIdOf(
  site: DataItem | undefined | null,
  pageList: Pick<PageList, 'mainPageId'> | undefined,
): string {
  const page: string | DataItem | undefined = site?.['mainPage']
  const referred = typeof page === 'string' ? page.replace('#', '') : page?.id
  return site?.['mainPageId'] || referred || pageList?.mainPageId || ''
}

/** The file name of each page's document. Protected pages have none until the visitor may see them. */
export const pageFilesOf = (
  pageList: PageList | undefined,
  toldFile: (pageId: string) => string | undefined,
): Record<string, string | undefined> => ({
  ...Object.fromEntries(
    (pageList?.pages ?? []).map(({ pageId, pageJsonFileName }) => [pageId, pageJsonFileName || toldFile(pageId)]),
  ),
  masterPage: pageList?.masterPageJsonFileName,
})

/** The addresses of a page document, in the order in which to try them. */
export const getJsonUrlFromJsonFileName = (topology: PageList['topology'], fileName: string): string[] =>
  topology.map(({ baseUrl, parts }) => baseUrl + parts.replace('{filename}', () => fileName))

/** Tries one address after the other until one of them answers. */
export async function firstAnswer<T>(
  [address, ...others]: readonly string[],
  ask: (address: string) => Promise<T>,
): Promise<T> {
  if (address === undefined) throw new Error('The page list has no address for page documents. Check its "topology".')
  try {
    return await ask(address)
  } catch (error) {
    if (!others.length) throw error
    return firstAnswer(others, ask)
  }
}

type Routers = Record<string, RouterRecord> | undefined

export const isDynamicPage = (routers: Routers, pageId: string): boolean =>
  Object.values(routers ?? {}).some(router => Object.values(router.pages ?? {}).includes(pageId))

/** The router whose addresses begin with this prefix, encoded or not. */
export function findRouter(routers: Routers, prefix = ''): NavigationInfo['routerDefinition'] {
  const name = decoded(prefix)
  const found = name ? Object.entries(routers ?? {}).find(([, router]) => decoded(router.prefix) === name) : undefined
  return found && { ...found[1], routerId: found[0] }
}

/** Whether a menu's link leads to the route that a router shows, or to the section in which that is. */
export function leadsToRoute(wanted = '', shown = ''): boolean {
  const [route, here] = [decoded(wanted), decoded(shown)]
  const [, section] = route.split('/')
  return Boolean(route && here) && (route === here || Boolean(section && here.split('/').includes(section)))
}

/**
 * The id of the page behind an address segment. Unknown segments give the "not found" page, and so do pages that only
 * a router may show.
 */
export function pageIdOf(site: ResolvedSiteData, segment: string): string {
  const names = site.mapFromPageUriSeoToPageId
  const known = own(names, segment) ?? own(names, decoded(segment))
  const found = known ?? Object.values(site.pagesDataItemsMap).find(item => item?.pageUriSEO === segment)?.id
  if (found && !isDynamicPage(site.routersConfigMap, found)) return found
  return site.rendererModel.customNotFoundPageId ?? errorPages.NOT_FOUND
}
