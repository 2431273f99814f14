// Decides what happens on a click on a link: the browser follows it, nothing happens, or the site changes the page
// without a reload.
import { toUrl } from '../../helpers/addresses/address'
import { errorPages } from '../../helpers/settings'
import type { NavigationInfo } from '../../page/records'

/** The facts about a clicked link. */
export interface ClickedLinkInfo {
  href: string | null
  target: string | null
  pageItemAdditionalData: string | null
  anchorData: string | null
  /** The id of the component that holds the link. */
  compId?: string | undefined
  /** The address of a popup, which is never shown in the browser's address bar. */
  noUrlChangeAttr: string | null
  isChangingUrl: boolean
  isKeepingRoots: boolean
  cancelLink: boolean
}

export interface ClickContext {
  parseNavInfo(address: string): Partial<NavigationInfo> | undefined | null
  currentPage: Partial<NavigationInfo> | undefined
  /** The site's own page for addresses that name none. Those may be files, or old ones that the server knows. */
  notFoundPage?: string | undefined
  /** Whether a component has already reacted to this click. */
  isHandled: boolean
  /** Whether Ctrl, Cmd or Shift was pressed, which opens links in another window. */
  isModified: boolean
  /** Whether the browser saves what is at the address, and doesn't show it. */
  isDownload: boolean
  isExternalNavigationAllowed: boolean
  /** Only set if each language has its own subdomain. */
  currentLanguage?: string | undefined
}
type ClickResult = { act: 'follow' | 'cancel' | 'refuse' | 'navigate' } | { act: 'switchLanguage'; language: string }

export const linkInfo = (link: Element): ClickedLinkInfo => {
  const noUrlChangeAttr = link.getAttribute('data-no-physical-url')
  return {
    href: link.getAttribute('href'),
    target: link.getAttribute('target'),
    pageItemAdditionalData: link.getAttribute('data-page-item-context'),
    anchorData: link.getAttribute('data-anchor'),
    compId: link.parentElement?.closest('[id]')?.id,
    noUrlChangeAttr,
    isChangingUrl: !noUrlChangeAttr,
    isKeepingRoots: Boolean(link.getAttribute('data-keep-roots')),
    cancelLink: Boolean(link.getAttribute('data-cancel-link')),
  }
}

export function resultOfClick(info: ClickedLinkInfo, context: ClickContext): ClickResult {
  const { target } = info
  const { isExternalNavigationAllowed, currentPage } = context
  const address = info.noUrlChangeAttr || info.href
  // Entries of menus may be links without an address.
  const page = address === null ? undefined : context.parseNavInfo(address)
  // A popup can't be opened in another window.
  const isNewWindow = target === '_blank' && info.isChangingUrl
  const leavesPage =
    !isNewWindow &&
    page &&
    (isOther(page.pageId, currentPage?.pageId) || isOther(page.innerRoute, currentPage?.innerRoute))

  if (info.cancelLink) return { act: 'cancel' }
  if (context.isHandled && ((!page && target === '_self') || leavesPage)) return { act: 'cancel' }
  if (!page && runsScript(address, context.isDownload)) return { act: 'cancel' }

  const isOutside = (!page && target === '_self') || address?.startsWith('mailto') || (isNewWindow && page?.pageId)
  if (!isExternalNavigationAllowed && isOutside) return { act: 'refuse' }
  const isMissing =
    page?.pageId === errorPages.NOT_FOUND ||
    // Links within that page stay there.
    (page?.pageId === context.notFoundPage && isOther(page?.pageId, currentPage?.pageId))
  if (isMissing && !isExternalNavigationAllowed) return { act: 'cancel' }
  const opensElsewhere = context.isModified && info.isChangingUrl && isExternalNavigationAllowed
  if (!page || isNewWindow || isMissing || opensElsewhere) return { act: 'follow' }

  const language = page.queryParams?.['lang']
  const switches =
    context.currentLanguage !== undefined && typeof language === 'string' && language !== context.currentLanguage
  return switches ? { act: 'switchLanguage', language } : { act: 'navigate' }
}

/**
 * Whether a link would run a script. `URL` parses it like the browser, which ignores some signs inside "javascript:".
 */
const runsScript = (address: string | null, isDownload: boolean): boolean =>
  ['javascript:', 'vbscript:', ...(isDownload ? [] : ['data:'])].includes(toUrl(address)?.protocol ?? '')
const isOther = (next: unknown, current: unknown): boolean => Boolean(next) && next !== current
