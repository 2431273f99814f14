// Small states that concern the whole site.
import { joinURL, parseUrl, toUrl } from '../../helpers/addresses/address'
import { getMediaUrl } from '../../helpers/look/fonts'
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import { siteXForDesktop } from '../../view-model/site/screen'

/**
 * Has no state of its own and only lends a function to the instance.
 */
export const siteAspect: Aspect = {
  name: 'SiteAspect',
  functionLibrary: { getSiteXForDesktop: siteXForDesktop },
}
/** Frames and full-screen windows hide the site behind them. */
export const siteRootAspect: Aspect = {
  name: 'SiteRootAspect',
  defaultModel: { siteRootHidden: false, siteRootAriaHidden: false },
}
/** Whether a component has answered the current click already. */
export const feskSiteAspect: Aspect = { name: 'FeskSiteAspect', defaultModel: { customClickOccurred: false } }
export const stubAspect: Aspect = { name: 'StubAspect', defaultModel: { componentsToKeep: {} } }

/**
 * Each flag whose name ends in `Allowed` starts as true, so a feature is held back only after
 * something sets its flag to false, as `qaAspect` does for `isQuvAdsAllowed`.
 */
export const renderFlagsAspect: Aspect = {
  name: 'RenderFlags',
  defaultModel: {
    allowSiteOverflow: true, componentPreviewStates: {}, componentViewMode: 'preview', hideSiteBackground: false, isComponentVisible: {},
    shouldBlockGoogleMapInteraction: false, shouldResetTinyMenuZIndex: false, shouldResetSlideShowNextPrevButtonsPosition: false,
    shouldResetSubscribeFormMinMaxWidth: false, shouldUpdateJsonFromMeasureMap: false, showControllers: false,
    ignoreComponentsCollapsedProperty: [], ignoreComponentsHiddenProperty: [], isPlayingAllowed: true, isZoomAllowed: true,
    isSocialInteractionAllowed: true, isExternalNavigationAllowed: true, isBackToTopButtonAllowed: true, isQuvAdsAllowed: true,
    isSlideShowGalleryClickAllowed: true, isTinyMenuOpenAllowed: true, renderFixedPositionContainers: true,
    shouldResetGalleryToOriginalState: false, shouldResetComponent: true, siteScale: 1, allowShowingFixedComponents: true,
    renderFixedPositionBackgrounds: true, showHiddenComponents: false, initQuvCode: true, isComponentTransitionAllowed: true,
    extraSiteHeight: 0, shouldRenderTPAsIframe: true, layoutMechanism: null, renderSticky: true, renderScrollSnap: true,
  },
}
/**
 * The name begins with a small letter, unlike its neighbours. The list of features exports the
 * state under exactly this spelling, so both have to change together.
 */
export const renderFlagsOverridesAspect: Aspect = { name: 'renderFlagsOverridesAspect', defaultModel: {} }

export const addressAspect: Aspect = {
  name: 'UrlUtilsAspect',
  functionLibrary: {
    // A missing address, or one that gives no URL, ends as an empty string and never as
    // `undefined`.
    origin: (address: { full?: string } | undefined): string => toUrl(address?.full)?.origin ?? '',
    // Takes one part or a list of them: 'a' becomes ['a'], and ['a', 'b'] stays as it is. A
    // missing base counts as an empty string.
    joinURL: (base: string | undefined, parts: string | string[]): string => joinURL(base ?? '', ...[parts].flat()),
    parseAddress: parseUrl,
    getMediaUrl,
  },
}

/** Automated tests ask for components by name. */
export const qaAspect: Aspect<FeskInstance> = {
  name: 'QaAspect',
  init(instance, { logger }) {
    const window = instance.$read(windowObject)
    // Without a window there is nothing to test in, and outside of QA mode the test interface is
    // not even loaded.
    if (!window || !instance.$model['isQA']) return
    // Set at once and not after the import below, so the flag does not depend on when the test
    // interface arrives.
    if (instance.$model.currentUrl.query['hideComponents']?.includes('QuvAds')) instance.setRenderFlag('isQuvAdsAllowed', false)
    // Nobody waits for this import, so `init` returns before the interface is open. The catch
    // covers both a failed download and an error while opening.
    import('./testInterface')
      .then(({ openTestInterface }) => openTestInterface(instance, window))
      .catch(error => logger.captureError(error))
  },
}
