// From an address of the site to what it shows, and back.
import type { NavigationInfo, ParsedUrl } from '../../page/records'
import { own } from '../records'
import { parseUrl as parseAddress } from './address'
import { hashBangFormat } from './hashBangFormat'
import type { AddressFormat, ResolvedSiteData, UrlOptions } from './site'
import { slashFormat } from './slashFormat'

const formats = { slash: slashFormat, hashBang: hashBangFormat }

const formatOf = (site: ResolvedSiteData, address: ParsedUrl): AddressFormat =>
  site.urlFormat === 'slash' && !address.hash.startsWith('#!') ? slashFormat : hashBangFormat

/** Nothing for an address that is not the site's. "#" is the current one. */
export function parseSiteUrl(site: ResolvedSiteData, address: string | ParsedUrl): NavigationInfo | null {
  const given = typeof address === 'string' ? address : address.full
  if (!given || given === `${site.externalBaseUrl.replace(/\/$/, '')}/app`) return null
  if (given === '#') return parseSiteUrl(site, site.currentUrl.full)
  const parsed = typeof address === 'string' ? parseLink(site, address) : address
  return formatOf(site, parsed).parseUrl(site, parsed)
}

/** "#!..." alone is a place on the current address. */
const parseLink = ({ currentUrl }: ResolvedSiteData, text: string): ParsedUrl =>
  text.startsWith('#!') ? { ...currentUrl, full: text, hash: text } : parseAddress(text)

export const getSiteUrl = (site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string =>
  (own(formats, page.format) ?? formats[site.urlFormat]).getUrl(site, page, options)

/** As it stands in the browser's address. What one page told an application does not travel to the next. */
export const getPageUrl = (site: ResolvedSiteData, page: NavigationInfo, options?: UrlOptions): string =>
  getSiteUrl(site, page, { excludedQueryKeys: page.hasAppSectionParams ? [] : ['appSectionParams'], ...options })

/** An address of the site takes the protocol that the visitor came with. */
export function normalizeProtocolForSameSite(site: ResolvedSiteData, address: string): string {
  const parsed = parseAddress(address)
  const isOurs = formatOf(site, parsed).isUrlToCurrentSite(site, parsed)
  return isOurs ? address.replace(/^https?:/i, () => site.currentUrl.protocol) : address
}
