// The type of all functions that the host model may call by name. An unknown name doesn't compile.
import type { createHostLibrary } from '../fesk-main/app/init'
import type { createViewerLibrary } from '../fesk-main/app/viewerLibrary'
import type { HostInstance } from './state'

type Functions = ReturnType<typeof createHostLibrary> & ReturnType<typeof createViewerLibrary>
type All = Functions & Omit<HostInstance, keyof Functions | `$${string}`>
export interface HostLibrary extends All {}
