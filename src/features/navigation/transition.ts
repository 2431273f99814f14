// The old page gives way to the new one. What moves them comes with the animations: without those the next page is
// simply there.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import type { PageChange } from '../animations'

const changeOf = ({ $read }: ViewerSite): PageChange | undefined =>
  partOf<{ pageChange: PageChange }>($read, 'AnimationAspect')?.pageChange

/** The next page is about to be drawn. One that was still on its way stands at once. */
export const prepareTransition = (site: ViewerSite): void => changeOf(site)?.prepare(site)

export function changePages(site: ViewerSite, end: () => void): void {
  const change = changeOf(site)
  if (change) change.start(site, end)
  else end()
}
