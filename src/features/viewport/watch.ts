// The functions with which other features watch components.
import type { ViewerSite } from '../../view-model/input/inputModel'
import type { Watcher } from '.'

/** Watches a component for one owner. If the component is in view, the owner is told at once. */
export const watchViewport = (site: ViewerSite, owner: string, id: string, tell: Watcher['tell']): void =>
  site.setViewportHandler(`${id}__${owner}`, { id, tell })
export const leaveViewport = (site: ViewerSite, owner: string, id: string): void =>
  site.setViewportHandler(`${id}__${owner}`, undefined)
