// Returns items to external packages, with each reference replaced by the item itself. The caller names the page to
// search.
import { isFilled, isRecord, own } from '../../helpers/records'
import { removeHash } from '../../view-model/data/referenceFields'
import { getDataRefsForDataItems, type Refs, refsOfType } from './dataRefs'
import { cloneDataItemWithNewRefIdsRecursively, getFlatMapOfNestedItem } from './nestedItems'

type Item = Record<string, any>
/**
 * A table of rules replaces the one that belongs to the item's type. With undefined, the type
 * decides.
 */
type Rule = boolean | Refs | undefined
/**
 * Returns the resolved item, or `null` if it doesn't exist. Without a page id, the page of the first item is searched.
 */
type Lookup = (id: string, pageId: string | undefined, rule: Rule, path: readonly string[]) => unknown
interface Context {
  map: string
  lookup: Lookup
  pageId: string | undefined
  /**
   * The ids of the items that are being resolved. A reference back to one of them becomes null, so that circles end.
   */
  path: readonly string[]
}

const MASTER = 'masterPage'
/**
 * Empty strings and values that are already parsed pass through unchanged. Text that isn't valid
 * JSON throws, which ends the whole lookup.
 */
const parsed = (item: Item, field: string): Item =>
  typeof item[field] === 'string' && item[field] ? { ...item, [field]: JSON.parse(item[field]) } : item

type Find = (reference: unknown, pageId?: string) => any
/**
 * Types listed here bypass the reference rules completely. Each function returns a copy, so the
 * stored item stays as it is.
 */
const byType: Readonly<Record<string, (item: Item, find: Find) => Item>> = {
  Image(item, find) {
    // The shared quality is looked up only if the image has none of its own.
    const quality = isFilled(item['quality']) ? undefined : find('IMAGE_QUALITY')
    const { quality: wanted, unsharpMask } = quality ?? {}
    return {
      ...item,
      ...(item['link'] && { link: find(item['link']) }),
      ...(item['originalImageDataRef'] && { originalImageDataRef: find(item['originalImageDataRef']) }),
      ...((wanted || unsharpMask) && { quality: { quality: wanted, unsharpMask } }),
    }
  },
  PageLink: (item, find) => ({ ...item, pageId: find(item['pageId'], MASTER) }),
  // The anchor is searched on the page that the link names, and the page item on the master page.
  // Unlike in PageLink, a target that isn't found leaves the reference in place.
  AnchorLink: (item, find) => ({
    ...item,
    anchorDataId: find(item['anchorDataId'], removeHash(item['pageId'])) ?? item['anchorDataId'],
    pageId: find(item['pageId'], MASTER) ?? item['pageId'],
  }),
  ConnectionList: item => ({ ...item, items: (item['items'] ?? []).map((entry: Item) => parsed(entry, 'config')) }),
  AppController: item => parsed(item, 'settings'),
  ObsoleteBehaviorsList: item => parsed(item, 'items'),
}

/**
 * Works in turns with the lookup: a reference goes to lookup, which finds the item and passes it
 * back here to have its own references resolved.
 */
function resolve(value: unknown, rule: Rule, context: Context): unknown {
  const { map, lookup, pageId, path } = context
  if (value === undefined || value === null) return null
  // Entries get no rule from the field, so each follows its own type. Missing ones become null and
  // the indexes stay the same.
  if (Array.isArray(value)) return value.map(entry => resolve(entry, undefined, context))
  if (!isRecord(value)) return lookup(String(removeHash(value)), pageId, rule, path)
  const special = own(byType, value['type'] as string)
  if (special) {
    return special(value, (reference, page = pageId) => resolve(reference, undefined, { ...context, pageId: page }))
  }
  const refs = typeof rule === 'object' ? rule : refsOfType(map, value['type'])
  const resolved: Item = { ...value }
  for (const [field, inner] of Object.entries(refs ?? {})) {
    // A field that the item lacks stays absent and doesn't become null.
    if (!Object.hasOwn(value, field)) continue
    const found = resolve(value[field], inner, context)
    resolved[field] = inner === true ? found || value[field] : found
  }
  return resolved
}

/** Creates a lookup for one data map. `find` returns an item as it is stored. */
const lookupIn = (map: string, find: (id: string, pageId: string | undefined) => unknown): Lookup => {
  const lookup: Lookup = (id, pageId, rule, path) => {
    // The path grows separately for each branch, so two fields may both resolve to the same item.
    // Only an item inside itself gives null. The page that was asked for stays in force for nested
    // items, even if this one was found on another page.
    const item = path.includes(id) ? undefined : find(id, pageId)
    return item ? resolve(item, rule, { map, lookup, pageId, path: [...path, id] }) : null
  }
  return lookup
}
const startWith = (map: string, find: Parameters<typeof lookupIn>[1], query: unknown): any =>
  resolve(query, undefined, { map, lookup: lookupIn(map, find), pageId: undefined, path: [] })

interface Page {
  data?: Record<string, Record<string, unknown>>
}
const stored = (page: Page | undefined, map: string, id: string): unknown => own(own(page?.data, map), id)

export function getDataByQuery(
  { pagesData }: { pagesData: Record<string, Page> },
  extraRoots: readonly (string | null | undefined)[],
  pageId: string,
  map: string,
  query: unknown,
): any {
  // The starting page must be loaded. Otherwise the result is null, even if the master page has
  // the item.
  if (!own(pagesData, pageId)?.data) return null
  return startWith(
    map,
    (id, wanted = pageId) => {
      // With extra roots home and null, a search on the master page tries masterPage, home and
      // null in turn. A search on any other page tries that page and then the master page.
      const others = wanted === MASTER ? extraRoots : [MASTER]
      for (const page of [wanted, ...others]) {
        const item = stored(own(pagesData, page), map, id)
        if (item) return item
      }
      return undefined
    },
    query,
  )
}

export const dataResolver = {
  getDataByQuery,
  // Searches this one page whatever page a link names, so a PageLink gets null for its page unless
  // that item is stored here too.
  getSinglePageDataByQuery: (page: Page | undefined, map: string, query: unknown): any =>
    page?.data ? startWith(map, id => stored(page, map, id), query) : null,
  getFlatMapOfNestedItem,
  cloneDataItemWithNewRefIdsRecursively,
  getDataRefsForDataItems,
}
