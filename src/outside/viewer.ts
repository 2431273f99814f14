import type { ViewerSite } from '../view-model/input/inputModel'

/** The viewer of this page, once it runs. */
export const viewer = (): ViewerSite | undefined => (window as { feskInstance?: ViewerSite }).feskInstance
