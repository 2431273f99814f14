// From a link record to the attributes of an anchor element. The click handling of the site reads the same attributes back.
import { address, isValidUrl, parseUrl, toQueryString } from '../coreUtils/address'
import { own } from '../coreUtils/records'
import { POPUP_HREF, safeAddress } from '../coreUtils/safeAddress'
import { settings } from '../coreUtils/settings'
import { isSessionValid } from '../coreUtils/visitor'
import type { DataItem, NavigationInfo } from '../page/records'
import type { PageItem, ResolvedSiteData } from './site'
import { getSiteUrl, normalizeProtocolForSameSite, parseSiteUrl } from './siteAddress'

/**
 * Turns a link record into the attributes of an anchor element. renderLink picks a renderer by the
 * record's type and passes the resulting href through safeAddress before it returns the
 * attributes. Links to pages and anchors go through pageAddress, which puts together a navigation
 * info and lets getSiteUrl write the address. For a popup that address moves into a data
 * attribute, and getLinkUrlFromLinkProps finds it again. The remaining helpers write single
 * addresses, classify texts, or reduce a link to plain fields.
 */
export const SAME_PAGE_SCROLL_ANCHORS = ['SCROLL_TO_TOP', 'SCROLL_TO_BOTTOM']

interface Anchor {
  id: string
  compId?: string
}
type Target = '_self' | '_blank'

/** A link, with the items themselves in place of references. */
export type LinkData =
  | { type: 'PageLink'; pageId?: PageItem; target?: Target; queryParams?: Record<string, string>; tpaInnerRoute?: string }
  | { type: 'ExternalLink'; url?: string; target?: Target }
  | { type: 'AnchorLink'; pageId?: PageItem; anchorDataId?: Anchor | string }
  | ({ type: 'LoginToQuvLink'; postLoginUrl?: string; postSignupUrl?: string; dialog?: string } & Partial<Record<(typeof loginFields)[number][1], string>>)
  | { type: 'EmailLink'; recipient?: string; subject?: string; body?: string }
  | { type: 'PhoneLink'; phoneNumber?: string }
  | { type: 'WhatsAppLink'; phoneNumber?: string }
  | { type: 'DocumentLink'; docId?: string; name?: string; indexable?: boolean }
  | { type: 'SwitchMobileViewMode'; dataMobile?: unknown }
  | { type: 'DynamicPageLink'; routerId?: string; innerRoute?: string; anchorDataId?: string; isTpaRoute?: boolean; queryParams?: Record<string, string> }
  | { type: 'AddressLink'; address?: string }
  | { type: 'FormSubmitButtonLink' }

export interface RenderedLink {
  href?: string
  target?: string
  rel?: string
  parentConstType?: string
  [attribute: `data-${string}`]: unknown
}

/**
 * Every type in LinkData needs a renderer here, so a new link type without one doesn't compile.
 */
type Renderers = { [T in LinkData['type']]: (link: Extract<LinkData, { type: T }>, site: ResolvedSiteData, root: NavigationInfo) => RenderedLink }

/**
 * The type is known only at run time, so the compiler can't match a renderer with its own kind of
 * link.
 */
type AnyRenderer = (...args: any[]) => RenderedLink

/** Nothing to link to gives an empty record. */
export function renderLink(link: LinkData | DataItem | null | undefined, site: ResolvedSiteData, root: NavigationInfo | undefined): RenderedLink {
  // A missing link, a missing root and a type without a renderer all end in the same empty record.
  const render = link && root && own(renderers as Record<string, AnyRenderer>, link.type)
  if (!render) return {}
  const { href, ...rendered } = render(link, site, root)
  const safe = safeAddress(href)
  // A renderer that gives no href, as for form buttons, keeps its other attributes. If there was
  // an href and safeAddress returns none, the whole record is dropped, so no target or data
  // attribute is left without its address.
  return href !== undefined && safe === undefined ? {} : { ...(safe !== undefined && { href: safe }), ...rendered }
}

