// Rows of repeater items, on pages that are laid out by anchors.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { templatesToDisplayedOnly } from '../../view-model/structure/repeaters'

export const repeaterLayout = feature({
  wanted: ($): boolean => isFilled($(templatesToDisplayedOnly)) && $(layoutMechanism) !== 'mesh',
  isAwaited: true,
  late: () => import('./late'),
})
