// Boxes that show other content on hover.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isInSSR } from '../../view-model/site/site'
import { compIdsByType } from '../../view-model/structure/structure'

export const HOVER_BOX = 'wysiwyg.viewer.components.HoverBox'

export const hoverBoxes = feature({
  wanted: ($): boolean =>
    !$(isInSSR) && $(windowObject) !== undefined && ($(compIdsByType, HOVER_BOX)?.length ?? 0) > 0,
  late: () => import('./late'),
})
