// A measurement consists of parts. One that fails is missing, and doesn't hold up the others.
export type Fields = Record<string, unknown>
export type Part = Promise<Fields>

export interface Measurement extends Readonly<Fields> {
  entryType: string
}

export const measurement = (entryType: string, fields: Fields): Measurement => Object.freeze({ ...fields, entryType })

export async function combined(entryType: string, parts: readonly Part[]): Promise<Measurement> {
  const settled = await Promise.allSettled(parts)
  return measurement(
    entryType,
    Object.assign({}, ...settled.flatMap(part => (part.status === 'fulfilled' ? [part.value] : []))),
  )
}

/** The fields that have a value. */
export const filled = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).filter(([, value]) => value !== undefined && value !== null && value !== ''),
  )

export const closestId = (element: unknown): Fields =>
  filled({ closestId: element instanceof Element ? element.closest('[id]:not([id=""])')?.id : undefined })
