// The site's pages: their items, which of them may be shown, and what is special about the one that is.
import { mainPageIdOf, pageFilesOf, pageIdsBySegment } from '../../helpers/addresses/pages'
import type { PageItem } from '../../helpers/addresses/site'
import { own } from '../../helpers/records'
import { keysWhere, mapValues, record, value, type Read } from '../../model-runtime'
import type { DataItem, NavigationInfo } from '../../page/records'
import { data, mergedData, siteData } from '../data/data'
import { browserFlags, isAndroidOldBrowser } from '../input/browser'
import { input, isMobileView, items, navigationInfos, rendererModel } from '../input/inputModel'
import { currentRootIds, isPreview, masterPageData, primaryPage, primaryPageId, queryValue } from './site'

const addressed = ['Page', 'AppPage', 'PermaLink']
/** Items with addresses of their own. */
const addressedIds = keysWhere(siteData.document_data, item => addressed.includes(item.type))
const idsOfType = ($: Read, type: string): string[] => $(addressedIds).filter(id => $(mergedData.document_data, id)?.type === type)
/** Pages before pages of applications. */
export const allPageIds = value($ => [...idsOfType($, 'Page'), ...idsOfType($, 'AppPage')])
export const permalinkIds = value($ => idsOfType($, 'PermaLink'))

const pageData = (id: string, $: Read): PageItem | undefined => $(data.document_data, id)
export const pageDataItemsById = record($ => Object.fromEntries($(allPageIds).map(id => [id, pageData(id, $)])))
export const pageDataItemsWithMasterPage = record($ => ({ ...$(pageDataItemsById), masterPage: $(masterPageData) as PageItem | undefined }))

export const mainPageId = value($ => mainPageIdOf($(masterPageData), $(rendererModel).pageList))

const urlFormatModel = value($ => $(rendererModel).urlFormatModel)
export const mapFromPageUriSeoToPageId = record($ => {
  const pages = $(allPageIds).map(pageId => ({ pageId, pageUriSEO: ($(mergedData.document_data, pageId)?.['pageUriSEO'] as string) ?? '' }))
  return pageIdsBySegment(pages, $(urlFormatModel))
})

const shownPageIds = value($ => Object.values($(navigationInfos) ?? {}).map(info => (info as NavigationInfo | undefined)?.pageId))
export const inactivePageIds = value($ => $(allPageIds).filter(id => !$(shownPageIds).includes(id)))

export const primaryPageData = value($ => ($(primaryPageId) && pageData($(primaryPageId)!, $)) || undefined)

export const isLandingPage = value($ => {
  if (queryValue($, 'forceLandingPage') === 'true' || $(primaryPage)?.queryParams?.['forceLandingPage'] === 'true') return true
  return Boolean($(primaryPageData)?.[$(isMobileView) ? 'isMobileLandingPage' : 'isLandingPage'])
})

const pageList = value($ => $(rendererModel).pageList)
/** Entries of the page list, by page. */
export const pagesById = record($ => Object.fromEntries(($(pageList)?.pages ?? []).map(page => [page.pageId, page])))

const protectedPages = value($ => new Set($(rendererModel).passwordProtectedPages ?? []))
const approved = items('SiteMembersBaseAspect/approvedPasswordPages')
/** File names that arrived after a member or a password was accepted. */
export const authorizedFiles = items('SiteMembersBaseAspect/pagesJsonFileName')

/** Whether its password is still to be asked for. */
export function isPasswordPending($: Read, id: string): boolean {
  const isProtected = $(protectedPages).has(id) || Boolean((pageData(id, $) as DataItem | undefined)?.['pageSecurity']?.passwordDigest)
  return isProtected && !$(approved, id) && !$(isPreview)
}
/** Whether a page may be shown now. Pages that the list does not know always may. */
export const pageAllowedById = mapValues(
  pagesById,
  (page, id, $) => !isPasswordPending($, id) && Boolean(page.pageJsonFileName || $(authorizedFiles, id) || $(approved, id)),
)
export const isPageAllowed = ($: Read, id: string | undefined): boolean => (id ? $(pageAllowedById, id) : undefined) ?? true
export const isPrimaryPageAllowed = value($ => isPageAllowed($, $(primaryPageId)), true)

export const pageFileNames = record($ => pageFilesOf($(pageList), id => $(authorizedFiles, id)))

export const isDisplayedPage = ($: Read, id: string | null): boolean => $(currentRootIds).includes(id ?? '')
/** In the editor's preview only frame and page work, not the popup over them. */
export const isCompPageActive = ($: Read, id: string | undefined): boolean =>
  !$(isPreview) || queryValue($, 'isEditor') === 'false' || id === 'masterPage' || id === $(primaryPageId)

/** The page that waits until a member has signed in. */
export const pendingMemberNavigationPage = value($ => $(pagesById, $(input('NavigationBaseAspect/nextNavigationInfoForSM'))?.pageId))

/** A navigation may bring a colour in place of the page's own picture. */
export const pageBackground = value(($): Partial<DataItem> | undefined => {
  const backgrounds = $(primaryPageData)?.['pageBackgrounds'] as Record<string, DataItem> | undefined
  const background = own(backgrounds, $(isMobileView) ? 'mobile' : 'desktop')
  const color = $(primaryPage)?.pageBackgroundColorOverride
  return color ? { ...background, ref: { ...background?.['ref'], color, mediaRef: null } } : background
})
/** Its picture moves slower than the page. */
export const isBackgroundParallax = value($ => {
  const { scrollType, mediaRef } = $(pageBackground)?.['ref'] ?? {}
  const isPicture = mediaRef?.type === 'Image' || mediaRef?.type === 'QuvVideo'
  return isPicture && scrollType === 'parallax' && Boolean($(browserFlags).fixedSiteBackground) && !$(isAndroidOldBrowser)
})
