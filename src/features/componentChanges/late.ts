// The late code for changes of components.
import { part } from '../../view-model/joints'
import { runtimeDataApi, updateRuntime } from './changes'
import { componentBehaviors, pageLoads } from './componentBehaviors'
import { clearGoneCopies, forgetContexts, resetRuntimeOverrides, startContexts, startRoutes } from './resets'

/**
 * Joins the late pieces into one part. updateRuntime stands here twice, by its name and among the
 * effects, which act when the values they read change.
 */
export default part({
  resetRuntimeOverrides,
  updateRuntime,
  effects: [
    componentBehaviors,
    pageLoads,
    runtimeDataApi,
    updateRuntime,
    clearGoneCopies,
    forgetContexts,
    startContexts,
    startRoutes,
  ],
})
