// The late code of references: the copies, and what they are copied from.
import { rowsOf } from '../../componentsCore'
import { type Read, type Source, value } from '../../model-runtime'
import { part } from '../../view-model/joints'
import { awaitedIdsByType } from '../../view-model/structure/belowWindow'
import { REFERENCE } from '../../view-model/structure/componentTypes'
import { nearestCopy } from '../../view-model/structure/nearestCopy'
import { copiesByOriginal, inflatedItems, inflatedNodes } from './copies'
import { GhostRefComp } from './GhostRefComp'
import { RemoteRefDeadComp } from './RemoteRefDeadComp'
import { bindWidgets, orphanReports, secondChances, widgetRequests, widgetsToCome } from './remoteWidgets'
import { bindBlocks, blockPageRequests, blocksToCome } from './sharedBlocks'

export const components = rowsOf([GhostRefComp, RemoteRefDeadComp])

/** The page waits for those in its window, and its code for a while for the others. */
const isAwaited = (id: string, $: Read): boolean => Boolean($(awaitedIdsByType, REFERENCE)?.includes(id))
const awaitedOf = (ids: Source<readonly string[]>) => value($ => $(ids).filter(id => isAwaited(id, $)))

export default part({
  components,
  copiesByOriginal,
  inflatedNodes,
  inflatedItems,
  nearestCopy,
  awaited: { RemoteRefsCompsAspect: awaitedOf(widgetsToCome), SharedBlocksRefsAspect: awaitedOf(blocksToCome) },
  shared: { laterReferences: value($ => [...$(blocksToCome), ...$(widgetsToCome)].filter(id => !isAwaited(id, $))) },
  effects: [bindBlocks, blockPageRequests, bindWidgets, orphanReports, secondChances, widgetRequests],
})
