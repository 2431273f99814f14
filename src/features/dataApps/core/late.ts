// The code that all parts of older applications share.
import { rowsOf } from '../../../componentsCore'
import { appControlSkins } from '../../../skins/applications/controls'
import { part } from '../../../view-model/joints'
import { Icon, ImageButton, ImageButtonWithText, Toggle } from './controls'
import { appPartEntries, coreRequest, missingCore, postUpdate } from './parts'

/**
 * Each control becomes a row of the list of components. Below, all rows get the same set of skins.
 */
const controls = rowsOf([Icon, ImageButton, Toggle, ImageButtonWithText])

export { componentProps, siteProps } from './props'

/**
 * The same value, missingCore, is awaited and drives coreRequest, so what the page waits for is
 * also what gets requested.
 */
export default part({
  components: controls.map(row => ({ ...row, skins: appControlSkins })),
  addedComponents: appPartEntries,
  awaited: { QuvappsCoreAspect: missingCore },
  effects: [coreRequest, postUpdate],
})
