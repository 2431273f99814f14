// The late code for changes of components.
export { componentBehaviors, pageLoads } from './componentBehaviors'
export { runtimeDataApi, updateRuntime } from './changes'
export { clearGoneCopies, forgetContexts, resetRuntimeOverrides, startContexts } from './resets'
