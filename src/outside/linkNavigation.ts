// Follows links for external code, without a click by the visitor. Also selects what such code can read about a link.
import { getDocumentLink, getEmailLink, getPhoneLink, getWhatsAppLink } from '../helpers/addresses/linkAddresses'
import { renderLink } from '../helpers/addresses/links'
import { publicLink } from '../helpers/addresses/menuEntries'
import { parseSiteUrl } from '../helpers/addresses/siteAddress'
import { own } from '../helpers/records'
import type { DataItem, NavigationInfo } from '../page/records'
import { type AnySite, getResolvedSiteData } from './addresses'

/** The functions of the running site that we need to follow a link. */
export interface SiteNavigation {
  getSiteData(): AnySite
  navigateToPage(request: NavigationInfo, ...flags: boolean[]): void
  scrollToAnchor(anchorId: string): void
  /** Calls `callback` once, after the next navigation. */
  registerNavigationComplete(callback: () => void): void
}
type OnError = (failure: { error: { message: string } }) => void
interface Surroundings {
  window: Pick<Window, 'open'> & { location: Pick<Location, 'href'> }
  onError?: OnError | undefined
}

/** A link as it is stored. It refers to pages and anchors by their ids. */
type StoredLink = Record<string, any>

/** Follows a link. Links to other sites do nothing here, since the browser itself follows those. */
export function navigateToLink(site: SiteNavigation, link: StoredLink | undefined, surroundings: Surroundings): void {
  if (link) own(followers, link['type'])?.(site, link, surroundings)
}

type Follow = (site: SiteNavigation, link: StoredLink, surroundings: Surroundings) => void
const leaveFor =
  (addressOf: (link: StoredLink) => string): Follow =>
  (_, link, { window }) => {
    window.location.href = addressOf(link)
  }

const followers: Record<string, Follow> = {
  PageLink(site, { pageId }, { onError }) {
    if (pageId) navigateToPage(site, idOf(pageId), { onError })
    else report(onError, 'missing pageId property for PageLink')
  },
  AnchorLink(site, { pageId, anchorDataId }, { onError }) {
    if (!pageId) return report(onError, 'missing pageId property for AnchorLink')
    const id = idOf(pageId)
    const { primaryPageId } = getResolvedSiteData(site.getSiteData())
    if (id === 'masterPage' || id === primaryPageId) site.scrollToAnchor(anchorDataId)
    else navigateToPage(site, id, { anchorData: anchorDataId, onError })
  },
  EmailLink: leaveFor(getEmailLink),
  PhoneLink: leaveFor(getPhoneLink),
  WhatsAppLink: leaveFor(getWhatsAppLink),
  DocumentLink: (site, link, { window }) =>
    void window.open(getDocumentLink(link, getResolvedSiteData(site.getSiteData())), '_self'),
  DynamicPageLink(site, link) {
    const siteData = getResolvedSiteData(site.getSiteData())
    const info = parseSiteUrl(siteData, renderLink(link as DataItem, siteData, {}).href ?? '')
    const { anchorDataId: anchorData } = link
    if (info) site.navigateToPage({ ...info, ...(anchorData && { anchorData }) }, false, false)
  },
}

interface PageOptions {
  /** The pages to which this may lead. Without a list, all pages of the site. */
  pageIds?: readonly string[] | undefined
  noTransition?: boolean
  anchorData?: string | undefined
  onComplete?: () => void
  onError?: OnError | undefined
}

export function navigateToPage(site: SiteNavigation, pageId: string, options: PageOptions = {}): void {
  const { noTransition, anchorData, onComplete, onError } = options
  const pageIds = options.pageIds ?? getResolvedSiteData(site.getSiteData()).allPageIds
  if (!pageIds.includes(pageId)) return report(onError, `Page id "${pageId}" was not found.`)
  if (onComplete) site.registerNavigationComplete(onComplete)
  site.navigateToPage({ pageId, ...(noTransition && { transition: 'none' }), ...(anchorData && { anchorData }) })
}

const idOf = (reference: string): string => reference.replace('#', '')
const report = (onError: OnError | undefined, message: string): void => onError?.({ error: { message } })

export const getRelevantLinkDataFromMenuItem = ({ link }: { link?: DataItem }): Record<string, unknown> =>
  publicLink(link)
