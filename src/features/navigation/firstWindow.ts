// A new page first shows what fits into the window. The rest follows in small tasks, while the visitor already reads.
import { nextTask } from '../../frames/nextTask'
import type { Source } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { neededParts } from '../../view-model/joints'
import { partsBelow } from '../../view-model/structure/belowWindow'
import { structure } from '../../view-model/structure/structure'

/** How long one task may take, in milliseconds. */
const TASK = 8
/** After so many milliseconds everything is drawn, whatever the page still waits for. */
const PATIENCE = 3000

/** Called before the page is drawn. */
export function drawWindowFirst(site: ViewerSite, page: NavigationInfo | undefined): void {
  const { components = [] } = site.$read(structure, page?.pageId) ?? {}
  const below = page?.restoreScrollTo ? [] : components.filter(id => site.$read(partsBelow, id))
  site.setUndrawn(Object.fromEntries(below.map(id => [id, true])))
  if (below.length) setTimeout(() => site.setUndrawn({}), PATIENCE)
}

const missingParts = neededParts()

/** Called once the page stands. */
export async function drawRest(site: ViewerSite): Promise<void> {
  // Without this code, the parts would show what must be hidden.
  while (site.$read(missingParts).length) await nextChange(site, missingParts)
  for (let count = 1; ; ) {
    const waiting = Object.keys(site.$model.NavigationBaseAspect.undrawn)
    if (!waiting.length) return
    await nextTask()
    const start = performance.now()
    site.setUndrawn(Object.fromEntries(waiting.slice(count).map(id => [id, true])))
    count = performance.now() - start < TASK / 2 ? count * 2 : Math.ceil(count / 2)
  }
}

const nextChange = (site: ViewerSite, source: Source<unknown>): Promise<void> =>
  new Promise(resolve => {
    const end = site.$watch(source, () => {
      end()
      resolve()
    })
  })