const renderers: Renderers = {
  PageLink: (link, site) => pageAddress(site, link),
  ExternalLink({ url, target = '_blank' }, site) {
    // A lone slash means the site's own start address, and is replaced before the text is checked
    // as a URL.
    const given = url === '/' ? site.publicBaseUrl : url
    if (!given || !isValidUrl(given)) return {}
    const href = normalizeProtocolForSameSite(site, given)
    // Without a premium domain and with the default target this gives "nofollow noopener". With a
    // premium domain and _self it is an empty text.
    const rel = [!site.isPremiumDomain && 'nofollow', target === '_blank' && 'noopener'].filter(Boolean).join(' ')
    return { href, target, rel, 'data-content': href, 'data-type': 'external' }
  },
  AnchorLink(link, site, root) {
    const { pageId, anchorDataId } = link
    if (!pageId || !anchorDataId) return {}
    // The anchor may be an item or only its id. An id alone has no compId, so data-anchor-comp-id
    // is then empty.
    const anchor = typeof anchorDataId === 'string' ? { id: anchorDataId } : anchorDataId
    const isInPopup = Boolean(own(site.pagesDataItemsMap, root.pageId)?.isPopup)
    return {
      ...anchorPage(site, { ...link, pageId }, anchor.id, root, isInPopup),
      ...(!isInPopup && { 'data-keep-roots': true }),
      'data-anchor-comp-id': ('compId' in anchor && anchor.compId) || '',
      'data-anchor': anchor.id,
    }
  },
  // The target is added to whatever loginAddress gives, so a visitor with a valid session may get
  // a record with a target and no href.
  LoginToQuvLink: (link, site) => ({ ...loginAddress(link, site), target: '_self' }),
  EmailLink: link => ({ href: getEmailLink(link), target: '_self', 'data-content': link.recipient, 'data-type': 'mail' }),
  PhoneLink: link => ({ href: getPhoneLink(link), 'data-content': link.phoneNumber, 'data-type': 'phone' }),
  WhatsAppLink: link => ({ href: getWhatsAppLink(link), target: '_blank', 'data-content': link.phoneNumber, 'data-type': 'whatsapp' }),
  DocumentLink: (link, site) => (link.docId ? { href: getDocumentLink(link, site), target: '_blank', 'data-type': 'document' } : {}),
  // The address is that of the current page. Which view is wanted travels in data-mobile only.
  SwitchMobileViewMode: ({ dataMobile }, site) => ({ href: site.currentUrl.full, target: '_self', 'data-mobile': dataMobile }),
  DynamicPageLink(link, site) {
    const { routerId, innerRoute, anchorDataId, queryParams } = link
    if (!routerId) return {}
    const page = own(site.pagesDataItemsMap, routerId)
    // For such a route the routerId is also the id of a page. If that page is missing or has no
    // application id above 0, the link is treated as an ordinary router address below.
    if (link.isTpaRoute && (page?.tpaApplicationId ?? 0) > 0) return pageAddress(site, { pageId: page!, ...(innerRoute && { tpaInnerRoute: innerRoute }), ...(queryParams && { queryParams }) })
    // An empty innerRoute is kept here, since only undefined is left out.
    const info = { routerId, ...(innerRoute !== undefined && { innerRoute }), ...(queryParams && { queryParams }) }
    return { href: getSiteUrl(site, info), target: '_self', ...(anchorDataId && { 'data-anchor': anchorDataId }) }
  },
  AddressLink: ({ address: place = '' }) => ({
    href: address(settings.mapDirections, [], { daddr: place }),
    target: '_blank',
    'data-content': place,
    'data-type': 'address',
  }),
  FormSubmitButtonLink: () => ({ parentConstType: 'button' }),
}

interface PageTarget {
  pageId?: PageItem | undefined
  target?: string
  queryParams?: Record<string, string>
  tpaInnerRoute?: string
}

/** A popup has no address of its own: its real one travels beside it. */
function pageAddress(site: ResolvedSiteData, { pageId: page, target = '_self', queryParams, tpaInnerRoute }: PageTarget, info?: NavigationInfo): RenderedLink {
  // A reference that wasn't replaced by its item is still a text, and gives no link.
  if (!page || typeof page !== 'object') return {}
  // With a given info, the page's id and title aren't used, and the page only decides whether this
  // is a popup. Query parameters and the inner route of the link replace those of the info.
  const next: NavigationInfo = {
    ...(info ?? { pageId: page.id, ...(page.pageUriSEO && { title: page.pageUriSEO }) }),
    ...(queryParams && { queryParams }),
    ...(tpaInnerRoute && { tpaInnerRoute }),
  }
  return popupAware(getSiteUrl(site, next), target, page.isPopup)
}

const popupAware = (href: string, target: string, isPopup: boolean | undefined): RenderedLink =>
  isPopup ? { href: POPUP_HREF, target, 'data-no-physical-url': href } : { href, target }

