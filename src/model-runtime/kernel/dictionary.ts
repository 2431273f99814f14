// Helpers for records whose many keys come from data. They have no prototype: on a plain object the browser takes
// every new key for a new shape, and a thousand of them cost eight milliseconds instead of a fifth of one.
export const dictionary = <T>(entries: Iterable<readonly [key: string, item: T]> = []): Record<string, T> => {
  const result = Object.create(null) as Record<string, T>
  for (const [key, item] of entries) result[key] = item
  return result
}

export const isPlainRecord = (value: unknown): value is Record<string, unknown> => {
  if (typeof value !== 'object' || value === null) return false
  const prototype: unknown = Object.getPrototypeOf(value)
  return prototype === Object.prototype || prototype === null
}

/** Copies records and lists at every level. Functions and instances of classes are shared. */
export function copyDeep<T>(value: T): T {
  if (Array.isArray(value)) return value.map(copyDeep) as T
  if (!isPlainRecord(value)) return value
  const copy: Record<string, unknown> = Object.getPrototypeOf(value) ? {} : dictionary()
  for (const key in value) copy[key] = copyDeep(value[key])
  return copy as T
}

/** Whether two values are equal at every level. Functions and instances of classes must be identical. */
export function isAlike(first: unknown, second: unknown): boolean {
  if (Object.is(first, second)) return true
  const areLists = Array.isArray(first) && Array.isArray(second)
  if (!areLists && !(isPlainRecord(first) && isPlainRecord(second))) return false
  const [items, others] = [first, second] as Record<string, unknown>[]
  const keys = Object.keys(items!)
  return (
    keys.length === Object.keys(others!).length &&
    keys.every(key => Object.hasOwn(others!, key) && isAlike(items![key], others![key]))
  )
}

/** Several records as one. Where two have the same key, the later one wins. */
export function mergeRecords<T>(...records: readonly Readonly<Record<string, T>>[]): Record<string, T> {
  const result = dictionary<T>()
  // These loops take a third of the time that `Object.assign` and `Object.entries` need on such records.
  for (const record of records) for (const key in record) result[key] = record[key]!
  return result
}

/** Two records as one, merged at every level. Where both set the same leaf, the later one wins. */
export function mergeDeep<T extends object>(first: T, later: object): T {
  const result = { ...first } as Record<string, unknown>
  for (const [key, value] of Object.entries(later)) {
    const known = result[key]
    // Thousands of components need no copy when nothing is there to merge them with.
    const isMerged = isPlainRecord(known) && isPlainRecord(value) && Object.keys(known).length > 0
    if (value !== undefined) result[key] = isMerged ? mergeDeep(known, value) : value
  }
  return result as T
}

/** The items of a record that pass a test. */
export function pickItems<T>(
  record: Readonly<Record<string, T>>,
  test: (item: T, key: string) => unknown,
): Record<string, T> {
  const result = dictionary<T>()
  for (const key in record) if (test(record[key]!, key)) result[key] = record[key]!
  return result
}
