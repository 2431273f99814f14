// The site's data items, in layers: as they arrived, translated, with the changes of site code and templates, and with
// references replaced by the items themselves. Each layer computes an item when it is first read.
import { isFilled, own } from '../../helpers/records'
import {
  type Collection,
  type DataMapName,
  getQueryIdFromRuntimeId,
  keyList,
  lookUp,
  mapValues,
  mergeRecords,
  type Read,
  record,
  type Source,
  value,
} from '../../model-runtime'
import { dataMapNames, QUERY_TO_MAP_NAME, type QueryField } from '../../model-runtime/constants'
import type { DataItem } from '../../page/records'
import { input, items, rendererModel, structureNodes } from '../input/inputModel'
import { partsWith } from '../joints'
import { mergeDataItem } from './dataMerge'
import { referenceFields, removeHash, resolveFields } from './referenceFields'

export type DataMaps = Readonly<Record<DataMapName, Collection<DataItem>>>

export const eachMap = <T>(make: (name: DataMapName) => T) =>
  Object.fromEntries(dataMapNames.map(name => [name, make(name)])) as Readonly<Record<DataMapName, T>>

/** The data of the page documents, as it arrived. */
export const siteData: DataMaps = eachMap(name => items(`data/${name}`) as Collection<DataItem>)

/** The site's quality settings. They apply to pictures that have no others. */
export const imageQuality = value($ => {
  const item = $(siteData.document_data, 'IMAGE_QUALITY')
  const set = ['quality', 'unsharpMask'].filter(field => item?.[field] !== undefined)
  return set.length ? Object.fromEntries(set.map(field => [field, item![field]])) : undefined
})

type Step = (item: DataItem, id: string, $: Read) => DataItem

const withQuality: Step = (item, _, $) => {
  if (item.type !== 'Image' || isFilled(item['quality'])) return item
  const quality = $(imageQuality)
  return quality ? { ...item, quality } : item
}

const mainLanguage = value($ => $(rendererModel).sitePropertiesInfo?.multilingualInfo?.originalLanguage?.languageCode)
const language = input('currentLanguage')
/**
 * The translated items of one language. A page that loads later adds its translations one by one: a single record of
 * all languages would be copied for each of them.
 */
const translationsTo = (code: string) => items(`translations/${code}/data/document_data`) as Collection<DataItem>
const isTranslated = value($ => {
  const code = $(language)
  return Boolean(code) && code !== $(mainLanguage) && isFilled($(translationsTo(code)))
})

/** An item with its translation. Repeaters aren't translated: they keep the list of the main language. */
const inLanguage: Step = (item, id, $) => {
  const translated = $(isTranslated) && item.type !== 'Repeater' ? $(translationsTo($(language)), id) : undefined
  if (!translated) return item
  const metaData = (item.metaData || translated.metaData) && { metaData: { ...item.metaData, ...translated.metaData } }
  return { ...item, ...translated, ...metaData }
}

const steps: Partial<Record<DataMapName, Step>> = {
  document_data: (item, id, $) => inLanguage(withQuality(item, id, $), id, $),
  design_data: withQuality,
}

export const nonTranslatedData: DataMaps = {
  ...siteData,
  document_data: mapValues(siteData.document_data, withQuality),
  design_data: mapValues(siteData.design_data, withQuality),
}
export const translatedData: DataMaps = eachMap(name =>
  steps[name] ? mapValues(siteData[name], steps[name]) : siteData[name],
)

/**
 * The changes that site code has made. After a server render, the changes from the server are used first.
 */
export const runtime = value($ => $(input('ssrRuntime')) || $(input('runtime')))
const isFromServer = value($ => Boolean($(input('ssrRuntime'))))
export const runtimeData: DataMaps = eachMap(name => {
  const [fromServer, own] = [items(`ssrRuntime/data/${name}`), items(`runtime/data/${name}`)] as [
    Collection<DataItem>,
    Collection<DataItem>,
  ]
  const [serverIds, ownIds] = [keyList(fromServer), keyList(own)]
  return lookUp(
    value($ => $($(isFromServer) ? serverIds : ownIds)),
    (id, $) => $($(isFromServer) ? fromServer : own, id)!,
  )
})

export const queryFields = Object.entries(QUERY_TO_MAP_NAME) as [QueryField, DataMapName][]
/** For each data map, the ids of items that components refer to, with the first component that does. */
export const itemOwners = value($ => {
  const owners = eachMap(() => new Map<string, string>())
  for (const node of Object.values($(structureNodes))) {
    for (const [field, map] of queryFields) {
      const id = removeHash(node[field])
      if (id && !owners[map].has(id)) owners[map].set(id, node.id)
    }
  }
  return owners
})

