// Layers for components that are pinned to the window.
import { feature } from '../../view-model/feature'
import { isOpen } from '../../view-model/input/experiments'
import { layoutMechanism } from '../../view-model/site/layoutSettings'

export const pinnedLayers = feature({
  // Only for pages with grids. With anchors, pages contain their pinned components themselves.
  wanted: ($): boolean => $(isOpen, 'bv_pinnedRoot') === true && $(layoutMechanism) === 'mesh',
  isAwaited: true,
  late: () => import('./late'),
})
