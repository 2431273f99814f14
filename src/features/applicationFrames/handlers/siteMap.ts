// Applications ask for the site's pages, for menus of their own. They get the entries of the site's main menu.
import type { MenuEntry } from '../../../frames/protocol'
import { getDocumentLink } from '../../../helpers/addresses/linkAddresses'
import type { LinkFields, LinkType } from '../../../helpers/addresses/linkData'
import type { PageItem } from '../../../helpers/addresses/site'
import { isRecord, own } from '../../../helpers/records'
import type { Read } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { type MenuItem, mainMenuItems } from '../../../view-model/props/menus'
import { addressOptions, resolvedSiteData, urlOf } from '../../../view-model/site/addresses'
import { applications } from '../../../view-model/site/applications'
import { mainPageId } from '../../../view-model/site/pages'
import type { AppHandlers } from '.'

/** The fields of each type of link that applications get. */
const shown: Partial<Record<LinkType, readonly string[]>> = {
  PageLink: ['pageId'],
  ExternalLink: ['target', 'url'],
  AnchorLink: ['anchorName', 'anchorDataId', 'pageId'],
  EmailLink: ['recipient', 'subject'],
  PhoneLink: ['phoneNumber'],
  WhatsAppLink: ['phoneNumber'],
  DocumentLink: ['docId', 'name'],
  DynamicPageLink: ['routerId', 'innerRoute', 'anchorDataId', 'isTpaRoute'],
  AddressLink: ['address'],
  LoginToQuvLink: ['dialog', 'loginCompName', 'sendMail'],
}
const reference = (target: unknown): unknown => (isRecord(target) ? `#${target['id']}` : target)
function linkOf(link: DataItem | undefined): Record<string, unknown> {
  const names = own(shown, link?.type)
  const fields = (names ?? []).flatMap(name => (link![name] === undefined ? [] : [[name, reference(link![name])]]))
  return { ...(names && { type: link!.type }), ...Object.fromEntries(fields) }
}

const pageOf = ({ link }: MenuItem): PageItem | undefined =>
  isRecord(link?.['pageId']) ? (link['pageId'] as PageItem) : undefined
const pageUrl = ($: Read, page: PageItem | undefined): { url?: string } =>
  page?.pageUriSEO
    ? { url: urlOf($(resolvedSiteData), { pageId: page.id }, { ...$(addressOptions), cleanQuery: true }) }
    : {}

/** Applications can keep a page of theirs out of menus. */
function isForMenus($: Read, item: MenuItem): boolean {
  const page = item.link?.type === 'PageLink' ? pageOf(item) : undefined
  const sectionId = page?.tpaPageId?.split('$TPA$')[0]
  const widgets = $(applications, String(page?.tpaApplicationId))?.widgets ?? {}
  const section = Object.values(widgets).find(({ appPage }) => appPage?.id === sectionId)
  return !sectionId || !section?.appPage?.hideFromMenu
}

type Describe = ($: Read, item: MenuItem) => MenuEntry
const entries = ($: Read, describe: Describe): MenuEntry[] =>
  $(mainMenuItems)
    .filter(item => isForMenus($, item))
    .map(item => ({
      ...describe($, item),
      ...(item.items?.length && { subPages: item.items.map(sub => describe($, sub)) }),
    }))

function describeLink($: Read, item: MenuItem): MenuEntry {
  const { label: title = '', isVisible, link } = item
  const entry = { type: 'MenuHeader', ...linkOf(link), title, hidden: !isVisible }
  if (link?.type === 'PageLink' || link?.type === 'AnchorLink')
    return { ...entry, isHomePage: pageOf(item)?.id === $(mainPageId), ...pageUrl($, pageOf(item)) }
  if (link?.type !== 'DocumentLink') return entry
  return { ...entry, url: getDocumentLink(link as LinkFields['DocumentLink'], $(resolvedSiteData)) }
}

const describePage =
  (hasUrls: boolean): Describe =>
  ($, item) => {
    const { label: title = '', isVisible, link } = item
    const id = pageOf(item)?.id ?? ''
    return {
      ...(link && { title, id, hide: !isVisible }),
      isHomepage: id !== '' && id === $(mainPageId),
      ...(hasUrls && pageUrl($, pageOf(item))),
    }
  }

export const siteMap = {
  getSiteMap: ({ site }) => entries(site.$read, describeLink),
  getSitePages: ({ site, data }) => entries(site.$read, describePage(data.includePagesUrl ?? false)),
} satisfies Partial<AppHandlers>
