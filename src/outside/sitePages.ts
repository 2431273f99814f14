// Lists the site's pages for packages that answer applications: in the order of the menu, and by application.
import {
  describeLink,
  describePage,
  isForMenus,
  listEntries,
  pageAddress,
  publicLink,
} from '../helpers/addresses/menuEntries'
import type { PageItem } from '../helpers/addresses/site'
import { getSiteUrl } from '../helpers/addresses/siteAddress'
import { own } from '../helpers/records'
import type { ApplicationEntry } from '../page/records'
import { getSiteMenu, type MenuSite } from './siteMenu'

interface PagesSite extends MenuSite {
  getMainPageId(): string
  getClientSpecMapEntry(id: number): ApplicationEntry | undefined
}
interface Options {
  /** Whether pages are left out that an application keeps out of menus. Below other entries they stay. */
  filterHideFromMenuPages?: boolean
  /** Whether entries tell of their links, and not only of pages. */
  enhancedInfo?: boolean
  includeIsHomePage?: boolean
  includePagesUrl?: boolean
  baseUrl?: string
  /** Is set to the id of the site's first page. */
  homePageId?: string
}
interface Entry {
  id?: string
  subPages?: Entry[]
  [field: string]: unknown
}
function getSitePagesInfoData(site: PagesSite, options: Options = {}): Entry[] {
  const { filterHideFromMenuPages, enhancedInfo, includeIsHomePage, includePagesUrl, baseUrl } = options
  // Callers read the id from the record that they gave.
  const homePageId = (options.homePageId = site.getMainPageId())
  const data = site.getResolvedSiteData()
  const addressOf = ({ id, pageUriSEO: title = '' }: PageItem): string =>
    getSiteUrl(data, { pageId: id, title }, { cleanQuery: true, ...(baseUrl && { baseUrl }) })
  const items = getSiteMenu(site).filter(
    item => !filterHideFromMenuPages || isForMenus(item, id => site.getClientSpecMapEntry(id)),
  )
  return listEntries(items, (item): Entry => {
    const type = item.link?.type
    const link = { ...publicLink(item.link), ...(type && { type }) }
    const entry: Entry = enhancedInfo ? describeLink(item, link, { homePageId, data, addressOf }) : describePage(item)
    return {
      ...entry,
      ...(includeIsHomePage && { isHomepage: entry.id === homePageId }),
      ...(includePagesUrl && entry.id && pageAddress(site.getDataByQuery(entry.id), { addressOf })),
    }
  })
}

/** The items of the menu's pages. Those below a page come before it. */
const getSitePagesData = (site: PagesSite): (PageItem | undefined)[] =>
  getSitePagesInfoData(site)
    .flatMap(entry => [...(entry.subPages ?? []), entry])
    .map(({ id }) => (id ? site.getDataByQuery(id) : undefined))

interface ApplicationPage {
  pageId: string
  tpaId: number
  tpaPageId: string | undefined
}
const known = new WeakMap<object, Record<string, ApplicationPage[]>>()

/** The pages of each application, by its id. The first answer with pages is kept. */
function mapPageToWidgets({ getSiteData }: { getSiteData(): PagesSite }): Record<string, ApplicationPage[]> {
  const site = getSiteData()
  const before = known.get(site)
  if (before) return before
  const pages: Record<string, ApplicationPage[]> = {}
  for (const page of getSitePagesData(site)) {
    const tpaId = page?.tpaApplicationId ?? 0
    if (!page || tpaId <= 0) continue
    pages[tpaId] = [...(own(pages, String(tpaId)) ?? []), { pageId: page.id, tpaId, tpaPageId: page.tpaPageId }]
  }
  if (Object.keys(pages).length) known.set(site, pages)
  return pages
}

export const sitePages = { getSitePagesInfoData, getSitePagesData }
export const pageService = { mapPageToWidgets }
