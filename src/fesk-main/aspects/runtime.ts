// What changes components while the page runs. The view model does the work, in a part that comes when a page first needs it.
import type { Aspect } from '../../model-runtime'

/** Site code and applications find the one way to read and change components here, as `runtimeDALInstance`. */
export const runtimeAspect: Aspect = { name: 'RuntimeAspect', defaultModel: {} }

/** What waits to be done because something happened to a component, and who wants to do it. */
export const behaviorsAspect: Aspect = {
  name: 'BehaviorsAspect',
  defaultModel: { behaviorsToExecute: {}, behaviorsToExecuteListeners: {} },
}
