// The page list: address segments, documents, and pages that only a router shows.
import { DEFAULT_PAGE_URI_SEO } from '../coreUtils/settings'
import type { PageList, PageRecord, RendererModel, RouterRecord } from '../page/records'

/** A page's address segment: the one in force, which may differ after a clash. */
export const pageUriSeoOf = (page: Pick<PageRecord, 'pageId' | 'pageUriSEO'>, format: Pick<RendererModel['urlFormatModel'], 'pageIdToResolvedUriSEO'> | undefined): string =>
  format?.pageIdToResolvedUriSEO?.[page.pageId]?.curr || page.pageUriSEO || DEFAULT_PAGE_URI_SEO

/** Of two pages with one segment the later wins. */
export const getMapFromPageUriSeoToPageId = ({ pageList, urlFormatModel }: Pick<RendererModel, 'pageList' | 'urlFormatModel'>): Record<string, string> =>
  Object.fromEntries((pageList?.pages ?? []).map(page => [pageUriSeoOf(page, urlFormatModel), page.pageId]))

/** Where a page document lies, first the address to ask first. */
export const getJsonUrlFromJsonFileName = (topology: PageList['topology'], fileName: string): string[] =>
  topology.map(({ baseUrl, parts }) => baseUrl + parts.replace('{filename}', () => fileName))

export const isDynamicPage = (routers: Record<string, RouterRecord> | undefined, pageId: string): boolean =>
  Object.values(routers ?? {}).some(router => Object.values(router.pages ?? {}).includes(pageId))
