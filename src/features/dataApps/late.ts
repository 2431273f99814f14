// The late code of older applications: their parts on the page, and the data that the page waits for.
import { part } from '../../view-model/joints'
import { appPartEntries, coreRequest, missingCore, missingLists, missingPartData, postUpdate } from './appParts'
import { thumbnailRequests } from './videoThumbnails'

export default part({
  addedComponents: appPartEntries,
  awaited: { QuvappsCoreAspect: missingCore, AppPartAspect: missingPartData, ListBuilderAspect: missingLists },
  effects: [coreRequest, postUpdate, thumbnailRequests],
})
