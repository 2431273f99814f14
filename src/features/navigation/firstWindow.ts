// A new page first shows what fits into the window. The rest follows in small tasks, while the visitor already reads.
import { nextTask } from '../../frames/nextTask'
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { TOP } from '../../view-model/structure/places'
import { originalStructure } from '../../view-model/structure/structure'

/** How long one task may take, in milliseconds. */
const TASK = 8
/** After so many milliseconds everything is drawn, whatever the page still waits for. */
const PATIENCE = 3000

/** The parts of a page that begin below the window, if the page opens at its top. */
function partsBelow(site: ViewerSite, page: NavigationInfo): Record<string, true> {
  const { innerHeight = 0 } = site.$read(windowObject) ?? {}
  const opensAtTop = page.anchorData === TOP && !page.restoreScrollTo
  const { components = [] } = site.$read(originalStructure, page.pageId ?? '') ?? {}
  if (!opensAtTop || site.$read(layoutMechanism) !== 'anchors') return {}
  const below = components.filter(id => {
    const { y = 0, fixedPosition, docked } = site.$read(originalStructure, id)?.layout ?? {}
    return y > innerHeight && !fixedPosition && !docked
  })
  return Object.fromEntries(below.map(id => [id, true]))
}

/** Called before the page is drawn. */
export function drawWindowFirst(site: ViewerSite, page: NavigationInfo | undefined): void {
  const parts = page ? partsBelow(site, page) : {}
  site.setUndrawn(parts)
  if (Object.keys(parts).length) setTimeout(() => site.setUndrawn({}), PATIENCE)
}

/** Called once the page stands. */
export async function drawRest(site: ViewerSite): Promise<void> {
  for (let count = 1; ; ) {
    const waiting = Object.keys(site.$model.NavigationBaseAspect.undrawn)
    if (!waiting.length) return
    await nextTask()
    const start = performance.now()
    site.setUndrawn(Object.fromEntries(waiting.slice(count).map(id => [id, true])))
    count = performance.now() - start < TASK / 2 ? count * 2 : Math.ceil(count / 2)
  }
}
