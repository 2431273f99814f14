// Questions about rendered links: where they lead, and whether that is outside the site.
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

/** The address that a rendered link leads to. For popups it isn't in `href`. */
export const getLinkUrlFromLinkProps = (link: RenderedLink): string | undefined =>
  link.href === POPUP_HREF ? (link['data-no-physical-url'] as string | undefined) : link.href
