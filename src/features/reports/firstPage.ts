// Which page an address opens, for reports that are sent before the viewer has started.
import { decoded } from '../../helpers/addresses/address'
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
  const path = decoded(hasOwnDomain ? location.pathname : lastOfSeveral(location.pathname))
  const inPath = ({ pageUriSEO }: PageRecord) => pageUriSEO && `/${path}/`.includes(`/${pageUriSEO}/`)
  return withId(idInFragment) ?? pages.find(inPath) ?? withId(pageList?.mainPageId)
}

/** On a free site's address the first segment names the site, so a page needs a second one. */
const lastOfSeveral = (path: string): string => /^\/.+\/([^/]+)$/.exec(path)?.[1] ?? ''
