// Look-ups by names that come from outside: addresses, messages, storage.

type Entries<T> = Readonly<Record<string, T>> | undefined | null

/** The record's own entry. `constructor` is no page. */
export const own = <T>(record: Entries<T>, key: string | undefined | null): T | undefined =>
  record && typeof key === 'string' && Object.hasOwn(record, key) ? record[key] : undefined

/** Whether it holds anything. */
export const isFilled = (record: object | undefined | null): boolean => Object.keys(record ?? {}).length > 0

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Nothing for what is no JSON. */
export function parseJson(text: unknown): unknown {
  try {
    return typeof text === 'string' ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}
