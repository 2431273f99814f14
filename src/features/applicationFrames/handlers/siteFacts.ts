// Applications ask about the site, the current page and the visit.
import { withoutResetToken } from '../../../helpers/addresses/resetToken'
import type { DataItem } from '../../../page/records'
import { windowObject } from '../../../view-model/input/browser'
import { currentUrl, viewerModel } from '../../../view-model/input/inputModel'
import { sharedBy } from '../../../view-model/joints'
import { primaryPageData } from '../../../view-model/site/pages'
import { editMode } from '../../../view-model/site/renderFlags'
import { currentNavigationInfo, primaryPageId } from '../../../view-model/site/site'
import type { AppHandlers } from '.'

/**
 * Applications whose version is 1.42.0 or later get no siteTitle from siteInfo.
 */
const FIRST_WITHOUT_SITE_TITLE = [1, 42, 0]
/** The first part that differs decides. */
function isAtLeast(version: string | undefined, smallest: readonly number[]): boolean {
  // Parts become numbers, since as text "9" would come after "42". A missing version counts as 0,
  // and so do missing parts.
  const parts = (version ?? '0').split('.').map(Number)
  // For "1.9.3" the first difference from 1.42.0 is at index 1, and 9 is not greater than 42, so
  // the answer is false. "1.42" differs nowhere, gives -1 and counts as at least that version.
  const at = smallest.findIndex((part, index) => (parts[index] ?? 0) !== part)
  return at < 0 || (parts[at] ?? 0) > smallest[at]!
}

export const siteFacts = {
  siteInfo({ site: { $read }, version }) {
    const page = $read(primaryPageData) as Partial<DataItem> | undefined
    const document = $read(windowObject)?.document
    return {
      pageTitle: document?.title,
      ...(!isAtLeast(version, FIRST_WITHOUT_SITE_TITLE) && { siteTitle: page?.['title'] }),
      pageTitleOnly: page?.['title'],
      siteDescription: page?.['descriptionSEO'],
      siteKeywords: page?.['metaKeywordsSEO'],
      url: withoutResetToken($read(currentUrl)?.full ?? ''),
      baseUrl: $read(viewerModel)?.externalBaseUrl,
      referer: withoutResetToken(document?.referrer ?? ''),
    }
  },
  getViewMode: ({ site }) => ({ editMode: site.$read(editMode) }),
  getCurrentPageId: ({ site }) => site.$read(primaryPageId),
  getCurrentPageNavigationInfo({ site }) {
    // Without navigation info the answer is still a PageLink, with an undefined pageId.
    const { pageId, routerDefinition, innerRoute } = site.$read(currentNavigationInfo) ?? {}
    return routerDefinition
      ? { type: 'DynamicPageLink', innerRoute, routerId: routerDefinition.routerId }
      : { type: 'PageLink', pageId }
  },
  getUserSession: ({ site }) => site.$read(viewerModel)?.sessionInfo?.svSession,
  // The spread turns a missing aspect into an empty object, so the application gets an object
  // either way.
  getAdsOnPage: ({ site }) => ({ ...sharedBy(site.$read, 'QuvAdsAspect')?.measures(site.$read) }),
  // A site without the platform answers with an error at once, as there is no site code to wait
  // for.
  waitForQuvCodeWorkerToBeReady: ({ site }) =>
    site.$model.platformModel.hasPlatform ? site.$call('waitForSiteCode') : { error: true },
  getCtToken: ({ site }) => site.$read(viewerModel)?.sessionInfo?.ctToken,
} satisfies Partial<AppHandlers>
