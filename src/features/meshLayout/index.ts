// Pages that the browser's own grids lay out, and responsive ones. The code that makes them comes with the first such
// page.
import { feature } from '../../view-model/feature'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { isResponsive } from '../../view-model/site/site'

export const meshLayout = feature({
  /** The host makes whole pages with it. */
  packages: ['meshLayout'],
  wanted: ($): boolean => $(layoutMechanism) === 'mesh' || $(isResponsive),
  isAwaited: true,
  late: () => import('./late'),
})
