// The lists that an owner has designed: their parts, the views that draw them, and which items they show. All of it
// arrives with the items.
import { isRecord, own, parseJson } from '../../../helpers/records'
import { cleaned } from '../markup'
import type { PackageData } from '../packageData'

type Fields = Readonly<Record<string, unknown>>
export interface PartDefinition {
  /** The type of its items. */
  type?: string
  viewName?: string
  dataSelector?: string
  dataSelectorDef?: { id?: string }
}
export interface DataSelector {
  id: string
  logicalTypeName?: string
  /** The type of the items that it finds. */
  forType?: string
  itemIds?: readonly unknown[]
  hiddenItemIds?: readonly string[]
}
/** Tells how to draw an item, or a part of it. Those inside stand in `comp`. */
export interface ViewDefinition {
  id?: string
  data?: unknown
  comp?: {
    name?: string
    items?: unknown
    templates?: unknown
    cases?: unknown
    columns?: unknown
    [field: string]: unknown
  }
  forType?: string
  name?: string
  format?: string
  [field: string]: unknown
}
export interface Repository {
  parts?: Readonly<Record<string, PartDefinition>>
  views?: Readonly<Record<string, ViewDefinition>>
  dataSelectors?: Readonly<Record<string, DataSelector>>
  types?: Readonly<Record<string, Fields>>
  [section: string]: unknown
}
export interface Reports {
  captureError(error: Error): void
  reportError(definition: object): void
  reportEvent(definition: object, values: Fields): void
}

export const viewKey = (...names: (string | undefined)[]): string => names.filter(Boolean).join('|')
/** The view that all lists of a part share is filed under this type. */
export const LIST = 'Array'

const entriesOf = (section: unknown): Fields[] =>
  isRecord(section) || Array.isArray(section) ? Object.values(section).filter(isRecord) : []
const byKey = (section: unknown, keyOf: (entry: Fields) => unknown): Fields =>
  Object.fromEntries(entriesOf(section).map(entry => [String(keyOf(entry)), entry]))

/** The sections of the repository that are records. Lists become records, too. */
function sectionsOf({ repo, blob }: Fields): Record<string, Fields> {
  const given = isRecord(repo) ? repo : parseJson(blob)
  const sections = isRecord(given) ? given : {}
  const views = byKey(sections['views'], ({ forType, name, format }) =>
    viewKey(...([forType, name, format] as string[])),
  )
  const named = {
    views,
    dataSelectors: byKey(sections['dataSelectors'], ({ id }) => id),
    types: byKey(sections['types'], ({ name }) => name),
  }
  const others = Object.entries(sections).filter((entry): entry is [string, Fields] => isRecord(entry[1]))
  return { parts: {}, ...Object.fromEntries(others), ...named }
}

/** How a part chooses its items: the one that the page's address names, or those that the owner chose. */
export const BY_ADDRESS = 'IB.PageSelectedItem'
export const BY_HAND = 'IB.ManualSelectedList'
const selectorTypes: readonly unknown[] = [BY_ADDRESS, BY_HAND]

const selectorIdOf = ({ dataSelector, dataSelectorDef }: PartDefinition): string | undefined =>
  dataSelector || dataSelectorDef?.id
export const selectorOf = ({ dataSelectors }: Repository, part: PartDefinition): DataSelector | undefined =>
  own(dataSelectors, selectorIdOf(part))

const withoutSelector = { eventId: 135, desc: 'Failed to load data selector', params: { c1: 'dataSelector' } }
const emptyIds = {
  errorCode: -20013,
  desc: 'A data selector returned from the server with a null id key.',
  issue: 7,
  packageName: 'quvapps',
}

/** The views that the parts of the loaded pages use. The owner may have designed many more. */
function usedViews(all: Repository, partNames: readonly string[], reports: Reports): Record<string, ViewDefinition> {
  const keys = partNames.flatMap(name => {
    const part = own(all.parts, name)
    if (!part) return []
    const selector = selectorOf(all, part)
    if (!selector) reports.reportEvent(withoutSelector, { dataSelector: part.dataSelector })
    else if (!selectorTypes.includes(selector.logicalTypeName)) {
      reports.captureError(new Error(`Invalid selector type - ${selector.logicalTypeName}`))
    }
    if (!own(all.types, part.type)) return []
    return [LIST, part.type].flatMap(type => [viewKey(type, part.viewName), viewKey(type, part.viewName, 'Mobile')])
  })
  const found = keys.flatMap(key => {
    const view = own(all.views, key)
    if (!view)
      reports.captureError(new Error('reached a list builder viewId in viewer that does not exist in repo views'))
    return view ? [[key, withoutThemeColors(view)] as const] : []
  })
  return Object.fromEntries(found)
}

const isThemeColor = (value: unknown): boolean =>
  isRecord(value) && isRecord(value['color']) && /\bTheme\.getColor\b/.test(String(value['color']['$expr'] ?? ''))
/** Views take the theme's colours from the styles of their texts, so they don't set them again. */
function withoutThemeColors<T>(value: T): T {
  if (Array.isArray(value)) return value.map(withoutThemeColors) as T
  if (!isRecord(value)) return value
  const entries = Object.entries(value).filter(([name]) => name !== 'color' || !isThemeColor(value))
  return Object.fromEntries(entries.map(([name, field]) => [name, withoutThemeColors(field)])) as T
}

function shownItems(selector: DataSelector, reports: Reports): DataSelector {
  const { itemIds = [], hiddenItemIds = [] } = selector
  const ids = itemIds.filter(Boolean)
  if (ids.length < itemIds.length) reports.reportError(emptyIds)
  return itemIds.length ? { ...selector, itemIds: ids.filter(id => !hiddenItemIds.includes(String(id))) } : selector
}

/** Adds an answer of the service to the data of the lists. */
export function withLists(
  before: PackageData,
  payload: Fields,
  partNames: readonly string[],
  reports: Reports,
): PackageData {
  const known = (before.descriptor ?? {}) as Record<string, Fields>
  const given = sectionsOf(payload)
  const merged = Object.fromEntries(
    [...new Set([...Object.keys(known), ...Object.keys(given)])].map(name => [
      name,
      isRecord(given[name]) ? { ...known[name], ...given[name] } : known[name],
    ]),
  )
  const types = byKey(payload['types'], ({ name }) => name)
  const tags = isRecord(payload['tags']) ? payload['tags'] : {}
  const all = { ...merged, types: { ...merged['types'], ...types }, tags: { ...merged['tags'], ...tags } } as Repository
  const selectors = Object.entries(all.dataSelectors ?? {}).map(([id, selector]) => [id, shownItems(selector, reports)])

  const items: Record<string, Fields> = { ...(before.items as Record<string, Fields>) }
  for (const type of Object.keys(types)) items[type] ??= {}
  for (const item of entriesOf(payload['items'])) {
    const [type, id] = [String(item['_type']), String(item['_iid'])]
    items[type] = { ...items[type], [id]: cleaned(item) }
  }
  return {
    ...before,
    descriptor: {
      ...all,
      dataSelectors: Object.fromEntries(selectors),
      views: usedViews(all, partNames, reports),
      applicationInstanceVersion: payload['version'],
    },
    items,
  }
}
