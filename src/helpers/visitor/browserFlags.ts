// Lists all that a browser supports or does wrong. Few components and external packages ask for most of it.
import { type DetectedBrowser, everydayFlags, isKnown, majorVersion } from './browser'

interface OpenExperiments {
  sv_tpaMobileViewportFix?: boolean
  /**
   * Goes to `everydayFlags` as `hasGridsForBots`, where it matters only for Googlebot with Chrome
   * 41. If it is left out, the default `false` applies there.
   */
  bv_meshForGoogleBots?: boolean
}

/**
 * Derived from what `allFlags` returns, so a flag added there appears here by itself. Each flag is
 * optional because an unknown browser gets an empty record.
 */
type BrowserFlags = Readonly<Partial<ReturnType<typeof allFlags>>>

/** The flags of a browser. An unknown browser has none. */
export const getBrowserFlags = (detected: DetectedBrowser, experiments: OpenExperiments = {}): BrowserFlags =>
  isKnown(detected) ? allFlags(detected, experiments) : {}

/**
 * Expects a known browser, which `getBrowserFlags` checks first: with an empty record, flags
 * written as "not Microsoft" would come out as true. A missing version counts as 0, so Safari
 * without one is treated like an old Safari.
 */
function allFlags(detected: DetectedBrowser, experiments: OpenExperiments) {
  const { os, browser } = detected
  // At most one of these is true, because detection stops at the first pattern that matches.
  const { chrome = false, firefox = false, safari = false, ie = false, edge = false } = browser
  const { ipad = false, iphone = false, ios = false } = os
  const isMicrosoft = ie || edge
  return {
    ...everydayFlags(detected, experiments.bv_meshForGoogleBots),
    animateRevealScrubAction: isMicrosoft || firefox,
    animateParallaxScrubAction: edge,
    animateTinyMenuIcon: !(safari && os.mac),
    preserve3DParallaxScrubAction: !((safari && majorVersion(browser.version) >= 9) || firefox),
    positionFixedShouldBeAbsoluteAtPageBottom: ios && majorVersion(os.version) >= 11 && (safari || chrome),
    clipParallaxWithWebkitClipPath: safari,
    fixedBackgroundColorBackdrop: chrome || firefox,
    forceOverflowScroll: iphone,
    doubleResetMobileViewport: Boolean(experiments.sv_tpaMobileViewportFix) && chrome && !iphone && !ipad,
    shouldDisableSmoothScrolling: chrome || edge,
    mixBlendModeSupported: !isMicrosoft,
    svgImageOnLoadEvent: (firefox || chrome) && !ios,
    ios,
    cssClipPathSupported: !isMicrosoft,
    cssVariablesSupported: !ie,
    webpImageSupported: chrome,
    webglCrossOriginSupported: !(safari && majorVersion(browser.version) <= 10),
    webglVideoTextureSupported: !ie,
    useDropShadowFilterOnVideo: ios || !(firefox || chrome),
    cssFeatureQueriesSupported: !ie,
  }
}
