// CSS grids, for pages that use them and for responsive sites.
import { feature } from '../../view-model/feature'
import { wantedMechanism } from '../../view-model/site/layoutSettings'
import { isResponsive } from '../../view-model/site/site'

export const meshLayout = feature({
  /** The host uses this package to compute the grids of whole pages. */
  packages: ['meshLayout'],
  wanted: ($): boolean => $(wantedMechanism) === 'mesh' || $(isResponsive),
  isAwaited: true,
  late: () => import('./late'),
})
