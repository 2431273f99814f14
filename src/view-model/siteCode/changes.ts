// What site code and components ask for while the page runs is moved into the run-time store, which lies over the page's data.
import { call, type DataMapName } from '../../model-runtime'
import { handleBehavior } from '../behaviors'
import { input } from '../inputModel'
import type { ViewerSite } from '../missing'
import { templateIdOf } from '../repeaters'
import { createRuntimeDataApi } from './runtimeDataApi'
import { overridesOf, type Item } from './overrides'

type ByComponent = Readonly<Record<string, readonly Item[]>>
/** By data map and component, in the order of asking. */
type Requests = Readonly<Record<string, ByComponent>> & { readonly handleBehavior?: readonly object[] }

export const runtimeDataApi = call(
  function provideApi(this: ViewerSite) {
    this.setRuntimeDalInstance(createRuntimeDataApi(this))
  },
  () => [],
)

/** While the page shows what a server render handed over, requests wait. */
export const updateRuntime = call(applyRequests, $ => !$(input('ssrRuntime')) && [$(input('runtimeEvents/data')) ?? {}])

/** All writes take effect together. Only what was applied is taken off the lists: others may have asked meanwhile. */
function applyRequests(this: ViewerSite, { handleBehavior: behaviors = [], ...maps }: Requests): void {
  for (const behavior of behaviors) this.$read(handleBehavior)(behavior)
  if (behaviors.length) this.spliceBehaviorToHandle(0, behaviors.length)
  for (const [map, requests] of Object.entries(maps)) {
    for (const [compId, { length }] of Object.entries(requests)) {
      if (!length) continue
      if (map === 'behaviors_data') requests[compId]!.forEach(behavior => this.pushRuntimeBehavior(compId, behavior))
      else storeOverrides(this, map as DataMapName, compId, requests)
      this.spliceRuntimeEvent(map, compId, 0, length)
    }
  }
}

function storeOverrides(site: ViewerSite, map: DataMapName, compId: string, requests: ByComponent): void {
  // A copy of a repeater that has its own version doesn't hear of its template's any more.
  const template = templateIdOf(compId)
  const ofTemplate = template === compId ? [] : (requests[template] ?? [])
  try {
    const overrides = overridesOf(site.$read, map, compId, [...ofTemplate, ...requests[compId]!])
    for (const [id, item] of Object.entries(overrides)) site.setRuntimeDataOverrides(map, id, item)
  } catch (error) {
    console.error(`What site code asked of the component ${compId} could not be done.`, error)
  }
}
