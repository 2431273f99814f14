// Finds data items and returns pointers to them. An item is found whichever page contains it.
import { DATA_TYPES, PAGE_DATA_DATA_TYPES } from './constants'
import type { Path } from './paths'
import { type Generator, type GetItem, type Pointer, pointerGeneratorsRegistry } from './pointer'
import type { BoundCache } from './pointersCache'

const MASTER = 'masterPage'

/**
 * Translates a data type such as `design` to the name of its map in a page's data. Only the
 * record's own keys count, so inherited names such as `constructor` throw like unknown ones.
 */
function mapOf(type: string): string {
  if (!Object.hasOwn(PAGE_DATA_DATA_TYPES, type)) throw new Error(`there is no such data type ${type}`)
  return PAGE_DATA_DATA_TYPES[type]!
}
const pathOf = (type: string, pageId: string | undefined, id: string): Path => [
  'pagesData',
  pageId ?? '',
  'data',
  mapOf(type),
  id,
]

for (const type of Object.values(DATA_TYPES)) {
  pointerGeneratorsRegistry.registerPointerType(
    type,
    (_, getItem, { id }) => {
      // Pages are tried in the order of their keys, and the first with the item wins. Unlike the
      // search for components, this one doesn't prefer shown pages.
      const pageId = Object.keys(getItem(['pagesData']) ?? {}).find(page => getItem(pathOf(type, page, id)))
      return pageId === undefined ? undefined : pathOf(type, pageId, id)
    },
    undefined,
    false,
    true,
  )
}

/**
 * The path is built from the arguments, without a check that the item is there. An unknown type
 * throws in `mapOf`.
 */
const getItem = (_: GetItem, cache: BoundCache, type: string, id: string, pageId?: string): Pointer =>
  cache.getPointer(id, type, pathOf(type, pageId, id))!
const ofType =
  (type: string): Generator =>
  (get, cache, id, pageId) =>
    getItem(get, cache, type, id, pageId)
const ofComponent =
  (type: string): Generator =>
  (get, cache, id, pageId, component?: Pointer) => ({
    ...getItem(get, cache, type, id, pageId),
    ...(component && { component }),
  })

/**
 * Searches one page, by default the master page, and not all of them.
 */
const withPredicate =
  (type: string): Generator =>
  (get, cache, accepts, pageId = MASTER): Pointer[] => {
    const map = get(['pagesData', pageId, 'data', mapOf(type)])
    // The map may be a wrapper with a `toObject` method, which is unwrapped first because
    // `Object.values` needs the plain entries. A missing map counts as empty.
    const items = Object.values((map?.toObject?.() ?? map ?? {}) as Record<string, { id: string }>)
    // `accepts` sees the item itself, while the pointer is made from the item's own `id` and not
    // from its key in the map.
    return items.filter(item => accepts(item)).map(({ id }) => getItem(get, cache, type, id, pageId))
  }
const getDataItemsWithPredicate = withPredicate(DATA_TYPES.data)

pointerGeneratorsRegistry.registerDataAccessPointersGenerator('data', {
  getItem,
  getDataItemsWithPredicate,
  getItemWithOptional: (get, cache, type, id, pageId, component) =>
    ofComponent(type)(get, cache, id, pageId, component),
  getDataItem: ofType(DATA_TYPES.data),
  getDataItemFromMaster: (get, cache, id) => getItem(get, cache, DATA_TYPES.data, id, MASTER),
  getDesignItem: ofComponent(DATA_TYPES.design),
  getPropertyItem: ofComponent(DATA_TYPES.prop),
  getBehaviorsItem: ofType(DATA_TYPES.behaviors),
  getConnectionsItem: ofType(DATA_TYPES.connections),
  getMobileHintsItem: ofType(DATA_TYPES.mobileHints),
  // The requested page counts only while the experiment is open. Otherwise themes are looked up on
  // the master page, whatever the caller passes.
  getThemeItem: (get, cache, id, pageId = MASTER) =>
    getItem(get, cache, DATA_TYPES.theme, id, cache.isMoveStyleExperimentOpen() ? pageId : MASTER),
  // All items are filtered before the first is taken. Without a match, the result is undefined.
  getDataItemWithPredicate: (get, cache, accepts, pageId) => getDataItemsWithPredicate(get, cache, accepts, pageId)[0],
  getDesignItemsWithPredicate: withPredicate(DATA_TYPES.design),
  // Points to the whole map, one level above its items. The made-up id, such as `design map`,
  // tells it apart from pointers to items.
  getPageDataMap: (_, cache, type, pageId) =>
    cache.getPointer(`${type} map`, type, ['pagesData', pageId, 'data', mapOf(type)]),
  getPageIdOfData: (_, cache, pointer) => cache.getPath(pointer)?.[1],
  validatePath: (_, cache, pointer) => cache.getPath(pointer) !== undefined,
  getVariantDataItemsByComponentId: () => [],
})

pointerGeneratorsRegistry.registerPointerType('referredStructure')
pointerGeneratorsRegistry.registerDataAccessPointersGenerator('referredStructure', {
  /** The data items with which a page changes components inside a template. */
  getAllOverrides(get, cache, component: Pointer): Pointer[] {
    // The second entry of a component's path is its page, so only overrides stored on that same
    // page are found. For `box`, the key `box_r_1` in the design map gives `{ id: 'box_r_1', type:
    // 'design' }`, while `box2_r_1` doesn't match the prefix `box_r_`.
    const pageId = cache.getPath(component)?.[1]
    return Object.keys(PAGE_DATA_DATA_TYPES).flatMap(type =>
      Object.keys(get(['pagesData', pageId ?? '', 'data', mapOf(type)]) ?? {})
        .filter(id => id.startsWith(`${component.id}_r_`))
        .map(id => ({ id, type })),
    )
  },
  // This and the functions below give fixed answers and don't look at the data.
  getConnectionOverrides: () => [],
  getPointerWithoutFallbacks: (_, __, pointer) => pointer,
  getInternallyReferredComponents: () => undefined,
  getGhostRefComponents: () => undefined,
})
