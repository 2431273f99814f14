// What the place of fixed components depends on: the site's width, and the height of the banner on free sites.
import type { LayoutContext } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { isMobileView } from '../input/inputModel'
import { bannerHeight } from '../site/screen'
import { siteWidth } from '../site/site'
import { compLayout } from '../structure/component'

/**
 * The room that the banner takes from the top. On phones it takes none, unless the header is fixed: the banner scrolls
 * away.
 */
export const quvAdsHeight = value($ =>
  $(isMobileView) && !compLayout('SITE_HEADER', $)?.fixedPosition ? 0 : $(bannerHeight),
)

export const layoutContext = value(
  ($): LayoutContext => ({ bannerHeight: $(quvAdsHeight), siteWidth: $(siteWidth), isMobileView: $(isMobileView) }),
)
