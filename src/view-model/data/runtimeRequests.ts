// Functions with which components change their own data and state while the page runs. The late part `siteCode`
// carries out the changes to data.
import type { DataMapName } from '../../model-runtime'
import { callback, items } from '../input/inputModel'

/** Changes a component's own item. The change lasts until the page is left. */
const changeOf = (map: DataMapName) =>
  callback((site, compId: string, change: object) => site.pushRuntimeEvent(map, compId, change))
export const setCompData = changeOf('document_data')
export const setCompProps = changeOf('component_properties')

const states = items('runtime/state')
/** Adds to the state of a component that site code can read. Without `state`, all of it is removed. */
export const setCompState = callback((site, compId: string, state?: object) =>
  site.updateRuntimeCompState(compId, state && { ...site.$read(states, compId), ...state }),
)
