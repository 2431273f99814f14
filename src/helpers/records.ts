// Safe look-ups in records, for keys and texts that come from outside, such as addresses, messages and storage.

type Entries<T> = Readonly<Record<string, T>> | undefined | null

/** The record's own entry. Inherited names like `constructor` don't count: they would pass as pages or items. */
export const own = <T>(record: Entries<T>, key: string | undefined | null): T | undefined =>
  record && typeof key === 'string' && Object.hasOwn(record, key) ? record[key] : undefined

/** Whether a record has any entries. */
export const isFilled = (record: object | undefined | null): boolean => Object.keys(record ?? {}).length > 0

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** The parsed value, or `undefined` if the text isn't valid JSON. */
export function parseJson(text: unknown): unknown {
  try {
    return typeof text === 'string' ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}
