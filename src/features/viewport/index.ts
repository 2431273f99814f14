// Tells behaviors and site code when a component comes into view, and when it leaves.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isInSSR } from '../../view-model/site/site'
import { viewportActions } from '../../view-model/structure/behaviors'

export const viewport = feature({
  wanted: ($): boolean => !$(isInSSR) && $(windowObject) !== undefined && isFilled($(viewportActions)),
  late: () => import('./late'),
})
