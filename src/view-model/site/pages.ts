// The site's pages: their data items, which of them the visitor may see, and facts about the current one.
import { mainPageIdOf, pageFilesOf, pageIdsBySegment } from '../../helpers/addresses/pages'
import type { PageItem } from '../../helpers/addresses/site'
import { own } from '../../helpers/records'
import { keysWhere, mapValues, type Read, record, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data, mergedData, siteData } from '../data/data'
import { everydayBrowserFlags, isAndroidOldBrowser } from '../input/browser'
import { isMobileView, items, rendererModel } from '../input/inputModel'
import {
  currentRootIds,
  isPreview,
  masterPageData,
  popupPage,
  popupPageId,
  primaryPage,
  primaryPageId,
  queryValue,
} from './site'

const addressed = ['Page', 'AppPage', 'PermaLink']
/** The ids of items that have an address. */
const addressedIds = keysWhere(siteData.document_data, item => addressed.includes(item.type))
const idsOfType = ($: Read, type: string): string[] =>
  $(addressedIds).filter(id => $(mergedData.document_data, id)?.type === type)
/** The ids of all pages. Pages of apps are last. */
export const allPageIds = value($ => [...idsOfType($, 'Page'), ...idsOfType($, 'AppPage')])
export const permalinkIds = value($ => idsOfType($, 'PermaLink'))

const pageData = (id: string, $: Read): PageItem | undefined => $(data.document_data, id)
export const pageDataItemsById = record($ => Object.fromEntries($(allPageIds).map(id => [id, pageData(id, $)])))
export const pageDataItemsWithMasterPage = record($ => ({
  ...$(pageDataItemsById),
  masterPage: $(masterPageData) as PageItem | undefined,
}))

export const mainPageId = value($ => mainPageIdOf($(masterPageData), $(rendererModel).pageList))

const urlFormatModel = value($ => $(rendererModel).urlFormatModel)
export const mapFromPageUriSeoToPageId = record($ => {
  const pages = $(allPageIds).map(pageId => ({
    pageId,
    pageUriSEO: ($(mergedData.document_data, pageId)?.['pageUriSEO'] as string) ?? '',
  }))
  return pageIdsBySegment(pages, $(urlFormatModel))
})

export const primaryPageData = value($ => ($(primaryPageId) && pageData($(primaryPageId)!, $)) || undefined)

export const isLandingPage = value($ => {
  if (queryValue($, 'forceLandingPage') === 'true' || $(primaryPage)?.queryParams?.['forceLandingPage'] === 'true') {
    return true
  }
  return Boolean($(primaryPageData)?.[$(isMobileView) ? 'isMobileLandingPage' : 'isLandingPage'])
})

const pageList = value($ => $(rendererModel).pageList)
/** The entries of the page list, by page id. */
export const pagesById = record($ => Object.fromEntries(($(pageList)?.pages ?? []).map(page => [page.pageId, page])))

const protectedPages = value($ => new Set($(rendererModel).passwordProtectedPages ?? []))
const approved = items('SiteMembersBaseAspect/approvedPasswordPages')
/** The file names of protected pages, which the server sent after accepting a password or a member. */
export const authorizedFiles = items('SiteMembersBaseAspect/pagesJsonFileName')

/** Whether the visitor must still enter the page's password. */
export function isPasswordPending($: Read, id: string): boolean {
  const isProtected =
    $(protectedPages).has(id) || Boolean((pageData(id, $) as DataItem | undefined)?.['pageSecurity']?.passwordDigest)
  return isProtected && !$(approved, id) && !$(isPreview)
}
/** Whether the visitor may see each listed page now. Pages that aren't listed may always be shown. */
const pageAllowedById = mapValues(
  pagesById,
  (page, id, $) =>
    !isPasswordPending($, id) && Boolean(page.pageJsonFileName || $(authorizedFiles, id) || $(approved, id)),
)
export const isPageAllowed = ($: Read, id: string | undefined): boolean =>
  (id ? $(pageAllowedById, id) : undefined) ?? true
export const isPrimaryPageAllowed = value($ => isPageAllowed($, $(primaryPageId)), true)
/** The open popup, if the visitor may not see it. */
export const closedPopup = value($ => (isPageAllowed($, $(popupPageId)) ? undefined : $(popupPage)))

export const pageFileNames = record($ => pageFilesOf($(pageList), id => $(authorizedFiles, id)))

export const isDisplayedPage = ($: Read, id: string | null): boolean => $(currentRootIds).includes(id ?? '')
/** The background of the current page. A navigation can set a colour that replaces the page's picture. */
export const pageBackground = value(($): Partial<DataItem> | undefined => {
  const backgrounds = $(primaryPageData)?.['pageBackgrounds'] as Record<string, DataItem> | undefined
  const background = own(backgrounds, $(isMobileView) ? 'mobile' : 'desktop')
  const color = $(primaryPage)?.pageBackgroundColorOverride
  return color ? { ...background, ref: { ...background?.['ref'], color, mediaRef: null } } : background
})
/** Whether the background picture moves more slowly than the page when the visitor scrolls. */
export const isBackgroundParallax = value($ => {
  const { scrollType, mediaRef } = $(pageBackground)?.['ref'] ?? {}
  const isPicture = mediaRef?.type === 'Image' || mediaRef?.type === 'QuvVideo'
  return (
    isPicture &&
    scrollType === 'parallax' &&
    Boolean($(everydayBrowserFlags).fixedSiteBackground) &&
    !$(isAndroidOldBrowser)
  )
})
