// Reads, checks and writes values at paths in the site record. A path is a list of keys, starting at the root. A value
// of `null` counts as existing, `undefined` doesn't.
import { isFilled, isRecord } from '../../helpers/records'
import { handlersOf, observableDataHandlers } from './observable'

export type Path = readonly (string | number)[]

export function valueAt(root: unknown, path: Path): any {
  let value = root
  for (const key of path) {
    if (typeof value !== 'object' || value === null || !Object.hasOwn(value, key)) return undefined
    value = (value as Record<string | number, unknown>)[key]
  }
  return value
}

/** The value at a path, for checking that it exists. Pages are looked up in `pagesDataRaw` if that has any. */
function existing(root: unknown, path: Path): unknown {
  const raw = path[0] === 'pagesData' && isRecord(root) ? root['pagesDataRaw'] : undefined
  if (isRecord(raw) && isFilled(raw)) return valueAt(raw, path)
  const handlers = handlersOf(root)
  return handlers ? handlers.getObservableByPath(root as object, path) : valueAt(root, path)
}

const fits = (parent: unknown, key: string | number | undefined): boolean =>
  Array.isArray(parent)
    ? /^\d+$/.test(String(key))
    : isRecord(parent) && !(parent instanceof Date) && typeof key === 'string'

/** Whether a value could be written at this path. With `isWhole`, whether the path already has a value. */
export function validatePathExist(root: unknown, path: unknown, isWhole?: boolean): boolean {
  if (!Array.isArray(path)) return false
  if (isWhole) return existing(root, path) !== undefined
  return fits(existing(root, path.slice(0, -1)), path.at(-1))
}

export function checkList(path: unknown): asserts path is Path {
  if (!Array.isArray(path)) throw new Error(`path type is not an array - ${path}`)
}

/** The path to the translation of an item. A page's translations are next to its data, which starts at `index`. */
export const translationPath = (language: string, path: Path, index: number): Path => [
  ...path.slice(0, index),
  'translations',
  language,
  ...path.slice(index),
]

export const pathValidationUtil = {
  ...observableDataHandlers,
  validatePathExist,
  validatePath(path: unknown, root: unknown, isWhole?: boolean): true {
    checkList(path)
    if (!validatePathExist(root, path, isWhole)) throw new Error(`path does not exist - ${path}`)
    return true
  },
  validatePathExistsAndCorrect(
    root: unknown,
    path: Path | undefined,
    isCorrect?: (value: unknown) => boolean,
  ): boolean {
    const value = path && existing(root, path)
    return value !== undefined && (!isCorrect || isCorrect(value))
  },
}

/** Writes a value and creates missing parents: a list if the next key is a whole number, otherwise a record. */
export function write(root: any, path: Path, value: unknown): void {
  const last = path.at(-1)
  if (last === undefined) return
  let parent = root
  path.slice(0, -1).forEach((key, index) => {
    const known = Object.hasOwn(parent, key) ? parent[key] : undefined
    parent =
      typeof known === 'object' && known !== null
        ? known
        : put(parent, key, /^\d+$/.test(String(path[index + 1])) ? [] : {})
  })
  put(parent, last, value)
}

/** Sets a property. Assigning to "__proto__" would replace the prototype, so we define that property instead. */
function put<T>(parent: object, key: string | number, value: T): T {
  if (key === '__proto__') {
    Object.defineProperty(parent, key, { value, writable: true, enumerable: true, configurable: true })
  } else (parent as Record<string | number, unknown>)[key] = value
  return value
}
