// The banner of free sites.
import { feature } from '../../view-model/feature'
import { bannerHeight } from '../../view-model/site/screen'

export const banner = feature({
  wanted: ($): boolean => $(bannerHeight) > 0,
  // A strip that came later would push the page down.
  isAwaited: true,
  late: () => import('./late'),
  packages: ['quvFreemiumBanner', 'wysiwyg.viewer.components.QuvFreemiumBannerResponsive'],
})
