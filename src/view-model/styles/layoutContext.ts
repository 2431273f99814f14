// What positions are reckoned from: the window, the site, and what the banner of free sites takes from the top.
import type { LayoutContext } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { isMobileView } from '../input/inputModel'
import { bannerHeight, screenSize, siteX } from '../site/screen'
import { siteWidth } from '../site/site'
import { compLayout } from '../structure/component'

/** On phones the banner scrolls away, unless the header stays. */
export const quvAdsHeight = value($ => ($(isMobileView) && !compLayout('SITE_HEADER', $)?.fixedPosition ? 0 : $(bannerHeight)))

export const layoutContext = value(
  ($): LayoutContext => ({
    pageMargins: { top: $(quvAdsHeight), bottom: 0 },
    screenWidth: $(screenSize).width,
    screenHeight: $(screenSize).height,
    siteWidth: $(siteWidth),
    siteX: $(siteX),
  }),
)
