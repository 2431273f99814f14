// Returns the site's menus to external packages. Our own components get their menus from the view model.
import { type RenderedLink, renderLink } from '../helpers/addresses/links'
import { leadsToRoute } from '../helpers/addresses/pages'
import type { PageItem, ResolvedSiteData } from '../helpers/addresses/site'
import { own } from '../helpers/records'
import type { DataItem, NavigationInfo } from '../page/records'

/** The functions of the site that we need to create menus. */
export interface MenuSite {
  getDataByQuery(query: string): DataItem | undefined
  /**
   * Called only when links are rendered and the caller has not passed the resolved data itself.
   */
  getResolvedSiteData(): ResolvedSiteData
  isMobileView?(): boolean
  getRootNavigationInfo?(): NavigationInfo
}
interface MenuOptions {
  /** The page on which the menu is shown. */
  root?: NavigationInfo | undefined
  rendersLinks?: boolean | undefined
  /**
   * Keeps entries whatever their flags say. getMenuById switches it off for the two main menus.
   */
  includesHidden?: boolean | undefined
}

interface Entry {
  /** A reference to a page. Only the menu of all pages has it. */
  refId?: string
  /**
   * A string is a reference that was not resolved. getMenuItems turns it into an empty link.
   */
  link?: DataItem | string
  items?: readonly Entry[]
  isVisible?: boolean
  isVisibleMobile?: boolean
  displayCount?: number
}
interface SiteMenuItem extends Omit<Entry, 'link' | 'items'> {
  label?: string | undefined
  link?: Partial<DataItem> & { render?: RenderedLink }
  items: SiteMenuItem[]
  isSelected?: boolean
}

/**
 * Gives undefined if there is no such menu, which getSiteMenu must tell from a menu without
 * entries.
 */
const entriesOf = (site: MenuSite, id: string): readonly Entry[] | undefined =>
  site.getDataByQuery(id)?.['items'] as Entry[] | undefined

/** Returns the menu that the site's owner has made, or else a menu of all pages. */
export function getSiteMenu(site: MenuSite, options: MenuOptions = {}): SiteMenuItem[] {
  // The owner's menu is used only while MAIN_MENU has no entries. An owner's menu that is empty
  // still counts, as an empty array is truthy, and gives an empty result.
  const [pages, custom] = [entriesOf(site, 'MAIN_MENU') ?? [], entriesOf(site, 'CUSTOM_MAIN_MENU')]
  return custom && !pages.length
    ? getMenuItems(custom, site, options)
    : pageItems(pages, site, options, rendererFor(site, options))
}

export const getMenuById = (id: string, site: MenuSite, options: MenuOptions = {}): SiteMenuItem[] =>
  id === 'MAIN_MENU' || id === 'CUSTOM_MAIN_MENU'
    ? getSiteMenu(site, { ...options, includesHidden: false })
    : getMenuItems(entriesOf(site, id) ?? [], site, options)

type Render = (link: DataItem) => { render?: RenderedLink }
/**
 * Reads the site's data and the current page once, so that one renderer serves a whole menu with
 * its inner items.
 */
function rendererFor(site: MenuSite, { rendersLinks, root }: MenuOptions, resolved?: ResolvedSiteData): Render {
  // The empty record adds nothing when it is spread into a link, and the site's data is not asked
  // for.
  if (!rendersLinks) return () => ({})
  const siteData = resolved ?? site.getResolvedSiteData()
  const here = root ?? site.getRootNavigationInfo?.()
  return link => ({ render: renderLink(link, siteData, here) })
}

function pageItems(entries: readonly Entry[], site: MenuSite, options: MenuOptions, render: Render): SiteMenuItem[] {
  // On phones either flag is enough here, while getMenuItems looks at isVisibleMobile alone there.
  const isShown = ({ isVisible, isVisibleMobile }: Entry) =>
    options.includesHidden || isVisible || (site.isMobileView?.() && isVisibleMobile)
  return entries.filter(isShown).map(({ refId = '', items = [], displayCount }) => {
    // If the page is not found, the entry stays, without a label and with both visibility flags
    // true.
    const page = site.getDataByQuery(refId) as PageItem | undefined
    // The result keeps the reference, such as '#home', as its pageId. Only the renderer gets the
    // page record in that place.
    const link = { id: '', type: 'PageLink', pageId: refId }
    return {
      label: page?.title,
      isVisible: !page?.['hidePage'],
      isVisibleMobile: !(page?.['mobileHidePage'] ?? page?.['hidePage']),
      items: pageItems(items, site, options, render),
      link: { ...link, ...render({ ...link, pageId: page }) },
      ...(displayCount !== undefined && { displayCount }),
    }
  })
}

export function getMenuItems(
  entries: readonly Entry[],
  site: MenuSite,
  options: MenuOptions = {},
  resolved?: ResolvedSiteData,
): SiteMenuItem[] {
  // The site's own answer comes first here, and options.root is used if there is none. The
  // renderer asks in the opposite order.
  const root = site.getRootNavigationInfo?.() ?? options.root ?? {}
  const render = rendererFor(site, options, resolved)
  // Filters before it descends, so the inner items of a hidden entry are gone with it.
  const itemsOf = (list: readonly Entry[]): SiteMenuItem[] =>
    list
      .filter(entry => options.includesHidden || (site.isMobileView?.() ? entry.isVisibleMobile : entry.isVisible))
      .map(({ link, items = [], ...entry }) => {
        // Inner items must be complete first, because isSelected reads their flags.
        const inner = itemsOf(items)
        const target = typeof link === 'object' ? link : undefined
        // The link is cloned, so changes that a package makes to it don't reach the site's data.
        // An entry without a link gets no `link` key at all.
        return {
          ...entry,
          items: inner,
          ...(link !== undefined && { link: target ? { ...structuredClone(target), ...render(target) } : {} }),
          isSelected: isSelected(target, inner, root),
        }
      })
  return itemsOf(entries)
}

function isSelected(
  link: DataItem | undefined,
  items: readonly SiteMenuItem[],
  { pageId, innerRoute }: NavigationInfo,
): boolean {
  if (link?.type === 'PageLink') {
    // A link to a page is also selected through its inner items. As these were built the same way,
    // the flag climbs through nested page links.
    return own(link['pageId'] as Record<string, unknown>, 'id') === pageId || items.some(item => item.isSelected)
  }
  return link?.type === 'DynamicPageLink' && leadsToRoute(link['innerRoute'], innerRoute)
}

/** The anchor to which the visitor has scrolled, if a menu item links to it. */
export function getActiveAnchorInPage(
  info: { activeAnchorComp?: { id: string } } | undefined,
  items: readonly SiteMenuItem[],
  pageId: string,
): string | null {
  const idIn = (value: unknown) => own(value as Record<string, unknown>, 'id')
  const active = info?.activeAnchorComp?.id
  // Looks at the items of the given list, not at those below them.
  const isHere = ({ link }: SiteMenuItem) =>
    link?.type === 'AnchorLink' && idIn(link['pageId']) === pageId && idIn(link['anchorDataId']) === active
  // Without the first check, a link that lacks an anchor id could equal an active id of undefined.
  return active !== undefined && items.some(isHere) ? active : null
}
