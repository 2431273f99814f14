import type { ViewerSite } from '../view-model/input/inputModel'

/** The viewer of this page, once it runs. */
export const viewer = (): ViewerSite | undefined => (window as { feskInstance?: ViewerSite }).feskInstance

/** For the addresses of frames. It stays the same while the page is open, or they would load anew. */
export const persistentCacheKiller = (): string => String(viewer()?.$model.viewerModel?.siteRevision ?? '')
