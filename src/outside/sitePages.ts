// Lists the site's pages for packages that answer applications: in the order of the menu, and by application.
import { widgetOfPage } from '../features/applicationFrames/frame'
import { getDocumentLink } from '../helpers/addresses/linkAddresses'
import type { LinkFields } from '../helpers/addresses/linkData'
import type { PageItem } from '../helpers/addresses/site'
import { getSiteUrl } from '../helpers/addresses/siteAddress'
import { own } from '../helpers/records'
import type { ApplicationEntry } from '../page/records'
import { getRelevantLinkDataFromMenuItem } from './linkNavigation'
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
type MenuItem = ReturnType<typeof getSiteMenu>[number]

const pageOf = ({ link }: MenuItem): PageItem | undefined =>
  typeof link?.['pageId'] === 'object' ? (link['pageId'] as PageItem) : undefined

function isForMenus(site: PagesSite, item: MenuItem): boolean {
  const { tpaApplicationId = 0, tpaPageId } = (item.link?.type === 'PageLink' && pageOf(item)) || {}
  return !widgetOfPage(site.getClientSpecMapEntry(tpaApplicationId), tpaPageId)?.appPage?.hideFromMenu
}

function addressOf(site: PagesSite, page: PageItem | undefined, baseUrl: string | undefined): { url?: string } {
  if (!page?.pageUriSEO) return {}
  const place = { pageId: page.id, title: page.pageUriSEO }
  return { url: getSiteUrl(site.getResolvedSiteData(), place, { cleanQuery: true, ...(baseUrl && { baseUrl }) }) }
}

function describeLink(site: PagesSite, item: MenuItem, { homePageId, baseUrl }: Options): Entry {
  const { label: title = '', isVisible, link } = item
  const entry = {
    ...getRelevantLinkDataFromMenuItem(item as never),
    type: link?.type ?? 'MenuHeader',
    title,
    hidden: !isVisible,
  }
  if (link?.type === 'DocumentLink')
    return { ...entry, url: getDocumentLink(link as LinkFields['DocumentLink'], site.getResolvedSiteData()) }
  if (link?.type !== 'PageLink' && link?.type !== 'AnchorLink') return entry
  return { ...entry, isHomePage: pageOf(item)?.id === homePageId, ...addressOf(site, pageOf(item), baseUrl) }
}

function describePage(item: MenuItem): Entry {
  const { label: title = '', isVisible, link } = item
  if (!link?.type) return {}
  const id = pageOf(item)?.id.replace('#', '')
  return { title, ...(id && { id }), hide: !isVisible }
}

function getSitePagesInfoData(site: PagesSite, options: Options = {}): Entry[] {
  const { filterHideFromMenuPages, enhancedInfo, includeIsHomePage, includePagesUrl, baseUrl } = options
  // Callers read the id from the record that they gave.
  options.homePageId = site.getMainPageId()
  const entryOf = (item: MenuItem): Entry => {
    const entry = enhancedInfo ? describeLink(site, item, options) : describePage(item)
    return {
      ...entry,
      ...(includeIsHomePage && { isHomepage: entry.id === options.homePageId }),
      ...(includePagesUrl && entry.id && addressOf(site, site.getDataByQuery(entry.id), baseUrl)),
    }
  }
  return getSiteMenu(site)
    .filter(item => !filterHideFromMenuPages || isForMenus(site, item))
    .map(item => ({ ...entryOf(item), ...(item.items.length && { subPages: item.items.map(entryOf) }) }))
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
