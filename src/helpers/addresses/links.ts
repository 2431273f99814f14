// Turns a link record into the attributes of an `a` element. The site's click handling reads the same attributes.
import type { DataItem, NavigationInfo } from '../../page/records'
import { own } from '../records'
import { settings } from '../settings'
import { address, isValidUrl } from './address'
import { getDocumentLink, getEmailLink, getLoginLink, getPhoneLink, getWhatsAppLink } from './linkAddresses'
import type { LinkData, LinkFields, LinkType } from './linkData'
import { opensWindow, POPUP_HREF, safeAddress } from './safeAddress'
import type { PageItem, ResolvedSiteData } from './site'
import { getPageUrl, getSiteUrl, normalizeProtocolForSameSite } from './siteAddress'

export const SAME_PAGE_SCROLL_ANCHORS = ['SCROLL_TO_TOP', 'SCROLL_TO_BOTTOM']

export interface RenderedLink {
  href?: string
  target?: string
  rel?: string
  /** The tag to render instead of `a`. */
  parentConstType?: string
  [attribute: `data-${string}`]: unknown
}

/** For links that open a new window. `noopener` keeps the other page from controlling this one. */
const inOtherWindow = { target: '_blank', rel: 'noopener' } as const

type Render<Fields> = (link: Fields, site: ResolvedSiteData, root: NavigationInfo) => RenderedLink

/** The attributes of a link. They are empty if it leads nowhere or to an unsafe address. */
export function renderLink(
  link: LinkData | DataItem | null | undefined,
  site: ResolvedSiteData,
  root: NavigationInfo | undefined,
): RenderedLink {
  const render = link && root && own(renderers as Record<string, Render<any>>, link.type)
  if (!render) return {}
  try {
    const rendered = render(link, site, root)
    return rendered.href && !safeAddress(rendered.href) ? {} : rendered
  } catch {
    // A broken link is left out, so that the menu or text around it is still shown.
    return {}
  }
}

const renderers: { [T in LinkType]: Render<LinkFields[T]> } = {
  PageLink: (link, site) => pageAddress(site, link),
  ExternalLink(link, site) {
    const { url } = link
    const target = link.target || '_blank'
    const given = url === '/' ? site.publicBaseUrl : url
    if (!given || !isValidUrl(given)) return {}
    const href = normalizeProtocolForSameSite(site, given)
    const rel = [!site.isPremiumDomain && 'nofollow', opensWindow(target) && 'noopener'].filter(Boolean).join(' ')
    return { href, target, rel, 'data-content': href, 'data-type': 'external' }
  },
  AnchorLink({ pageId, anchorDataId }, site, root) {
    if (!pageId || !anchorDataId) return {}
    const anchor = typeof anchorDataId === 'string' ? { id: anchorDataId } : anchorDataId
    return {
      ...anchorPage(site, pageId, anchor.id, root),
      ...(!isPopup(site, root) && { 'data-keep-roots': true }),
      'data-anchor-comp-id': anchor.compId || '',
      'data-anchor': anchor.id,
    }
  },
  LoginToQuvLink(link, site) {
    const href = getLoginLink(link, site)
    return href === undefined ? {} : { href, target: '_self' }
  },
  EmailLink: link => ({
    href: getEmailLink(link),
    target: '_self',
    'data-content': link.recipient,
    'data-type': 'mail',
  }),
  PhoneLink: link => ({ href: getPhoneLink(link), 'data-content': link.phoneNumber, 'data-type': 'phone' }),
  WhatsAppLink: link => ({
    href: getWhatsAppLink(link),
    ...inOtherWindow,
    'data-content': link.phoneNumber,
    'data-type': 'whatsapp',
  }),
  DocumentLink: (link, site) =>
    link.docId ? { href: getDocumentLink(link, site), ...inOtherWindow, 'data-type': 'document' } : {},
  SwitchMobileViewMode: ({ dataMobile }, { currentUrl }) => ({
    href: currentUrl.full,
    target: '_self',
    'data-mobile': dataMobile,
  }),
  DynamicPageLink(link, site) {
    const { routerId, innerRoute, anchorDataId, queryParams } = link
    if (!routerId) return {}
    const page = link.isTpaRoute && own(site.pagesDataItemsMap, routerId)
    if (page && (page.tpaApplicationId ?? 0) > 0) {
      return pageAddress(site, { ...(innerRoute && { tpaInnerRoute: innerRoute }), ...link, pageId: page })
    }
    const info = { routerId, ...(innerRoute && { innerRoute }), ...(queryParams && { queryParams }) }
    return { href: getSiteUrl(site, info), target: '_self', ...(anchorDataId && { 'data-anchor': anchorDataId }) }
  },
  AddressLink: ({ address: place = '' }) => ({
    href: address(settings.mapDirections, [], { daddr: place }),
    ...inOtherWindow,
    'data-content': place,
    'data-type': 'address',
  }),
  FormSubmitButtonLink: () => ({ parentConstType: 'button' }),
}

