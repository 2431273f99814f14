// The code for the lists that owners have designed: their requests, and the component that draws them.
import { rowsOf } from '../../../componentsCore'
import { value } from '../../../model-runtime'
import { blogSkins } from '../../../skins/applications/blogs'
import { part } from '../../../view-model/joints'
import { place, waitingLimit } from '../visits'
import { AppPart2 } from './drawn/AppPart2'
import { isLoading, listRequests, visits } from './parts'

const awaited = value($ => ($(isLoading) ? [$(place)] : []))

export { componentProps, siteProps } from './props'

export default part({
  components: rowsOf([AppPart2]).map(row => ({ ...row, skins: blogSkins })),
  awaited: { ListBuilderAspect: awaited },
  effects: [visits, listRequests, waitingLimit('ListBuilderAspect')],
})
