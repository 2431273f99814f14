// Tells behaviors, site code, players and galleries when a component comes into view, and when it leaves.
import { isFilled } from '../../helpers/records'
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import { viewportActions } from '../../view-model/structure/behaviors'

export interface Sight {
  visible: boolean
}
/** Who wants to know, and of which component. */
export interface Watcher {
  id: string
  tell(sight: Sight): void
}

export const viewport = feature({
  state: { handlers: {} as Record<string, Watcher> },
  setters: { setViewportHandler: 'handlers/*' },
  functions: {
    /** One owner watches a component once. It hears at once where the component is in view. */
    register(owner: string, id: string, tell: Watcher['tell']): void {
      this.setViewportHandler(`${id}__${owner}`, { id, tell })
    },
    unregister(owner: string, id: string): void {
      this.setViewportHandler(`${id}__${owner}`, undefined)
    },
  },
  wanted: ($): boolean =>
    !$(isInSSR) && $(windowObject) !== undefined && (isFilled($(viewportActions)) || isFilled($(input('ViewportAspect/handlers')))),
  late: () => import('./late'),
})