export const renderPageLink = (pageId: PageItem, site: ResolvedSiteData): RenderedLink => pageAddress(site, { pageId })

function pageAddress(site: ResolvedSiteData, link: LinkFields['PageLink'], info?: NavigationInfo): RenderedLink {
  const { pageId: page, target = '_self', queryParams, tpaInnerRoute } = link
  // A reference to a missing page was not replaced by an item, and is still a text.
  if (!page || typeof page !== 'object') return {}
  const next: NavigationInfo = {
    ...(info ?? { pageId: page.id, ...(page.pageUriSEO && { title: page.pageUriSEO }) }),
    ...(queryParams && { queryParams, hasAppSectionParams: 'appSectionParams' in queryParams }),
    ...(tpaInnerRoute && { tpaInnerRoute }),
  }
  return popupAware(getPageUrl(site, next), target, page.isPopup)
}

/** A popup doesn't change the browser's address, so its link has the popup's address in another attribute. */
const popupAware = (href: string, target: string, isPopup = false): RenderedLink =>
  isPopup ? { href: POPUP_HREF, target, 'data-no-physical-url': href } : { href, target }

const isPopup = (site: ResolvedSiteData, { pageId }: NavigationInfo): boolean =>
  Boolean(own(site.pagesDataItemsMap, pageId)?.isPopup)

function anchorPage(site: ResolvedSiteData, pageId: PageItem, anchorId: string, root: NavigationInfo): RenderedLink {
  const staysHere = SAME_PAGE_SCROLL_ANCHORS.includes(anchorId) || pageId.id === 'masterPage'
  if (staysHere && (root.imageZoom || isPopup(site, root))) {
    const primaryPage = own(site.pagesDataItemsMap, site.primaryPageId)
    return primaryPage ? renderPageLink(primaryPage, site) : {}
  }
  // For an anchor on the current page, we use its current address with the inner route.
  const isShown = staysHere || (root.routerDefinition && pageId.id === site.currentUrlPageId)
  return pageAddress(site, { pageId }, isShown ? root : undefined)
}

interface ZoomContext {
  galleryId?: string | null | undefined
  propertyQuery?: string | null | undefined
  galleryCompId?: string | null | undefined
}

/** The link that opens a picture of a gallery in the zoom view. */
export function renderImageZoomLink(
  site: ResolvedSiteData,
  info: NavigationInfo | undefined,
  { id, title }: { id: string; title?: string },
  context: ZoomContext = {},
): RenderedLink {
  const next = { ...info, pageItemId: id, ...(title !== undefined && { title }), imageZoom: true }
  const keys = ['galleryId', 'propertyQuery', 'galleryCompId'] as const
  const words = keys.filter(key => context[key]).map(key => `${key}:${context[key]}`)
  return {
    ...popupAware(getSiteUrl(site, next), '_self', isPopup(site, next)),
    ...(words.length && { 'data-page-item-context': words.join(' ') }),
  }
}
