// The functions of a site record about its environment: the view, the device, the kind of site, options in the
// address, and sizes.
import { isOpenExperiment } from '../../helpers/addresses/site'
import { desktopWidth, isFacebookSite, MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import { siteXForDesktop } from '../../layout/place'
import { VIEW_MODES } from '../dataAccess'
import type { Operations, SiteData } from './siteData'
import { siteDataUtils } from './siteDataUtils'

/**
 * The name may be in any case, but the value must be exactly true in small letters: isQA=true
 * counts, isqa=TRUE doesn't.
 */
export const isQueryParamOn = ({ query }: { query?: Record<string, string> } = {}, name: string): boolean =>
  Object.entries(query ?? {}).some(([key, value]) => key.toLowerCase() === name.toLowerCase() && value === 'true')

/**
 * Without a document, as on a server, sizes count as 0.
 */
const bodySize = (side: 'clientWidth' | 'clientHeight'): number =>
  typeof document === 'undefined' ? 0 : document.body[side]

const view = (site: SiteData): Operations => ({
  isMobileView(): boolean {
    // The check is for a boolean because a forced false must win as well. Setting undefined with
    // setMobileView returns the choice to the rules below.
    if (typeof site['_forceMobileView'] === 'boolean') return site['_forceMobileView']
    if (!siteDataUtils.isMobileStructureExists(site)) return false
    // Any other filled value, not just false, selects the desktop view, even on a phone.
    if (site['showmobileview']) return site['showmobileview'] === 'true'
    return Boolean(site['isMobileDevice']() && site['isMobileOptimizedOn']())
  },
  setMobileView: isMobile => void (site['_forceMobileView'] = isMobile),
  isMobileOptimizedOn: () => site['rendererModel']?.siteMetaData?.adaptiveMobileOn,
  getViewMode: () => (site['isMobileView']() ? VIEW_MODES.MOBILE : VIEW_MODES.DESKTOP),
  isMobileDevice: () => site['_isMobileDevice'],
  isTabletDevice: () => site['_isTabletDevice'],
  isTouchDevice: () => site['isTabletDevice']() || site['isMobileDevice'](),
  // Either the view or the device is enough for mobile, so a desktop browser that shows the mobile
  // view counts, and so does a phone that shows the desktop view.
  getDeviceType: () =>
    site['isMobileView']() || site['isMobileDevice']() ? 'mobile' : site['isTabletDevice']() ? 'tablet' : 'desktop',
  isGoogleBot: () => site['os'].googleBot ?? false,
  getBrowser: () => site['browser'],
  getOs: () => site['os'],
  browserFlags: () => site['_browserFlags'],
  isPageProtectionEnabled: () => site['renderFlags'].isPageProtectionEnabled,
  // Only an explicit false in the settings turns this on. A missing setting leaves the decision to
  // the experiment.
  isVisualFocusEnabled: () =>
    site['getSiteStructure']()?.accessibilitySettings?.visualFocusDisabled === false ||
    isOpenExperiment({ rendererModel: site['rendererModel'] }, 'sv_forceVisualFocus'),
})

const kind = (site: SiteData): Operations => {
  const siteInfo = () => site['rendererModel']?.siteInfo ?? {}
  // Compares only the start of the path, and gives false for every path in viewer mode.
  const isBelow = (path: string): boolean =>
    !site['isViewerMode']() && Boolean(site['currentUrl'].path?.startsWith(path))
  return {
    // The presence of the public model is what defines viewer mode, and several functions here
    // depend on it.
    isViewerMode: () => Boolean(site['publicModel']),
    isPreviewMode: () => site['rendererModel'].previewMode,
    isPreviewWithoutDocumentServices: () => !site['isViewerMode']() && !site['loadDocumentServices'],
    isTemplate: () => siteInfo().documentType === 'Template',
    isVidEziz: () => siteInfo().documentType === 'VidEziz',
    isFacebookSite: () => isFacebookSite({ siteInfo: siteInfo() }),
    isFeedbackEndpoint: () => isBelow('/editor/review'),
    isSiteHistoryEndpoint: () => isBelow('/editor/revisions/view'),
    isInSSR: () => site['_isInSSR'],
    isClientAfterSSR: () => site['_isClientAfterSSR'],
    isFirstRenderAfterSSR: () => site['_isFirstRenderAfterSSR'],
    isAfterSSSRSuccess: () => site['_isAfterSSSRSuccess'],
    isInSeo: () => Boolean(site['rendererModel'].seo),
    isCacheable: () => Boolean(site['publicModel']?.cacheable),
    getSiteMeshReadyFallbackFlag: () => Boolean(site['publicModel']?.siteMeshReady),
  }
}

const switches = (site: SiteData): Operations => {
  const query = (name: string): string | undefined => site['currentUrl'].query?.[name]
  return {
    // With debug=all both this and hasDebugQueryParam are true. With debug=1 only the latter is.
    isDebugMode: () => query('debug') === 'all',
    hasDebugQueryParam: () => Boolean(query('debug')),
    isQaMode: () => isQueryParamOn(site['currentUrl'], 'isqa'),
    getHideComponentsQAList: () => query('hideComponents'),
    getRequestedLayoutMechanism: () => query('layoutMechanism'),
    forceLandingPage: url => url.query?.forceLandingPage,
  }
}

const sizes = (site: SiteData): Operations => ({
  getScreenSize: () => site['screenSize'],
  getScreenWidth: () => site['getScreenSize']().width,
  getScreenHeight: () => site['getScreenSize']().height,
  updateScreenSize(size) {
    // A size given by the caller is used as it is. Otherwise the mobile view takes its fixed
    // width, and only the height comes from the body.
    const { width, height } = size ?? {
      width: site['isMobileView']() ? MOBILE_WIDTH : site['getBodyClientWidth'](),
      height: site['getBodyClientHeight'](),
    }
    siteDataUtils.updateScreenSize(site, { width, height })
    site['isPortrait'] = site['mobile'].isPortrait()
  },
  getBodyClientWidth: () => bodySize('clientWidth'),
  getBodyClientHeight: () => bodySize('clientHeight'),
  getScrollBarWidth(): number {
    // This must come first, because the last line reads window, which a server doesn't have.
    if (site['isInSSR']() || site['browser'].firefox) return 0
    const { measureMap } = site
    if (measureMap) return measureMap.innerWidth.screen - measureMap.clientWidth
    // With a window 1280 wide and a stored screen width of 1263, the scroll bar takes 17.
    return (site['isMobileView']() ? MOBILE_WIDTH : window.innerWidth) - site['getScreenWidth']()
  },
  getSiteWidth: () =>
    site['isMobileView']()
      ? MOBILE_WIDTH
      : desktopWidth({ siteInfo: site['rendererModel']?.siteInfo ?? {} }, site['getSiteStructure']()),
  // A phone gets 0 even when it shows the desktop view, although getSiteWidth then returns the
  // desktop width.
  getSiteX: () =>
    site['isMobileView']() || site['isMobileDevice']()
      ? 0
      : siteXForDesktop(site['getSiteWidth'](), site['getScreenWidth']()),
  getPageMinHeight: () => (site['isMobileView']() ? 200 : 500),
  getSliderGalleryMeasures(id) {
    const width = site['measureMap']?.width
    // The measured widths are stored under the id joined with a suffix: for the id g these are
    // gimages and gitemsContainer. Before anything is measured, the result is an empty object.
    return width && id ? { imagesWidth: width[`${id}images`], itemsContainerWidth: width[`${id}itemsContainer`] } : {}
  },
  getPopupsContainer: () => document.getElementById('POPUPS_ROOT'),
})

/** The functions about the banner that is shown above free sites. */
const banner = (site: SiteData): Operations => {
  const isShown = (): boolean => siteDataUtils.isQuvAdsAllowed(site) && site['shouldShowQuvAds']()
  return {
    // A template shows the banner only in preview mode.
    shouldShowQuvAds: () =>
      !site['isVidEziz']() &&
      !(site['isTemplate']() && !site['isPreviewMode']()) &&
      site['currentUrl'].query?.inBizMgr !== 'true',
    getQuvTopAdHeight(): number {
      if (!isShown()) return 0
      if (!site['isMobileView']()) return 50
      const isOnItsSide = site['isMobileDevice']() && site['mobile'].isLandscape()
      // On mobile, space is kept only under a fixed header, and not on a phone held sideways. For
      // a header that isn't fixed this gives 0, while getRealQuvAdsHeight still gives 38. On
      // desktop both give 50.
      return siteDataUtils.isHeaderFixedPosition(site) && !isOnItsSide ? 38 : 0
    },
    getRealQuvAdsHeight: () => (isShown() ? (site['isMobileView']() ? 38 : 50) : 0),
    // The margin is read through the record, so getPageMargins follows any change in the banner's
    // height rules.
    getPageTopMargin: () => site['getQuvTopAdHeight'](),
    getPageBottomMargin: () => 0,
    getPageMargins: () => ({ bottom: site['getPageBottomMargin'](), top: site['getPageTopMargin']() }),
  }
}

/**
 * The groups call each other through site, for example the banner asks for the mobile view. All
 * five must be on the record before one of these functions is called.
 */
export const environment = (site: SiteData): Operations => ({
  ...view(site),
  ...kind(site),
  ...switches(site),
  ...sizes(site),
  ...banner(site),
})
