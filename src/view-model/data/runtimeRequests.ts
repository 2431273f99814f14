// What components ask for themselves while the page runs. The late part "siteCode" does it.
import type { DataMapName } from '../../model-runtime'
import { callback, items } from '../input/inputModel'

/** Changes of a component's own item that last as long as the page. */
const changeOf = (map: DataMapName) => callback((site, compId: string, change: object) => site.pushRuntimeEvent(map, compId, change))
export const setCompData = changeOf('document_data')
export const setCompProps = changeOf('component_properties')

const states = items('runtime/state')
/** What site code may know of a component's state. Without one, it is forgotten. */
export const setCompState = callback((site, compId: string, state?: object) =>
  site.updateRuntimeCompState(compId, state && { ...site.$read(states, compId), ...state }),
)
