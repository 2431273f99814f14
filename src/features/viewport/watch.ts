// How late code of other features hears of the viewport.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { Watcher } from '.'

/** One owner watches a component once. It hears at once where the component is in view. */
export const watchViewport = (site: ViewerSite, owner: string, id: string, tell: Watcher['tell']): void =>
  site.setViewportHandler(`${id}__${owner}`, { id, tell })
export const leaveViewport = (site: ViewerSite, owner: string, id: string): void =>
  site.setViewportHandler(`${id}__${owner}`, undefined)
