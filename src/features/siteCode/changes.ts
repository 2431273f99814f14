// What site code and components ask for while the page runs is moved into the run-time store, which lies over the
// page's data.
import { own } from '../../helpers/records'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { handleBehavior } from '../../view-model/structure/behaviors'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { overridesOf, type Item } from './overrides'
import { createRuntimeDataApi } from './runtimeDataApi'

/** By component, in the order of asking. */
type Requests = Readonly<Record<string, readonly Item[]>>

export const runtimeDataApi = effect(
  function provideApi(this: ViewerSite) {
    this.setRuntimeDalInstance(createRuntimeDataApi(this))
  },
  () => [],
)

const changeable = ['document_data', 'design_data', 'component_properties', 'theme_data', 'behaviors_data'] as const
type ChangeableMap = (typeof changeable)[number]
/** Each a collection: a thousand requests would copy a record of all just as often. */
const requestsIn = changeable.map(map => items(`runtimeEvents/data/${map}`))
const behaviorsToHandle = input('runtimeEvents/data/handleBehavior')

/** While the page shows what a server render handed over, requests wait. */
export const updateRuntime = effect(
  applyRequests, $ => !$(input('ssrRuntime')) && [$(behaviorsToHandle), ...requestsIn.map(requests => $(requests))],
)

/** All writes take effect together. Only what was applied is taken off the lists: others may have asked meanwhile. */
function applyRequests(this: ViewerSite, behaviors: readonly object[] = [], ...byMap: (Requests | undefined)[]): void {
  for (const behavior of behaviors) this.$read(handleBehavior)(behavior)
  if (behaviors.length) this.spliceBehaviorToHandle(0, behaviors.length)
  byMap.forEach((requests, index) => requests && applyTo(this, changeable[index]!, requests))
}

function applyTo(site: ViewerSite, map: ChangeableMap, requests: Requests): void {
  for (const compId in requests) {
    const asked = requests[compId]!
    if (!asked.length) continue
    if (map === 'behaviors_data') for (const behavior of asked) site.pushRuntimeBehavior(compId, behavior)
    else storeOverrides(site, map, compId, requests)
    site.spliceRuntimeEvent(map, compId, 0, asked.length)
  }
}

function storeOverrides(site: ViewerSite, map: ChangeableMap, compId: string, requests: Requests): void {
  // A copy of a repeater that has its own version doesn't hear of its template's any more.
  const template = templateIdOf(compId)
  const ofTemplate = (template !== compId && own(requests, template)) || []
  try {
    const overrides = overridesOf(site.$read, map, compId, [...ofTemplate, ...requests[compId]!])
    for (const [id, item] of Object.entries(overrides)) site.setRuntimeDataOverrides(map, id, item)
  } catch (error) {
    const failure = new Error(`What site code asked of the component ${compId} could not be done.`, { cause: error })
    site.$call('captureError', failure, { tags: { compId } })
  }
}
