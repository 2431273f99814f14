// The page list: address segments, page documents, and pages that only a router shows.
import type {
  DataItem, Experiments, NavigationInfo, PageList, PageRecord, RendererModel, RouterRecord, UrlFormat,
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

/** Sites that name none are older than the other one. */
export const urlFormatOf = ({ urlFormatModel }: FormatSource): UrlFormat => urlFormatModel?.format || 'hashBang'

type PageName = Pick<PageRecord, 'pageId' | 'pageUriSEO'>
type ResolvedNames = Partial<Pick<UrlFormatModel, 'pageIdToResolvedUriSEO'>> | undefined

/** A page's address segment: the one in force, which may differ after a clash. */
export const pageUriSeoOf = ({ pageId, pageUriSEO }: PageName, format: ResolvedNames): string =>
  format?.pageIdToResolvedUriSEO?.[pageId]?.curr || pageUriSEO || DEFAULT_PAGE_URI_SEO

/** Of two pages with one segment the later wins. */
export const pageIdsBySegment = (pages: readonly PageName[], format: ResolvedNames): Record<string, string> =>
  Object.fromEntries(pages.map(page => [pageUriSeoOf(page, format), page.pageId]))
export const getMapFromPageUriSeoToPageId = ({ pageList, urlFormatModel }: Pick<RendererModel, 'pageList' | 'urlFormatModel'>) =>
  pageIdsBySegment(pageList?.pages ?? [], urlFormatModel)

/** Pages, and pages of applications. */
export const isPageItem = (item: DataItem | undefined): boolean => item?.type === 'Page' || item?.type === 'AppPage'

/** The home page, as the item of the whole site names it: by its id, by a reference, or by the page's own item. */
export function mainPageIdOf(site: DataItem | undefined | null, pageList: Pick<PageList, 'mainPageId'> | undefined): string {
  const page: string | DataItem | undefined = site?.['mainPage']
  const referred = typeof page === 'string' ? page.replace('#', '') : page?.id
  return site?.['mainPageId'] || referred || pageList?.mainPageId || ''
}

/** Which file holds each page's document. Protected pages have none until the visitor may see them. */
export const pageFilesOf = (
  pageList: PageList | undefined, toldFile: (pageId: string) => string | undefined,
): Record<string, string | undefined> => ({
  ...Object.fromEntries((pageList?.pages ?? []).map(({ pageId, pageJsonFileName }) => [pageId, pageJsonFileName || toldFile(pageId)])),
  masterPage: pageList?.masterPageJsonFileName,
})

/** Where a page document lies, first the address to ask first. */
export const getJsonUrlFromJsonFileName = (topology: PageList['topology'], fileName: string): string[] =>
  topology.map(({ baseUrl, parts }) => baseUrl + parts.replace('{filename}', () => fileName))

/** The others are asked only when it fails. */
export async function firstAnswer<T>([address, ...others]: readonly string[], ask: (address: string) => Promise<T>): Promise<T> {
  if (address === undefined) throw new Error('The page list names no place for page documents.')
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

/** The router whose addresses begin with this segment. */
export function findRouter(routers: Routers, prefix: string | undefined): NavigationInfo['routerDefinition'] {
  const found = prefix ? Object.entries(routers ?? {}).find(([, router]) => router.prefix === prefix) : undefined
  return found && { ...found[1], routerId: found[0] }
}

/** The page behind an address segment. Unknown ones are not found, nor are pages that only their router may show. */
export function pageIdOf(site: ResolvedSiteData, segment: string): string {
  const names = site.mapFromPageUriSeoToPageId
  const known = own(names, segment) ?? own(names, decoded(segment))
  const found = known ?? Object.values(site.pagesDataItemsMap).find(item => item?.pageUriSEO === segment)?.id
  if (found && !isDynamicPage(site.routersConfigMap, found)) return found
  return site.rendererModel.customNotFoundPageId ?? errorPages.NOT_FOUND
}
