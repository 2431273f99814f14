// What others may know of the site's menu, with its pages and links: applications in frames, and external packages.
import type { ApplicationEntry, AppWidgetEntry } from '../../page/records'
import { isRecord, own } from '../records'
import { getDocumentLink } from './linkAddresses'
import type { LinkFields } from './linkData'
import type { PageItem, ResolvedSiteData } from './site'

interface MenuItem {
  label?: string | undefined
  isVisible?: boolean
  link?: Partial<PageItem>
}
type Fields = Readonly<Record<string, unknown>>

/** By type. */
export const publicFields = {
  PageLink: ['pageId'],
  ExternalLink: ['target', 'url'],
  AnchorLink: ['anchorName', 'anchorDataId', 'pageId'],
  EmailLink: ['recipient', 'subject'],
  PhoneLink: ['phoneNumber'],
  WhatsAppLink: ['phoneNumber'],
  DocumentLink: ['docId', 'name'],
  DynamicPageLink: ['routerId', 'innerRoute', 'anchorDataId'],
  AddressLink: ['address'],
}
/** The public fields of a link. In place of a page or an anchor stands a reference, like "#home". */
export function publicLink(
  link: Fields | undefined,
  names: Readonly<Record<string, readonly string[]>> = publicFields,
): Record<string, unknown> {
  const known = own(names, link?.['type'] as string | undefined)
  if (!link || !known) return {}
  const reference = (value: unknown): unknown => (isRecord(value) ? `#${value['id']}` : value)
  const given = ['type', ...known].filter(name => link[name] !== undefined)
  return Object.fromEntries(given.map(name => [name, reference(link[name])]))
}

export const linkedPage = ({ link }: MenuItem): PageItem | undefined =>
  isRecord(link?.['pageId']) ? (link['pageId'] as PageItem) : undefined

/** The widget that an application shows on its own page. One that has several pages adds to the page's id. */
export function widgetOfPage(
  application: Pick<ApplicationEntry, 'widgets'> | undefined,
  tpaPageId: string | undefined,
): AppWidgetEntry | undefined {
  const id = tpaPageId?.split('$TPA$')[0]
  return id ? Object.values(application?.widgets ?? {}).find(({ appPage }) => appPage?.id === id) : undefined
}
/** Applications can keep a page of theirs out of menus. */
export function isForMenus(item: MenuItem, application: (id: number) => ApplicationEntry | undefined): boolean {
  const { tpaApplicationId = 0, tpaPageId } = (item.link?.type === 'PageLink' && linkedPage(item)) || {}
  return !widgetOfPage(application(tpaApplicationId), tpaPageId)?.appPage?.hideFromMenu
}

interface Site {
  homePageId: string | undefined
  data: ResolvedSiteData
  addressOf(page: PageItem): string
}
/** The address of a page that has a name in it. */
export const pageAddress = (page: PageItem | undefined, { addressOf }: Pick<Site, 'addressOf'>): { url?: string } =>
  page?.pageUriSEO ? { url: addressOf(page) } : {}

export function describeLink(item: MenuItem, link: Fields, site: Site): Record<string, unknown> {
  const entry = { type: 'MenuHeader', ...link, title: item.label ?? '', hidden: !item.isVisible }
  if (entry.type === 'DocumentLink')
    return { ...entry, url: getDocumentLink(item.link as LinkFields['DocumentLink'], site.data) }
  if (entry.type !== 'PageLink' && entry.type !== 'AnchorLink') return entry
  const page = linkedPage(item)
  return { ...entry, isHomePage: page?.id === site.homePageId, ...pageAddress(page, site) }
}

/** Entries without a link say nothing. */
export function describePage(item: MenuItem): { title?: string; id?: string; hide?: boolean } {
  const id = linkedPage(item)?.id
  return item.link?.type ? { title: item.label ?? '', ...(id && { id }), hide: !item.isVisible } : {}
}

/** The two levels of a menu. */
export const listEntries = <I extends { items?: readonly I[] }, E extends object>(
  items: readonly I[],
  describe: (item: I) => E,
): (E & { subPages?: E[] })[] =>
  items.map(item => ({ ...describe(item), ...(item.items?.length && { subPages: item.items.map(describe) }) }))
