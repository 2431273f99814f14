// Tells other features when a component comes into view, and when it leaves.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import { viewportActions } from '../../view-model/structure/behaviors'

/** How a component stands in the window. Components of packages read more of it than ours. */
export interface Sight {
  visible: boolean
  in?: boolean
  out?: boolean
  isFixed?: false
  /** What the browser said last: which part of the component is in the window, and how much of it. */
  isIntersecting?: boolean
  ratio?: number
  rect?: DOMRectReadOnly
  id?: string
  /** The part of a component from which it counts as in view. */
  observer?: string
}
/** A listener for one component. */
export interface Watcher {
  id: string
  tell(sight: Sight): void
}

export { leaveViewport, watchViewport } from './watch'

export const viewport = feature({
  state: {
    handlers: {} as Record<string, Watcher>,
    /** The last report on each watched component. */
    state: {} as Record<string, Sight | undefined>,
  },
  setters: { setViewportHandler: 'handlers/*', setViewportState: 'state/*' },
  props: () => import('./props'),
  wanted: ($): boolean =>
    !$(isInSSR) &&
    $(windowObject) !== undefined &&
    (isFilled($(viewportActions)) || isFilled($(input('ViewportAspect/handlers')))),
  late: () => import('./late'),
})
