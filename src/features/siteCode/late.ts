// For pages whose components change by more than their documents: by site code, applications, and behaviors.
export { componentBehaviors, pageLoads } from './componentBehaviors'
export { runtimeDataApi, updateRuntime } from './changes'
export { clearGoneCopies, forgetContexts, resetRuntimeOverrides, startContexts } from './resets'
