// The code that all parts of older applications share.
import { part } from '../../../view-model/joints'
import { appPartEntries, coreRequest, missingCore, postUpdate } from './parts'
import { count, share } from './shares'

export default part({
  addedComponents: appPartEntries,
  awaited: { QuvappsCoreAspect: missingCore },
  effects: [coreRequest, postUpdate],
  shared: { share, count },
})
