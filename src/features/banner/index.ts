// The banner of free sites.
import { feature } from '../../view-model/feature'
import { bannerHeight } from '../../view-model/site/screen'

export const banner = feature({ wanted: ($): boolean => $(bannerHeight) > 0, late: () => import('./late') })
