// Gives external packages access to the site record. The cache and the functions for a record are created on first use.
import { createJsonDal, type JsonDal } from './jsonDal'
import { handlersOf, observableDataHandlers } from './observable'
import { DataAccessPointers } from './pointers'
import { PointersCache } from './pointersCache'

export { getComponentPath } from './componentPointers'
export * as constants from './constants'
export { COMP_IDS, LANDING_PAGES_COMP_IDS, PAGE_DATA_DATA_TYPES, VIEW_MODES } from './constants'
export { observableDataHandlers } from './observable'
export { pathValidationUtil } from './paths'
export { pointers } from './pointers'

interface SiteState {
  cache?: PointersCache
  dal?: JsonDal
  fullPagesData?: unknown
}
const states = new WeakMap<object, SiteState>()
function stateOf(site: object): SiteState {
  if (!states.has(site)) states.set(site, {})
  return states.get(site)!
}

const getFullPagesData = (site: object, given?: unknown): unknown => (stateOf(site).fullPagesData ??= given)
const getCacheInstance = (site: any, given?: unknown): PointersCache =>
  (stateOf(site).cache ??= new PointersCache(
    site,
    site,
    getFullPagesData(site, given ?? { pagesData: site.pagesData }),
  ))

export const DALFactory = {
  ...observableDataHandlers,
  getFullPagesData,
  getCacheInstance,
  getInstance: (site: object, given?: unknown): JsonDal =>
    (stateOf(site).dal ??= createJsonDal(
      site,
      getCacheInstance(site, given).getBoundCacheInstance(false),
      handlersOf(site),
    )),
  getPointersInstance: (site: object, given?: unknown) => new DataAccessPointers(getCacheInstance(site, given)),
}