function anchorPage(site: ResolvedSiteData, link: PageTarget & { pageId: PageItem }, anchorId: string, root: NavigationInfo, isInPopup: boolean): RenderedLink {
  const { id } = link.pageId
  // These anchors don't name a page to go to, so the place where the visitor is now decides the
  // address.
  const staysHere = SAME_PAGE_SCROLL_ANCHORS.includes(anchorId) || id === 'masterPage'
  // From a zoomed picture or a popup the link leads to the primary page. Only the page is passed
  // on, so the target is _self.
  if (staysHere && (root.imageZoom || isInPopup)) return pageAddress(site, { pageId: own(site.pagesDataItemsMap, site.primaryPageId) })
  // The current root is kept as a whole, with its route. From the page id alone, the address of a
  // page shown by a router would lose that route.
  if (staysHere || (root.routerDefinition && id === site.currentUrlPageId)) return pageAddress(site, link, root)
  return pageAddress(site, link)
}

/**
 * Each pair holds the name in the query and then the field of the link. The link's sendMail is
 * sent as sendEmail, and loginCompName fills two parameters.
 */
const loginFields = [
  ['sendEmail', 'sendMail'], ['welcomeEmailTemplate', 'mailTemplate'], ['userColor', 'userColor'], ['loginCompName', 'loginCompName'], ['referralInfo', 'loginCompName'],
] as const

function loginAddress(link: Extract<LinkData, { type: 'LoginToQuvLink' }>, site: ResolvedSiteData): RenderedLink {
  const { postLoginUrl = '', postSignupUrl = '', dialog = 'showLogin' } = link
  // Someone who is signed in skips the sign-in page and goes straight to the place after it. If
  // that text is no place to land on, there is no href.
  if (isSessionValid(site.cookie)) return isLandingPlace(postLoginUrl) ? { href: postLoginUrl } : {}
  const more = loginFields.flatMap(([key, field]) => (link[field] ? [[key, link[field]]] : []))
  // The dialog createUser is sent as sign-up, and other names go out unchanged. Optional fields
  // that are empty were left out above, so they don't appear as empty parameters.
  const query = {
    originUrl: site.currentUrl.full,
    postLogin: postLoginUrl,
    postSignUp: withContext(postSignupUrl),
    view: dialog === 'createUser' ? 'sign-up' : dialog,
    overrideLocale: site.languageCode,
    ...Object.fromEntries(more),
  }
  return { href: settings.signInPage + toQueryString(query) }
}
/**
 * One leading slash is a path on this site, as in "/shop". Two would start a host name, so
 * "//shop" fails the pattern and is left to isValidUrl.
 */
const isLandingPlace = (text: string): boolean => text === '' || /^\/(?!\/)/.test(text) || isValidUrl(text)

function withContext(postSignupUrl: string): string {
  // The parameter's name is found in any case, and the first # is taken out of its value.
  const context = Object.entries(parseUrl(postSignupUrl).query).find(([name]) => name.toLowerCase() === 'ifcontext')?.[1].replace('#', '')
  if (context === undefined) return postSignupUrl
  // A value with anything but letters and digits, or with nothing in it, is replaced by a fixed
  // word. Only the first placeholder is filled.
  return postSignupUrl.replace('{ifcontext}', () => (/^[a-z0-9]+$/i.test(context) ? context : 'illegalContextValue'))
}

/** Texts of mails may hold encoded signs already. */
const encodedOnce = (text: string): string => text.split(/(%[0-9a-f]{2})/i).map((part, index) => (index % 2 ? part : encodeURIComponent(part))).join('')

export function getEmailLink({ recipient = '', subject, body }: { recipient?: string; subject?: string; body?: string }): string {
  // Signs that are encoded already stay as they are: "50%25 off" is split around %25 and becomes
  // "50%25%20off", not "50%2525%20off".
  const parts = [subject && `subject=${encodedOnce(subject)}`, body && `body=${encodedOnce(body)}`].filter(Boolean)
  // encodeURI leaves ? and & alone, but in a mail address they would begin the subject and body
  // fields, so they are encoded by hand.
  return `mailto:${encodeURI(recipient.trim()).replaceAll('?', '%3F').replaceAll('&', '%26')}${parts.length ? `?${parts.join('&')}` : ''}`
}
/**
 * encodeURI keeps #, which would cut the number off as a fragment: "*100#" becomes "tel:*100%23".
 */
export const getPhoneLink = ({ phoneNumber = '' }: { phoneNumber?: string }): string => `tel:${encodeURI(phoneNumber).replaceAll('#', '%23')}`
/**
 * Plus signs, spaces, bars and hyphens are removed, so "+12 34-56" is sent as "123456". Other
 * signs, such as brackets, stay.
 */
