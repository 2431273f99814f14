// The banner of free sites.
import { feature } from '../../view-model/feature'
import { bannerHeight } from '../../view-model/site/screen'

export const banner = feature({
  wanted: ($): boolean => $(bannerHeight) > 0,
  // The first render waits for the banner, because it would push the page down later.
  isAwaited: true,
  late: () => import('./late'),
  packages: ['quvFreemiumBanner', 'wysiwyg.viewer.components.QuvFreemiumBannerResponsive'],
})
