// The page's clock, in milliseconds.
import type { Aspect } from '../../model-runtime'

export const performanceAspect: Aspect = { functionLibrary: { now: () => performance.now() } }
