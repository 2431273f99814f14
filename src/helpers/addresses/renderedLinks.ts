// What a rendered link leads to.
import type { RenderedLink } from './links'
import { POPUP_HREF } from './safeAddress'
import type { ResolvedSiteData } from './site'
import { parseSiteUrl } from './siteAddress'

export const isEmailLink = (text: string | undefined): boolean => Boolean(text?.startsWith('mailto'))
export const isRelativeUrl = (text: string | undefined): boolean => Boolean(text?.startsWith('/'))
export function isExternalLink(site: ResolvedSiteData, text: string | undefined): boolean {
  if (!text || text === POPUP_HREF || isEmailLink(text)) return false
  const files = site.serviceTopology.userFileDomainUrl
  return !(files && text.startsWith(files)) && !parseSiteUrl(site, text)
}

/** Where a rendered link goes, also when it opens a popup. */
export const getLinkUrlFromLinkProps = (link: RenderedLink): string | undefined =>
  link.href === POPUP_HREF ? (link['data-no-physical-url'] as string | undefined) : link.href
