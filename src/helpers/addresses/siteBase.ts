// Tells whether an address belongs to the site. Where the site is shown decides how much of the path belongs to its
// base address.
import type { ParsedUrl } from '../../page/records'
import { settings } from '../settings'
import { getBaseUrlWithPath, isSamePlace, parseUrl as parseAddress, withoutProtocol } from './address'
import { findRouter, pageIdOf } from './pages'
import { isOpenExperiment, type ResolvedSiteData } from './site'

/** How many segments at the start of the path belong to the base address. The page comes after them. */
const URL_KINDS = {
  PREMIUM: 0,
  FREE_SITE: 1,
  QUV_INTERNAL_SINGLE_PATH: 1,
  QUV_INTERNAL: 2,
  TU: 2,
  REVIEW: 3,
  SARNEL: 3,
  PREVIEW: 7,
  SITE_HISTORY: 8,
} as const

export function isUrlToCurrentSite(site: ResolvedSiteData, address: ParsedUrl): boolean {
  const base = withoutProtocol(getBaseUrlWithPath(address, URL_KINDS[kindOf(site, address)]))
  const external = withoutProtocol(site.externalBaseUrl)
  return (
    isSamePlace(base, external) ||
    isSamePlace(base, site.unicodeExternalBaseUrl && withoutProtocol(site.unicodeExternalBaseUrl)) ||
    (site.isVidEziz === true && isSamePlace(withoutPage(site, base), external)) ||
    base.split('/')[0] === settings.sessionReplayHost ||
    base.startsWith(`${settings.storageHost}/quv-`)
  )
}

function kindOf(site: ResolvedSiteData, address: ParsedUrl): keyof typeof URL_KINDS {
  if (site.integration) return site.integration === 'tu' ? 'TU' : 'SARNEL'
  if (site.isFeedbackEndpoint) return 'REVIEW'
  if (site.isSiteHistoryEndpoint) return 'SITE_HISTORY'
  if (!site.isViewerMode) return 'PREVIEW'
  if (hasOwnDomain(site)) return 'PREMIUM'
  if (!site.isVidEziz && !isShownTemplate(site)) return 'FREE_SITE'
  return isSinglePath(site, address) ? 'QUV_INTERNAL_SINGLE_PATH' : 'QUV_INTERNAL'
}

function hasOwnDomain({ isPremiumDomain, externalBaseUrl, serviceTopology }: ResolvedSiteData): boolean {
  if (!isPremiumDomain) return false
  const { host, path } = parseAddress(externalBaseUrl)
  const isBelow = (domain: string | undefined): boolean => Boolean(domain) && host.endsWith(`.${domain}`)
  const { freeSiteDomain, responsiveFreeDomain, responsiveMainDomain } = settings
  if ([freeSiteDomain, responsiveFreeDomain, responsiveMainDomain].some(isBelow)) return false
  return !(isBelow(serviceTopology.baseDomain) && path.length > 1)
}

function isShownTemplate({ isTemplate, currentUrl, serviceTopology: { basePublicUrl } }: ResolvedSiteData): boolean {
  if (!isTemplate || !basePublicUrl) return false
  return withoutProtocol(currentUrl.full).startsWith(withoutProtocol(basePublicUrl))
}

const segmentsOf = (path: string): string[] => path.split('/').filter(Boolean)
const namesPage = (site: ResolvedSiteData, segment: string | undefined): boolean =>
  segment !== undefined && site.allPageIds.includes(pageIdOf(site, segment))

function isSinglePath(site: ResolvedSiteData, { path }: ParsedUrl): boolean {
  const [first, second] = segmentsOf(path)
  return namesPage(site, first) && !namesPage(site, second) && findRouter(site.routersConfigMap, second) !== undefined
}

/**
 * The base without the segment of a page. For the hosting service's own sites, the page may be counted as part of the
 * base.
 */
function withoutPage(site: ResolvedSiteData, base: string): string {
  const parts = segmentsOf(base)
  if (namesPage(site, parts.pop())) return parts.join('/')
  return isOpenExperiment(site, 'bv_bramloUrlFallback') && namesPage(site, parts.pop()) ? parts.join('/') : ''
}
