// The data of older applications: items by collection and id, and for each part the paths of its items.
import { own } from '../../helpers/records'
import type { Read } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { input } from '../../view-model/input/inputModel'
import { applications } from '../../view-model/site/applications'
import { compData } from '../../view-model/structure/component'

/** The keys that lead from all items to one. */
export type ItemPath = readonly string[]
export interface PackageData {
  items?: Readonly<Record<string, unknown>>
  /** By the id of a part's data: the path of its item, or those of its items. */
  readonly [dataId: string]: unknown
}
const packages = input('QuvappsCoreAspect/quvapps')
export const contentOf = ($: Read, packageName: string | undefined): PackageData | undefined =>
  own($(packages), packageName) as PackageData | undefined

/** The package of the application that a part belongs to. */
export const packageOf = ($: Read, item: DataItem | null): string | undefined => {
  const application = $(applications, item ? String(item['appInnerID']) : undefined)
  return application?.packageName || application?.type
}

const itemAt = (items: PackageData['items'], path: ItemPath): unknown =>
  path.reduce<unknown>((item, key) => own(item as Record<string, unknown>, key), items)

const isPath = (location: unknown): location is ItemPath =>
  Array.isArray(location) && location.length > 0 && !location.every(Array.isArray)
/** The location of a part's data is one path or a list of paths. */
export const pathsIn = (location: unknown): readonly ItemPath[] => {
  if (isPath(location)) return [location]
  return Array.isArray(location) ? location : []
}

export function getDataByPath(content: PackageData | undefined, location: unknown): unknown {
  if (!isPath(location)) return pathsIn(location).map(path => getDataByPath(content, path))
  return content?.items ? itemAt(content.items, location) : null
}

/** The location of a part's data. It is undefined until the data has arrived. */
export function locationOf($: Read, compId: string): unknown {
  const item = compData(compId, $)
  return own(contentOf($, packageOf($, item)), item?.id)
}
