// Finds the page behind an address of the site, and the address of a page.
import type { NavigationInfo, ParsedUrl } from '../../page/records'
import { own } from '../records'
import { parseUrl as parseAddress } from './address'
import { hashBangFormat } from './hashBangFormat'
import { openParams } from './secrets'
import type { AddressFormat, ResolvedSiteData, UrlOptions } from './site'
import { slashFormat } from './slashFormat'

const formats = { slash: slashFormat, hashBang: hashBangFormat }

const formatOf = (site: ResolvedSiteData, address: ParsedUrl): AddressFormat =>
  site.urlFormat === 'slash' && !address.hash.startsWith('#!') ? slashFormat : hashBangFormat

/** The page behind an address, or null if the address doesn't belong to the site. "#" means the current address. */
export function parseSiteUrl(site: ResolvedSiteData, address: string | ParsedUrl): NavigationInfo | null {
  const given = typeof address === 'string' ? address : address.full
  if (!given || given === `${site.externalBaseUrl.replace(/\/$/, '')}/app`) return null
  if (given === '#') return parseSiteUrl(site, site.currentUrl.full)
  const parsed = typeof address === 'string' ? parseLink(site, address) : address
  return formatOf(site, parsed).parseUrl(site, parsed)
}

/** A text that begins with "#!" is the fragment for the current address. */
const parseLink = ({ currentUrl }: ResolvedSiteData, text: string): ParsedUrl =>
  text.startsWith('#!') ? { ...currentUrl, full: text, hash: text } : parseAddress(text)

/**
 * The address of a page. Who stays on his page keeps his whole address, who goes on to another one leaves the secrets in
 * it behind.
 */
export function getSiteUrl(site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string {
  const { getUrl } = own(formats, page.format) ?? formats[site.urlFormat]
  const currentUrl = withoutSecretParams(site.currentUrl)
  const isOpen = currentUrl === site.currentUrl
  const placeOf = (info: NavigationInfo): string => getUrl(site, placeIn(info), options)
  const isHere = isOpen || placeOf(page) === placeOf(parseSiteUrl(site, site.currentUrl) ?? {})
  return getUrl(isHere ? site : { ...site, currentUrl }, page, options)
}
/** The page and the inner page. An enlarged picture lies over it, and titles can be old. */
const placeIn = ({ pageItemId, ...info }: NavigationInfo): NavigationInfo => ({
  ...info,
  ...(!info.imageZoom && pageItemId && { pageItemId }),
  title: '',
  queryParams: {},
})

const open = new WeakMap<ParsedUrl, ParsedUrl>()
/** Each link on the page asks for this, so it is worked out once. */
function withoutSecretParams(address: ParsedUrl): ParsedUrl {
  const known = open.get(address)
  if (known) return known
  const query = openParams(address.query)
  const next = query === address.query ? address : { ...address, query }
  open.set(address, next)
  return next
}

/** A page's address for the browser. It drops the parameters that another page had passed to an application. */
export const getPageUrl = (site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string =>
  getSiteUrl(site, page, { excludedQueryKeys: page.hasAppSectionParams ? [] : ['appSectionParams'], ...options })

/** Gives addresses of the site the protocol of the current page. */
export function normalizeProtocolForSameSite(site: ResolvedSiteData, address: string): string {
  const parsed = parseAddress(address)
  const isOurs = formatOf(site, parsed).isUrlToCurrentSite(site, parsed)
  return isOurs ? address.replace(/^https?:/i, () => site.currentUrl.protocol) : address
}