export const getWhatsAppLink = ({ phoneNumber = '' }: { phoneNumber?: string }): string =>
  address(settings.whatsAppSend, [], { phone: phoneNumber.replace(/[+\s|-]/g, '') })

export function getDocumentLink({ docId = '', name, indexable }: { docId?: string; name?: string; indexable?: boolean }, site: ResolvedSiteData): string {
  // An id with a slash is a path already and loses only its leading slash. A plain one such as
  // "a1.pdf" becomes "documents/a1.pdf".
  const file = docId.includes('/') ? docId.replace(/^\//, '') : `documents/${docId}`
  const base = `https://${site.getMetaSiteId?.()}.${site.serviceTopology.userFileDomainUrl}/${file}`
  // PDFs are linked without their name, and carry index=true only if indexable is exactly true.
  // Other files get their name as dn.
  if (/\.pdf$/i.test(docId)) return indexable === true ? `${base}?index=true` : base
  return address(base, [], { dn: name })
}

interface ZoomContext {
  galleryId?: string | null | undefined
  propertyQuery?: string | null | undefined
  galleryCompId?: string | null | undefined
}

/** Opens a picture of a gallery in its zoom view. */
export function renderImageZoomLink(site: ResolvedSiteData, info: NavigationInfo | undefined, image: { id: string; title?: string }, context: ZoomContext = {}): RenderedLink {
  // The picture's fields come after those of the info and replace them. Without a title of its
  // own, the picture leaves the info's title in place.
  const next = { ...info, pageItemId: image.id, ...(image.title !== undefined && { title: image.title }), imageZoom: true }
  // Fields without a value are skipped, so the text may read "galleryId:g1 galleryCompId:c2". If
  // none is left, the attribute is omitted.
  const words = (['galleryId', 'propertyQuery', 'galleryCompId'] as const).flatMap(key => (context[key] ? [`${key}:${context[key]}`] : []))
  return {
    ...popupAware(getSiteUrl(site, next), '_self', own(site.pagesDataItemsMap, next.pageId)?.isPopup),
    ...(words.length && { 'data-page-item-context': words.join(' ') }),
  }
}

export const isEmailLink = (text: string | undefined): boolean => Boolean(text?.startsWith('mailto'))
export const isRelativeUrl = (text: string | undefined): boolean => Boolean(text?.startsWith('/'))
export const isExternalLink = (site: ResolvedSiteData, text: string | undefined): boolean => {
  const files = site.serviceTopology.userFileDomainUrl
  // Empty texts, popups, mails, addresses that start with the site's file domain, and those that
  // parseSiteUrl recognises don't count as external. Without a file domain that one test is
  // skipped.
  return Boolean(text) && text !== POPUP_HREF && !isEmailLink(text) && !(files && text!.startsWith(files)) && !parseSiteUrl(site, text!)
}

/** Where a rendered link goes, also when it opens a popup. */
export const getLinkUrlFromLinkProps = (link: RenderedLink): string | undefined =>
  link.href === POPUP_HREF ? (link['data-no-physical-url'] as string | undefined) : link.href

/**
 * A type that isn't listed here, such as LoginToQuvLink, gives an empty record, and a new field
 * stays hidden until it is added.
 */
const publicFields: Record<string, readonly string[]> = {
  PageLink: ['type', 'pageId'],
  ExternalLink: ['type', 'target', 'url'],
  AnchorLink: ['type', 'anchorName', 'anchorDataId', 'pageId'],
  EmailLink: ['type', 'recipient', 'subject'],
  PhoneLink: ['type', 'phoneNumber'],
  WhatsAppLink: ['type', 'phoneNumber'],
  DocumentLink: ['type', 'docId', 'name'],
  DynamicPageLink: ['type', 'routerId', 'innerRoute', 'anchorDataId'],
  AddressLink: ['type', 'address'],
}

/** What outside code may know of a menu item's link: plain fields, references as texts. */
export const getRelevantLinkDataFromMenuItem = ({ link }: { link?: DataItem }): Record<string, unknown> =>
  Object.fromEntries(
    (link ? (own(publicFields, link.type) ?? []) : []).flatMap(field => {
      const value: unknown = link![field]
      if (value === undefined) return []
      // An item is reduced to its reference, so a page with the id home becomes "#home". Null is
      // checked first because its typeof is object too, and it is passed on as null.
      return [[field, typeof value === 'object' && value !== null ? `#${(value as DataItem).id}` : value]]
    }),
  )
