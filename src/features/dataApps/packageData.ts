// The data of older applications: items by collection and id, and for each part the paths of its items. Nothing in it
// changes in place: a change makes new records on its way, so that only the readers of that item hear of it.
import { own } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { input } from '../../view-model/input/inputModel'
import { applications } from '../../view-model/site/applications'
import { compData } from '../../view-model/structure/component'

/** The keys that lead from all items to one. */
export type ItemPath = readonly string[]
type Fields = Readonly<Record<string, unknown>>
export interface PackageData {
  descriptor?: Fields
  items?: Fields
  /** By the id of a part's data: the path of its item, or those of its items. */
  readonly [dataId: string]: unknown
}
/** The data of all packages, by their names. */
export type Store = Readonly<Record<string, PackageData>>

export const packages = input('QuvappsCoreAspect/quvapps')
export const contentOf = ($: Read, packageName: string | undefined): PackageData | undefined =>
  own($(packages) as Store, packageName)

/** The package of the application that a part belongs to. */
export const packageOf = ($: Read, item: DataItem | null): string | undefined => {
  const application = $(applications, item ? String(item['appInnerID']) : undefined)
  return application?.packageName || application?.type
}

export const valueAt = (record: unknown, path: ItemPath): unknown =>
  path.reduce<unknown>((found, key) => own(found as Fields, key), record)

/** A copy of the record with another value at this path. */
export function withValue<T>(record: T, [key, ...rest]: ItemPath, next: unknown): T {
  if (key === undefined) return next as T
  const before = (record ?? {}) as Fields
  // As a computed key, "__proto__" is an entry like any other.
  return { ...before, [key]: withValue(own(before, key), rest, next) } as T
}
export const withItem = (content: PackageData, path: ItemPath, item: unknown): PackageData =>
  withValue(content, ['items', ...path], item)

const isPath = (location: unknown): location is ItemPath =>
  Array.isArray(location) && location.length > 0 && !location.every(Array.isArray)
/** The location of a part's data is one path or a list of paths. */
export const pathsIn = (location: unknown): readonly ItemPath[] => {
  if (isPath(location)) return [location]
  return Array.isArray(location) ? location : []
}

export function getDataByPath(content: PackageData | undefined, location: unknown): unknown {
  if (!isPath(location)) return pathsIn(location).map(path => getDataByPath(content, path))
  return content?.items ? valueAt(content.items, location) : null
}

/** The location of a part's data. It is undefined until the data has arrived. */
export function locationOf($: Read, compId: string): unknown {
  const item = compData(compId, $)
  return own(contentOf($, packageOf($, item)), item?.id)
}

/** Where the rest of a part's last answer is, such as the number of all posts. */
export const extraKey = (dataId: string): string => `${dataId}_extraData`
