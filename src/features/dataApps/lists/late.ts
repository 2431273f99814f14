// The code for the lists that owners have designed: their requests, and the component that draws them.
import { value } from '../../../model-runtime'
import { part } from '../../../view-model/joints'
import { place, waitingLimit } from '../visits'
import { isLoading, listRequests, visits } from './parts'

const awaited = value($ => ($(isLoading) ? [$(place)] : []))

export default part({
  awaited: { ListBuilderAspect: awaited },
  effects: [visits, listRequests, waitingLimit('ListBuilderAspect')],
})
