// The site's data, in layers: as it arrived, in the visitor's language, with what site code and repeaters made of it, and
// with the referred items in place of references. Each layer works an item out when somebody asks for it.
import { keyList, lookUp, mapValues, record, value, type Collection, type DataMapName, type Read, type Source } from '../model-runtime'
import { dataMapNames } from '../model-runtime/constants'
import type { DataItem } from '../page/records'
import { input, items } from './inputModel'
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
  if (item.type !== 'Image' || Object.keys(item['quality'] ?? {}).length) return item
  const quality = $(imageQuality)
  return quality ? { ...item, quality } : item
}

const mainLanguage = value($ => $(input('rendererModel')).sitePropertiesInfo?.multilingualInfo?.originalLanguage?.languageCode)
const language = input('currentLanguage')
const translations = input('translations')

/** In the visitor's language. Repeaters keep the items of the main one. */
const inLanguage: Step = (item, id, $) => {
  const code = $(language)
  if (!code || code === $(mainLanguage) || item.type === 'Repeater') return item
  const translated = $(translations)?.[code]?.data?.document_data?.[id]
  return translated ? { ...item, ...translated, metaData: { ...item.metaData, ...translated.metaData } } : item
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

/** Items that site code wrote while the page runs. What a server render handed over counts instead, as long as it is there. */
export const runtime = value($ => $(input('ssrRuntime')) || $(input('runtime')))
const isFromServer = value($ => Boolean($(input('ssrRuntime'))))

/** Everything that counts, references unresolved. */
export const mergedData: DataMaps = eachMap(name => {
  const page = siteData[name]
  const [fromServer, own] = [items(`ssrRuntime/data/${name}`) as Collection<DataItem>, items(`runtime/data/${name}`) as Collection<DataItem>]
  const [pageIds, serverIds, ownIds] = [keyList(page), keyList(fromServer), keyList(own)]
  const changedIds = value($ => $($(isFromServer) ? serverIds : ownIds))
  // Most pages have no such items: then nobody looks for them one by one.
  const hasChanges = value($ => $(changedIds).length > 0)
  const ids = value($ => ($(hasChanges) ? [...new Set([...$(pageIds), ...$(changedIds)])] : $(pageIds)))
  return lookUp(ids, (id, $) => {
    const changed = $(hasChanges) && $($(isFromServer) ? fromServer : own, id)
    if (changed) return changed
    const item = $(page, id)!
    const step = steps[name]
    return item && step ? step(item, id, $) : item
  })
})

/** What components read: a referred item stands in its reference's place, resolved itself. */
export const data: DataMaps = eachMap(name => {
  const byType = referenceFields[name]
  if (!byType) return mergedData[name]
  const resolved: Collection<DataItem> = mapValues(mergedData[name], (item, _, $) => {
    const fields = Object.hasOwn(byType, item.type) ? byType[item.type] : undefined
    return fields ? resolveFields(item, fields, id => $(resolved, id)) : item
  })
  return resolved
})

/** The item that a component's query names, or null. */
export const itemOf = ($: Read, name: DataMapName, query: string | undefined): DataItem | null =>
  (query && $(data[name], removeHash(query))) || null

/** All maps in one record, for those who want to walk them. */
export const wholeOf = (maps: DataMaps): Source<Record<DataMapName, Record<string, DataItem>>> =>
  record($ => eachMap(name => $(maps[name]))) as Source<Record<DataMapName, Record<string, DataItem>>>
