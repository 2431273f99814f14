// Applies the changes that site code and components request. They are kept in the run-time store, which overrides the
// page's data.
import { isFilled, own } from '../../helpers/records'
import { type DataMapName, value } from '../../model-runtime'
import { effect, input, items, type ViewerSite } from '../../view-model/input/inputModel'
import { handleBehavior } from '../../view-model/structure/behaviors'
import { templateIdOf } from '../../view-model/structure/repeaters'
import { type Item, overridesOf } from './overrides'
import { createRuntimeDataApi } from './runtimeDataApi'

/** The requests by component, in their order. */
type Requests = Readonly<Record<string, readonly Item[]>>

export const runtimeDataApi = effect(provideApi, () => [])
function provideApi(this: ViewerSite): void {
  this.setRuntimeDalInstance(createRuntimeDataApi(this))
}

const changeable = ['document_data', 'design_data', 'component_properties', 'theme_data', 'behaviors_data'] as const
type ChangeableMap = (typeof changeable)[number]
/** Each one is a collection, because a plain record would be copied with every request. */
const requestsIn = changeable.map(map => items(`runtimeEvents/data/${map}`))
const behaviorsToHandle = input('runtimeEvents/data/handleBehavior')
/** Requests wait while the page still shows the changes from the server's render. */
const mayChange = value($ => !$(input('ssrRuntime')))
/** Whether components change before this pass has ended. */
export const isChanging = value($ => $(mayChange) && requestsIn.some(requests => isFilled($(requests))))

export const updateRuntime = effect(
  applyRequests,
  $ => $(mayChange) && [$(behaviorsToHandle), ...requestsIn.map(requests => $(requests))],
)

/** Applies all requests in one batch. */
function applyRequests(this: ViewerSite, behaviors: readonly object[] = [], ...byMap: (Requests | undefined)[]): void {
  for (const behavior of behaviors) this.$read(handleBehavior)(behavior)
  if (behaviors.length) this.spliceBehaviorToHandle(0, behaviors.length)
  byMap.forEach((requests, index) => requests && applyTo(this, changeable[index]!, requests))
}

function applyTo(site: ViewerSite, map: ChangeableMap, requests: Requests): void {
  if (!isFilled(requests)) return
  // Requests that come meanwhile are new ones: an effect's changes are made after it, in their order.
  site.setRuntimeEventsOf(map, undefined)
  const overrides: Record<string, Item> = {}
  for (const compId in requests) {
    if (map === 'behaviors_data') for (const behavior of requests[compId]!) site.pushRuntimeBehavior(compId, behavior)
    else Object.assign(overrides, overridesFor(site, map, compId, requests))
  }
  if (isFilled(overrides)) site.setManyRuntimeDataOverrides(map, overrides)
}

function overridesFor(site: ViewerSite, map: DataMapName, compId: string, requests: Requests): Record<string, Item> {
  // A change to a repeater's template also counts for copies that have their own version.
  const template = templateIdOf(compId)
  const ofTemplate = (template !== compId && own(requests, template)) || []
  try {
    return overridesOf(site.$read, map, compId, [...ofTemplate, ...requests[compId]!])
  } catch (error) {
    const failure = new Error(`What site code asked of the component ${compId} could not be done.`, { cause: error })
    site.$call('captureError', failure, { tags: { compId } })
    return {}
  }
}
