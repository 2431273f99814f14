// The functions of a site record about its pages: which pages exist, which ones are shown, and how the visitor opened
// them.
import { isDynamicPage, mainPageIdOf } from '../../helpers/addresses/pages'
import type { PageRecord } from '../../page/records'
import { DALFactory } from '../dataAccess'
import type { Operations, SiteData } from './siteData'
import { siteDataUtils } from './siteDataUtils'

const shown = (site: SiteData): Operations => {
  const getPrimaryPageId = () => site['_currentPageIds'].primaryPage
  // A root that isn't open gets the information of the master page.
  const getExistingRootNavigationInfo = (id: string) =>
    site['_currentRootInfos'][id] ?? site['_currentRootInfos'].masterPage
  return {
    getPrimaryPageId,
    getExistingRootNavigationInfo,
    getCurrentUrlPageId: getPrimaryPageId,
    getCurrentPopupId: () => site['_currentPageIds'].popupPage,
    isPopupOpened: () => Boolean(site['getCurrentPopupId']()),
    // An open popup takes precedence over the page beneath it.
    getFocusedRootId: () => site['getCurrentPopupId']() || site['getPrimaryPageId'](),
    // Without a popup, its empty id is filtered out. The order matters, because
    // `getAllStylesFromPossiblyRenderedRoots` derives from it which style wins.
    getAllPossiblyRenderedRoots: () =>
      ['masterPage', site['getPrimaryPageId'](), site['getCurrentPopupId']()].filter(Boolean),
    // Takes out popups only. The master page stays in the list: with the page 'home' and a popup
    // open, the result is 'masterPage' and 'home'.
    getRenderedRootsUnderMasterPage: () =>
      site['getAllPossiblyRenderedRoots']().filter((id: string) => !site['isPopupPage'](id)),
    setRootNavigationInfo: (info, isReset) => siteDataUtils.setRootNavigationInfo(site, info, isReset),
    getRootNavigationInfo: () => site['getExistingRootNavigationInfo'](site['getPrimaryPageId']()),
    getVisitedPages: () => site['visitedPages'],
    getPrefetchPages: () => site['prefetchPages'],
  }
}

/**
 * In viewer mode, the facts about pages mostly come from the page list of the renderer model.
 * Outside it, pages can change, so several functions read the data items instead.
 */
const list = (site: SiteData): Operations => {
  const pageList = () => site['rendererModel']?.pageList
  const entryOf = (id: string): PageRecord | undefined =>
    pageList()?.pages.find(({ pageId }: PageRecord) => pageId === id)
  const itemOf = (id: string) => site['getDataByQuery'](id)
  return {
    getPageList: pageList,
    // Outside viewer mode, the main page follows from the item of the master page. If that names
    // none, the id 'mainPage' is used.
    getMainPageId: () =>
      site['isViewerMode']()
        ? pageList().mainPageId
        : mainPageIdOf(site['getSiteStructure'](), undefined) || 'mainPage',
    getAllPageIds: () =>
      site['isViewerMode']() || site['isPreviewWithoutDocumentServices']()
        ? pageList().pages.map(({ pageId }: PageRecord) => pageId)
        : siteDataUtils.getAllPageIds(site),
    getPagesDataItems: () => site['getAllPageIds']().map(itemOf),
    getPageTitle: id => (site['isViewerMode']() ? entryOf(id) : itemOf(id))?.title,
    // The first check keeps a missing id from matching a main page id that is missing too.
    isHomePage: id => Boolean(id) && id === site['getMainPageId'](),
    // The master page is answered without looking up its item.
    isPopupPage: id => id !== 'masterPage' && Boolean(itemOf(id)?.isPopup),
    isDynamicPage: id => isDynamicPage(site['getRouters'](true), id),
    getRouters: isPassedThrough => site['getter'](['routers', 'configMap'], {}, isPassedThrough),
    // The address can force a landing page. Otherwise the item decides, with separate fields for
    // the mobile and the desktop view.
    isPageLandingPage: id =>
      Boolean(
        site['forceLandingPage'](site['currentUrl']) ||
          itemOf(id)?.[site['isMobileView']() ? 'isMobileLandingPage' : 'isLandingPage'],
      ),
    hasPage: id =>
      DALFactory.getInstance(site).isExist(DALFactory.getPointersInstance(site)['page'].getPagePointer(id)),
    hasPageData: id => Boolean(entryOf(id)?.pageJsonFileName),
    // Fills in missing file names and keeps those that exist. Without `names`, the loop has
    // nothing to do and the page list isn't even read.
    setPagesJsonFileName(names) {
      for (const page of names ? pageList().pages : []) page.pageJsonFileName ||= names[page.pageId]
    },
    getFixedPagesUrls: () => site['fixedPagesUrls'],
    addFixedPageUrl: (id, address) => void (site['fixedPagesUrls'][id] = address),
    // Looks directly into the document data of the master page, so an id found elsewhere doesn't
    // count.
    isPermalink: id => Boolean(id) && site['pagesData'].masterPage?.data?.document_data?.[id]?.type === 'PermaLink',
    getStructureCompId: () => 'masterPage',
    getSiteStructure: () => site['getDataByQuery']('masterPage'),
    isPlatformAppOnPage: (id, application) => site['pagesPlatformApplications']?.[application]?.[id] ?? false,
  }
}

export const navigation = (site: SiteData): Operations => ({ ...shown(site), ...list(site) })
