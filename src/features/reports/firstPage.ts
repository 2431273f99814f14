// Which page an address opens, for reports that leave before the viewer can tell.
import type { PageList, PageRecord } from '../../page/records'

export function getPageInfo(
  { location }: Pick<Window, 'location'>,
  pageList: Pick<PageList, 'pages' | 'mainPageId'> | undefined,
  hasOwnDomain: boolean,
): PageRecord | undefined {
  const pages = pageList?.pages ?? []
  const withId = (id: string | undefined) => pages.find(page => page.pageId === id)
  // "#!title/id"
  const [, idInFragment] = location.hash.split('/')
  const path = hasOwnDomain ? location.pathname : lastOfSeveral(location.pathname)
  const inPath = ({ pageUriSEO }: PageRecord) => pageUriSEO && `/${path}/`.includes(`/${pageUriSEO}/`)
  return withId(idInFragment) ?? pages.find(inPath) ?? withId(pageList?.mainPageId)
}

/** The first segment of a free site's address is the site. */
const lastOfSeveral = (path: string): string => /^\/.+\/([^/]+)$/.exec(path)?.[1] ?? ''
