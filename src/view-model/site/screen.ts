// The sizes of window and screen, and the height of the banner on free sites.
import { MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import { siteXForDesktop } from '../../layout/place'
import { value } from '../../model-runtime'
import { isMobileDevice } from '../input/browser'
import { input, isMobileView } from '../input/inputModel'
import { effectiveRenderFlags } from './renderFlags'
import { isFacebookSite, isPreview, isTemplate, isVidEziz, queryValue, siteWidth } from './site'

export interface Size {
  width: number
  height: number
}
const nothing: Size = { width: 0, height: 0 }

const dimensions = value(
  $ => $(input('ScreenDimensionsAspect/dimensions')) as { windowSize: Size; innerDimensions: Size } | undefined,
)
export const windowSize = value($ => $(dimensions)?.windowSize ?? nothing)
export const innerDimensions = value($ => $(dimensions)?.innerDimensions ?? nothing)

export const screenWidth = value($ => ($(isMobileView) ? MOBILE_WIDTH : $(windowSize).width))
export const screenSize = value($ => ({ width: $(screenWidth), height: $(windowSize).height }))

const orientation = input('WindowObjectAspect/orientation')
export const isPortrait = value($ => $(orientation) !== 'landscape')

/** Where the screen's left edge is, measured from the site's. On phones both are the same. */
export const siteX = value($ =>
  $(isMobileView) || $(isMobileDevice) ? 0 : siteXForDesktop($(siteWidth), $(screenWidth)),
)

/** Whether this kind of site and view can have the banner of free sites. */
const shouldShowQuvAds = value(
  $ => !$(isVidEziz) && !($(isTemplate) && !$(isPreview)) && !$(isFacebookSite) && queryValue($, 'inBizMgr') !== 'true',
)
export const bannerHeight = value($ => {
  if (!$(effectiveRenderFlags)['isQuvAdsAllowed'] || !$(shouldShowQuvAds)) return 0
  return $(isMobileView) ? 38 : 50
})
