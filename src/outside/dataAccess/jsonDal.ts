// Reads and changes the site record for external packages, by pointer or by path. Values are copied both ways, so that
// these packages can't change the record by accident.
import { copyDeep, isPlainRecord } from '../../model-runtime'
import type { ObservableDataHandlers } from './observable'
import { checkList, type Path, pathValidationUtil, validatePathExist, valueAt, write } from './paths'
import type { Pointer } from './pointer'
import type { BoundCache } from './pointersCache'

const asText = (value: unknown): string => (Array.isArray(value) ? value.join() : String(value))

function checkIndex(index: unknown, length: number): asserts index is number {
  if (Number(index) > length || Number(index) < 0) throw new Error('Index out of bound')
  if (typeof index !== 'number' || Number.isNaN(index)) throw new Error('index arguments should be a number')
}

export type JsonDal = ReturnType<typeof createJsonDal>

/** With `handlers`, these read and write the record, and copy nothing. */
export function createJsonDal(site: any, cache: BoundCache, handlers?: ObservableDataHandlers) {
  site.pagesDataRaw ??= {}

  /** Returns the pointer's path. Throws an error if there is none. */
  function pathOf(pointer: Pointer, failure: string): Path {
    const path = cache.getPath(pointer)
    if (!path) throw new Error(`${JSON.stringify(pointer)} ${failure}`)
    return path
  }

  function getByPath(path: Path | undefined, ...flags: unknown[]): any {
    if (handlers) return path && handlers.getByPath(site, path, Boolean(flags[0]), Boolean(flags[1]))
    return path?.length ? copyDeep(valueAt(site, path)) : undefined
  }
  function setByPath(path: unknown, value: unknown): void {
    checkList(path)
    if (handlers) handlers.setByPath(site, path, value)
    else write(site, path, copyDeep(value))
  }
  const isPathExist = (path: Path): boolean => validatePathExist(site, path, true)

  function mergeByPath(path: Path, record: unknown): void {
    if (!isPlainRecord(record)) throw new Error(`${asText(record)} is not an object`)
    if (!isPathExist(path)) return
    if (handlers) handlers.mergeByPath(site, path, record)
    else setByPath(path, { ...getByPath(path), ...record })
  }
  function pushByPath(path: Path, item: unknown, index?: number): void {
    const list = handlers ? handlers.getObservableByPath(site, path) : getByPath(path)
    if (!Array.isArray(list)) throw new Error(`There is no list at ${asText(path)}. Only lists take items.`)
    const place = index ?? list.length
    checkIndex(place, list.length)
    if (handlers) handlers.pushByPath(site, place, list, item, path)
    else setByPath(path, [...list.slice(0, place), item, ...list.slice(place)])
  }
  function removeByPath(path: Path | undefined): void {
    if (!path) throw new Error('path is not valid')
    if (handlers) return handlers.removeByPath(site, path)
    const [parent, key] = [valueAt(site, path.slice(0, -1)), path.at(-1)]
    if (Array.isArray(parent)) parent.splice(Number(key), 1)
    else if (parent && key !== undefined) delete parent[key]
  }
  function getKeysByPath(path: Path, flag?: unknown): string[] {
    pathValidationUtil.validatePath(path, site)
    if (handlers) return handlers.getKeysByPath(site, path, Boolean(flag))
    const record = valueAt(site, path)
    if (!isPlainRecord(record)) throw new Error("Can not get keys of an element that isn't a plain object")
    return Object.keys(record)
  }

  /** Removes the component's id from its parent's lists, and removes the component's descendants. */
  function removeComponent({ type }: Pointer, path: Path): void {
    const page = path.slice(0, 4)
    const { id, parent, components, children } = valueAt(site, path)
    if (!parent) setByPath(page, {})
    for (const field of ['components', 'children', 'mobileComponents']) {
      const list = valueAt(site, [...page, parent, field])
      if (!Array.isArray(list) || !list.includes(id)) continue
      const others = list.filter(child => child !== id)
      setByPath([...page, parent, field], others)
    }
    for (const child of (components ?? children ?? []) as string[]) {
      const pointer = cache.getPointer(child, type)
      if (pointer && cache.getPath(pointer)) remove(pointer)
    }
  }
  function remove(pointer: Pointer): void {
    const path = pathOf(pointer, 'pointer does not exist')
    if (!pointer.innerPath && ['DESKTOP', 'MOBILE'].includes(pointer.type)) removeComponent(pointer, path)
    removeByPath(path)
  }

  return {
    getByPath,
    setByPath,
    isPathExist,
    mergeByPath,
    pushByPath,
    removeByPath,
    getKeysByPath,
    remove,
    get: (pointer: Pointer | undefined, ...flags: unknown[]) => getByPath(cache.getPath(pointer), ...flags),
    set: (pointer: Pointer | undefined, value: unknown): void => setByPath(cache.getPath(pointer, true), value),
    isExist: (pointer: Pointer | undefined): boolean => cache.getPath(pointer) !== undefined,
    merge(pointer: Pointer, record: unknown): void {
      const path = cache.getPath(pointer)
      if (path) mergeByPath(path, record)
    },
    push: (pointer: Pointer, item: unknown, _unused?: unknown, index?: number): void =>
      pushByPath(pathOf(pointer, 'path does not exist'), item, index),
    getKeys(pointer: Pointer, flag?: unknown): string[] | undefined {
      const path = cache.getPath(pointer)
      return path && getKeysByPath(path, flag)
    },
    getStructureProperty: (pointer: Pointer) => getByPath(cache.getPath(pointer, true)),
  }
}
