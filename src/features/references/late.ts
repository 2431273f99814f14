// The late code of references: the copies, and what they are copied from.
import { rowsOf } from '../../componentsCore'
import { part } from '../../view-model/joints'
import { nearestCopy } from '../../view-model/structure/nearestCopy'
import { copiesByOriginal, inflatedItems, inflatedNodes } from './copies'
import { GhostRefComp } from './GhostRefComp'
import { RemoteRefDeadComp } from './RemoteRefDeadComp'
import { bindWidgets, orphanReports, secondChances, widgetRequests, widgetsToCome } from './remoteWidgets'
import { awaitedBlockPages, bindBlocks, blockPageRequests } from './sharedBlocks'

export const components = rowsOf([GhostRefComp, RemoteRefDeadComp])

export default part({
  components,
  copiesByOriginal,
  inflatedNodes,
  inflatedItems,
  nearestCopy,
  awaited: { RemoteRefsCompsAspect: widgetsToCome, SharedBlocksRefsAspect: awaitedBlockPages },
  effects: [bindBlocks, blockPageRequests, bindWidgets, orphanReports, secondChances, widgetRequests],
})
