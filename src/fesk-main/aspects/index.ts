// All features of the viewer, in the order in which they start.
import { nonPageItemZoomAspect } from '../../components/zoom/nonPageItemZoom'
import type { Aspect } from '../../model-runtime'
import { anchorAspect } from './anchors'
import { aspectComponentsAspect } from './aspectComponents'
import { biAspect } from './bi'
import { browserAspect, siteBackgroundAspect } from './browser'
import { consentAspect } from './consent'
import { accessibilityAspect, visualFocusAspect } from './focusRing'
import { fontsAspect } from './fonts'
import { fullScreenAspect } from './fullScreen'
import { keyboardAspect } from './keyboard'
import { languagesAspect } from './languages'
import { loggerAspect } from './logger'
import { navigationAspect, navigationBaseAspect, renderedLinkAspect } from './navigation'
import { performanceAspect } from './performance'
import { popupPageAspect } from './popups'
import { clickAspect, focusAspect, touchAspect } from './pointer'
import { componentsRenderAspect } from './render'
import { behaviorsAspect, runtimeAspect } from './runtime'
import { screenAspect, visibilityAspect } from './screen'
import { scrollAspect } from './scroll'
import { scrollBlockerAspect } from './scrollBlocker'
import { seoAspect } from './seo'
import {
  addressAspect, feskSiteAspect, qaAspect, renderFlagsAspect, renderFlagsOverridesAspect, siteAspect, siteRootAspect, stubAspect,
} from './siteState'
import { featureStates } from './states'
import { translationsAspect } from './translations'
import { windowEventsAspect } from './windowEvents'

/**
 * Joins the aspects into one ordered list, from which the viewer can take their names, default
 * models, functions and `init` steps. The position of an entry is part of its meaning, so a new
 * one needs a deliberate place rather than the end by habit. `featureStates` is itself a list and
 * is spread here, which puts its members after `biAspect` and before `popupPageAspect`. Some
 * aspects lean on the state of others: the click handling, for example, looks up mounted
 * components in the state of `ComponentsRenderAspect`, though only when an event comes. The list
 * is typed as read-only, so code that tries to add to it later does not compile.
 */
export const aspects: readonly Aspect[] = [
  componentsRenderAspect,
  aspectComponentsAspect,
  behaviorsAspect,
  runtimeAspect,
  performanceAspect,
  biAspect,
  ...featureStates,
  popupPageAspect,
  anchorAspect,
  nonPageItemZoomAspect,
  renderFlagsAspect,
  browserAspect,
  fontsAspect,
  windowEventsAspect,
  clickAspect,
  screenAspect,
  scrollAspect,
  scrollBlockerAspect,
  loggerAspect,
  translationsAspect,
  addressAspect,
  focusAspect,
  touchAspect,
  keyboardAspect,
  visibilityAspect,
  fullScreenAspect,
  stubAspect,
  renderFlagsOverridesAspect,
  navigationAspect,
  siteAspect,
  siteBackgroundAspect,
  consentAspect,
  visualFocusAspect,
  feskSiteAspect,
  siteRootAspect,
  renderedLinkAspect,
  accessibilityAspect,
  navigationBaseAspect,
  languagesAspect,
  seoAspect,
  qaAspect,
]