/** The items that belong to the copies of templates. */
const inflatedData: DataMaps = eachMap(name =>
  record($ => mergeRecords(...partsWith($, 'inflatedItems').map(items => $(items[name]!)))),
)

const pageItem = (name: DataMapName, id: string, $: Read): DataItem | undefined => {
  const item = $(siteData[name], id)
  return item && steps[name] ? steps[name](item, id, $) : item
}
/**
 * What a changed item takes from the page's own one: all that wasn't changed, or only the type if no component refers to
 * that item.
 */
export function unchangedFields(name: DataMapName, id: string, $: Read): Partial<DataItem> {
  const originalId = getQueryIdFromRuntimeId(id)
  const original = pageItem(name, originalId, $)
  const isShown = $(itemOwners)[name].has(originalId.split('__')[0]!)
  return (isShown ? original : original && { type: original.type }) ?? {}
}
/** The item that a query names, with the changes of site code. The copies of templates are made from these. */
export function changedItem(name: DataMapName, query: string | undefined, $: Read): DataItem | undefined {
  const id = removeHash(query)
  if (!id) return undefined
  const changed = $(runtimeData[name], id)
  return changed ? { ...unchangedFields(name, id, $), ...changed, id } : pageItem(name, id, $)
}

/** The ids of items that site code and templates add to a map. */
const addedIds = eachMap(name => {
  // Behaviors of site code come in lists by component, not as items.
  const sources = name === 'behaviors_data' ? [inflatedData[name]] : [runtimeData[name], inflatedData[name]]
  const lists = sources.map(keyList)
  return value($ => lists.flatMap(ids => $(ids)))
})
/** Whether a map has such items. Most pages have none, and then we needn't look for each one. */
const hasAdded = eachMap(name => value($ => $(addedIds[name]).length > 0))
/** Whether the stored items of a map can be used unchanged, except for pictures, which may take the site's quality. */
const isAsStored = eachMap(name => value($ => !$(hasAdded[name]) && !(steps[name] && $(isTranslated))))

function inflatedItem(name: DataMapName, id: string, $: Read): DataItem | undefined {
  const item = $(inflatedData[name], id)
  return item && name === 'document_data' ? inLanguage(item, id, $) : item
}
/** All data items with all changes. References are not resolved yet. */
export const mergedData: DataMaps = eachMap(name => {
  const [pageIds, isMerged] = [keyList(siteData[name]), hasAdded[name]]
  const ids = value($ => ($(isMerged) ? [...new Set([...$(pageIds), ...$(addedIds[name])])] : $(pageIds)))
  return lookUp(
    ids,
    (id, $) =>
      ($(isMerged) ? mergeDataItem(name, changedItem(name, id, $), inflatedItem(name, id, $)) : pageItem(name, id, $))!,
  )
})

/**
 * The data that components read. Each reference is replaced by the item itself, in which references are replaced too.
 */
export const data: DataMaps = eachMap(name => {
  const byType = referenceFields[name]
  if (!byType) return mergedData[name]
  // References may form a circle. The last one gives `undefined` then, but is still read, so that a change to its item
  // is noticed.
  const inProgress = new Set<string>()
  const resolved: Collection<DataItem> = mapValues(mergedData[name], (item, id, $) => {
    const fields = own(byType, item.type)
    if (!fields) return item
    inProgress.add(id)
    try {
      return resolveFields(item, fields, other =>
        inProgress.has(other) ? void $(mergedData[name], other) : $(resolved, other),
      )
    } finally {
      inProgress.delete(id)
    }
  })
  return resolved
})

/** The item that a component's query names, or null. Items without references skip the resolving. */
export function itemOf($: Read, name: DataMapName, query: string | undefined): DataItem | null {
  const id = removeHash(query)
  if (!id) return null
  // Nearly all items of a page can be taken as they are stored.
  const stored = $(isAsStored[name]) ? $(siteData[name], id) : undefined
  const item = stored && stored.type !== 'Image' ? stored : $(mergedData[name], id)
  if (!item) return null
  const fields = own(referenceFields[name] ?? {}, item.type)
  return fields && hasAny(item, fields) ? ($(data[name], id) ?? null) : item
}
const hasAny = (item: DataItem, fields: object): boolean => {
  for (const field in fields) {
    const value = item[field]
    if (Array.isArray(value) ? value.length : value !== undefined) return true
  }
  return false
}

/** All maps in one record, for code that goes through all items. */
export const wholeOf = (maps: DataMaps): Source<Record<DataMapName, Record<string, DataItem>>> =>
  record($ => eachMap(name => $(maps[name]))) as Source<Record<DataMapName, Record<string, DataItem>>>
