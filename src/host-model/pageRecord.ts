// Turns a page document, which nests its components, into the flat record that the viewer keeps.
import type { DataItem, DocumentStructure, PageDocument, StructureNode } from '../page/records'
import type { CoreModel } from '../view-model/input/inputModel'
import { type DataMapName, dataMapNames, dictionary, mergeDeep } from './kernel'

export interface LoadedPage {
  structure: Structure
  data: Record<DataMapName, Record<string, DataItem>>
  translations: PageDocument['translations']
  meshResults: CoreModel['meshResults'] | undefined
}

type Structure = Record<string, StructureNode>

/** All components of a page by id. In the mobile view, components show their `mobileComponents` if they have any. */
export function flattenStructure(root: DocumentStructure, pageId: string, isMobileView: boolean): Structure {
  const flat: Structure = dictionary()
  const add = (node: DocumentStructure, parent: string | undefined): void => {
    const { children, mobileComponents, components, ...rest } = node
    const shown = (isMobileView && mobileComponents) || (children ?? components)
    flat[node.id] = {
      ...rest,
      metaData: { ...node.metaData, pageId },
      ...(parent !== undefined && { parent }),
      ...(shown && { components: shown.map(child => child.id) }),
    }
    shown?.forEach(child => add(child, node.id))
  }
  add(root, undefined)
  return flat
}

export function buildPageRecord(pageId: string, document: PageDocument, isMobileView: boolean): LoadedPage {
  const { structure, data, translations } = document
  const maps = dataMapNames.map(name => [name, withPage(data[name] ?? {}, pageId)])
  return {
    structure: flattenStructure(structure, pageId, isMobileView),
    data: Object.fromEntries(maps) as LoadedPage['data'],
    translations,
    meshResults: (document as { meshResults?: LoadedPage['meshResults'] }).meshResults,
  }
}

/** Adds the id and the page to items that lack them. Most items have both already, and aren't copied. */
function withPage(items: Record<string, DataItem>, pageId: string): Record<string, DataItem> {
  const complete = dictionary<DataItem>()
  for (const id in items) {
    const item = items[id]!
    const isComplete = item.id === id && item.metaData?.['pageId']
    complete[id] = isComplete ? item : { ...item, metaData: { pageId, ...item.metaData }, id }
  }
  return complete
}

/** Several pages as one record. */
export function mergePages(pages: readonly LoadedPage[]): LoadedPage {
  const merged = <T extends object>(part: (page: LoadedPage) => Record<string, T> | undefined): Record<string, T> =>
    mergeItems(pages.map(page => part(page) ?? {}))
  return {
    structure: merged(page => page.structure),
    data: Object.fromEntries(dataMapNames.map(name => [name, merged(page => page.data[name])])) as LoadedPage['data'],
    translations: mergeTranslations(pages),
    meshResults: merged(page => page.meshResults),
  }
}

function mergeTranslations(pages: readonly LoadedPage[]): NonNullable<PageDocument['translations']> {
  const languages = new Set(pages.flatMap(({ translations }) => Object.keys(translations ?? {})))
  const itemsIn = (language: string) =>
    mergeItems(pages.map(page => page.translations?.[language]?.data.document_data ?? {}))
  return dictionary([...languages].map(language => [language, { data: { document_data: itemsIn(language) } }]))
}

/**
 * Merges items by id, as several pages may each hold a part of one item. Where two set a field, the later page wins.
 */
function mergeItems<T extends object>(records: readonly Readonly<Record<string, T>>[]): Record<string, T> {
  const merged = dictionary<T>()
  for (const record of records) {
    for (const id in record) merged[id] = merged[id] ? mergeDeep(merged[id], record[id]!) : record[id]!
  }
  return merged
}
