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

/** Adds the query of its address to a page. The older format only reads the page. */
export function withItsQuery(site: ResolvedSiteData, address: string, page: NavigationInfo): NavigationInfo {
  if (page.format === 'slash') return page
  const { query } = address === '#' ? site.currentUrl : parseLink(site, address)
  return { queryParams: query, ...page }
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
  const { currentUrl } = site
  const query = openParams(currentUrl.query)
  const placeOf = (info: NavigationInfo): string => getUrl(site, info, { ...options, cleanQuery: true })
  const isHere = query === currentUrl.query || placeOf(page) === placeOf(parseSiteUrl(site, currentUrl) ?? {})
  return getUrl(isHere ? site : { ...site, currentUrl: { ...currentUrl, query } }, page, options)
}

/** A page's address for the browser. It drops the parameters that another page had passed to an application. */
export const getPageUrl = (site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string =>
  getSiteUrl(
    site,
    // With `removeQueryParams`, the older format adds the page's own query even to a clean address.
    { ...page, ...(options?.cleanQuery && { queryParams: {} }) },
    { excludedQueryKeys: page.hasAppSectionParams ? [] : ['appSectionParams'], ...options },
  )

/** Gives addresses of the site the protocol of the current page. */
export function normalizeProtocolForSameSite(site: ResolvedSiteData, address: string): string {
  const parsed = parseAddress(address)
  const isOurs = formatOf(site, parsed).isUrlToCurrentSite(site, parsed)
  return isOurs ? address.replace(/^https?:/i, () => site.currentUrl.protocol) : address
}
