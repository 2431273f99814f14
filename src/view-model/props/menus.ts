// Menus: which entries the visitor sees, where they lead, and which one is highlighted.
import { type RenderedLink, renderLink } from '../../helpers/addresses/links'
import { leadsToRoute } from '../../helpers/addresses/pages'
import { mapValues, type Read, value } from '../../model-runtime'
import type { DataItem, NavigationInfo } from '../../page/records'
import { data } from '../data/data'
import { isMobileView } from '../input/inputModel'
import { resolvedSiteData } from '../site/addresses'
import { popupPage, primaryPage, primaryPageId } from '../site/site'
import { compData } from '../structure/component'
import { compTypes } from '../structure/structure'
import { rootNavigationInfo } from './links'

export interface MenuItem extends DataItem {
  label?: string
  link?: DataItem
  items?: MenuItem[]
  isVisible?: boolean
  isVisibleMobile?: boolean
}
export interface MenuItemState extends MenuItem {
  isSelected: boolean
  link?: DataItem & { render?: RenderedLink }
  items: MenuItem[]
}
interface Options {
  rootNavigationInfo?: NavigationInfo | undefined
  withRenderedLinks: boolean
  includeHiddenItems: boolean
}

const isVisible = ($: Read, { includeHiddenItems }: Options, item: MenuItem): boolean =>
  includeHiddenItems || Boolean($(isMobileView) ? item.isVisibleMobile : item.isVisible)

const leadsToPage = ({ link }: MenuItem): boolean => link?.type === 'PageLink' || link?.type === 'DynamicPageLink'

function leadsHere($: Read, { link }: MenuItem): boolean {
  if (link?.type === 'PageLink') return (link['pageId'] as DataItem | undefined)?.id === $(primaryPageId)
  if (link?.type !== 'DynamicPageLink') return false
  const { innerRoute, routerDefinition } = $(primaryPage) ?? {}
  return routerDefinition?.routerId === link['routerId'] && leadsToRoute(link['innerRoute'], innerRoute)
}

function resolveMenuItemState($: Read, item: MenuItem, options: Options): MenuItemState {
  const { rootNavigationInfo, withRenderedLinks } = options
  const popup = $(popupPage)
  const root = popup && popup.pageId === (rootNavigationInfo?.pageId ?? popup.pageId) ? popup : $(primaryPage)
  const render = item.link && withRenderedLinks && renderLink(item.link, $(resolvedSiteData), root)
  return {
    ...item,
    isSelected: leadsHere($, item) || (leadsToPage(item) && (item.items ?? []).some(sub => leadsHere($, sub))),
    ...(item.link && { link: { ...item.link, ...(render && { render }) } }),
    items: menuTree($, item.items ?? [], options),
  }
}

/** The visible entries, with all below them. */
export const menuTree = ($: Read, items: readonly MenuItem[], options: Options): MenuItemState[] =>
  items.filter(item => item && isVisible($, options, item)).map(item => resolveMenuItemState($, item, options))

export const mainMenuItems = value($ => ($(data.document_data, 'CUSTOM_MAIN_MENU')?.['items'] ?? []) as MenuItem[])

export const optionsFor = (id: string, $: Read): Options => ({
  rootNavigationInfo: rootNavigationInfo(id, $),
  withRenderedLinks: true,
  includeHiddenItems: false,
})

/** The entries of the menu that a component names, or of the site's main menu. */
export const menuItems = mapValues(compTypes, (_, id, $) => {
  const menu = compData(id, $)?.['menuRef'] as { items?: MenuItem[] } | undefined
  return menuTree($, menu ? (menu.items ?? []) : $(mainMenuItems), optionsFor(id, $))
})
export const siteMenuWithRender = mapValues(compTypes, (_, id, $) => menuTree($, $(mainMenuItems), optionsFor(id, $)))
