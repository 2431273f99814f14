// The site's data, in layers: as it arrived, in the visitor's language, with what site code and templates made of it, and
// with the referred items in place of references. Each layer works an item out when somebody asks for it.
import { isFilled, own } from '../../helpers/records'
import {
  getQueryIdFromRuntimeId, keyList, lookUp, mapValues, mergeRecords, record, value, type Collection, type DataMapName,
  type Read, type Source,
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

/** As the page documents bring it. */
export const siteData: DataMaps = eachMap(name => items(`data/${name}`) as Collection<DataItem>)

/** The site's own settings for pictures that have none. */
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
/** A late page brings its translations one by one. A record of all languages would be copied for each of them. */
const translationsTo = (code: string) => items(`translations/${code}/data/document_data`) as Collection<DataItem>
const isTranslated = value($ => {
  const code = $(language)
  return Boolean(code) && code !== $(mainLanguage) && isFilled($(translationsTo(code)))
})

/** Repeaters keep the items of the main language. */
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
export const translatedData: DataMaps = eachMap(name => (steps[name] ? mapValues(siteData[name], steps[name]) : siteData[name]))

/** What site code made while the page runs. What a server render handed over counts instead, as long as it is there. */
export const runtime = value($ => $(input('ssrRuntime')) || $(input('runtime')))
const isFromServer = value($ => Boolean($(input('ssrRuntime'))))
export const runtimeData: DataMaps = eachMap(name => {
  const [fromServer, own] = [
    items(`ssrRuntime/data/${name}`), items(`runtime/data/${name}`),
  ] as [Collection<DataItem>, Collection<DataItem>]
  const [serverIds, ownIds] = [keyList(fromServer), keyList(own)]
  return lookUp(value($ => $($(isFromServer) ? serverIds : ownIds)), (id, $) => $($(isFromServer) ? fromServer : own, id)!)
})

export const queryFields = Object.entries(QUERY_TO_MAP_NAME) as [QueryField, DataMapName][]
/** For each data map the items that nodes name, and the first node that does. */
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

/** What the copies of templates bring along. */
export const inflatedData: DataMaps = eachMap(
  name => record($ => mergeRecords(...partsWith($, 'inflatedItems').map(items => $(items[name]!)))),
)

const pageItem = (name: DataMapName, id: string, $: Read): DataItem | undefined => {
  const item = $(siteData[name], id)
  return item && steps[name] ? steps[name](item, id, $) : item
}
/** The item behind a query with what site code made of it. The copies of templates start from these. */
export function changedItem(name: DataMapName, query: string | undefined, $: Read): DataItem | undefined {
  const id = removeHash(query)
  if (!id) return undefined
  const changed = $(runtimeData[name], id)
  if (!changed) return pageItem(name, id, $)
  const original = pageItem(name, getQueryIdFromRuntimeId(id), $)
  const isShown = $(itemOwners)[name].has(getQueryIdFromRuntimeId(id).split('__')[0]!)
  return { ...(isShown ? original : original && { type: original.type }), ...changed, id }
}

/** What site code and templates add to a map. */
const addedIds = eachMap(name => {
  // Behaviors of site code come in lists by component, not as items.
  const sources = name === 'behaviors_data' ? [inflatedData[name]] : [runtimeData[name], inflatedData[name]]
  const lists = sources.map(keyList)
  return value($ => lists.flatMap(ids => $(ids)))
})
/** Most pages have no such items: then nobody looks for them one by one. */
const hasAdded = eachMap(name => value($ => $(addedIds[name]).length > 0))
/** Every item counts as the documents brought it, but for pictures: those may take the site's own quality. */
const isAsStored = eachMap(name => value($ => !$(hasAdded[name]) && !(steps[name] && $(isTranslated))))

function inflatedItem(name: DataMapName, id: string, $: Read): DataItem | undefined {
  const item = $(inflatedData[name], id)
  return item && name === 'document_data' ? inLanguage(item, id, $) : item
}
/** Everything that counts, references unresolved. */
export const mergedData: DataMaps = eachMap(name => {
  const [pageIds, isMerged] = [keyList(siteData[name]), hasAdded[name]]
  const ids = value($ => ($(isMerged) ? [...new Set([...$(pageIds), ...$(addedIds[name])])] : $(pageIds)))
  return lookUp(
    ids,
    (id, $) => (
      $(isMerged) ? mergeDataItem(name, changedItem(name, id, $), inflatedItem(name, id, $)) : pageItem(name, id, $)
    )!,
  )
})

/** What components read: a referred item stands in its reference's place, resolved itself. */
export const data: DataMaps = eachMap(name => {
  const byType = referenceFields[name]
  if (!byType) return mergedData[name]
  // References may run in a circle. The one that closes it leads nowhere, until the item that it names changes.
  const inProgress = new Set<string>()
  const resolved: Collection<DataItem> = mapValues(mergedData[name], (item, id, $) => {
    const fields = own(byType, item.type)
    if (!fields) return item
    inProgress.add(id)
    try {
      return resolveFields(item, fields, other => (inProgress.has(other) ? void $(mergedData[name], other) : $(resolved, other)))
    } finally {
      inProgress.delete(id)
    }
  })
  return resolved
})

/** The item that a component's query names, or null. Most refer to no other: those need no second look. */
export function itemOf($: Read, name: DataMapName, query: string | undefined): DataItem | null {
  const id = removeHash(query)
  if (!id) return null
  // Nearly all of a page's items take the short way.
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

/** All maps in one record, for those who want to walk them. */
export const wholeOf = (maps: DataMaps): Source<Record<DataMapName, Record<string, DataItem>>> =>
  record($ => eachMap(name => $(maps[name]))) as Source<Record<DataMapName, Record<string, DataItem>>>
