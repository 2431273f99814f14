// Layers for components that are pinned to the window.
import { feature } from '../../view-model/feature'
import { isOpen } from '../../view-model/input/experiments'
import { layoutMechanism } from '../../view-model/site/layoutSettings'

export const pinnedLayers = feature({
  // Pages laid out by anchors keep their pinned components: those would stand there twice.
  wanted: ($): boolean => $(isOpen, 'bv_pinnedRoot') === true && $(layoutMechanism) === 'mesh',
  isAwaited: true,
  late: () => import('./late'),
})
