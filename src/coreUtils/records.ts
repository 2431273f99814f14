// Look-ups by names that come from outside: addresses, messages, storage.

/** The record's own entry. `constructor` is no page. */
export const own = <T>(record: Readonly<Record<string, T>> | undefined | null, key: string | undefined | null): T | undefined =>
  record && key !== undefined && key !== null && Object.hasOwn(record, key) ? record[key] : undefined

export const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null && !Array.isArray(value)
