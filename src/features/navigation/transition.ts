// The transition between two pages. Its code belongs to the animations. Without it, the next page is shown at once.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { sharedBy } from '../../view-model/joints'
import type { PageChange } from '../animations'

const changeOf = ({ $read }: ViewerSite): PageChange | undefined => sharedBy($read, 'AnimationAspect')?.pageChange

/** Called before the next page is drawn. Ends a running transition. */
export const prepareTransition = (site: ViewerSite): void => changeOf(site)?.prepare(site)

export function changePages(site: ViewerSite, end: (isInUse: boolean) => void): void {
  const change = changeOf(site)
  if (change) change.start(site, end)
  else end(false)
}
