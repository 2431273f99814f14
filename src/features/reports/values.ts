// Prepares values for reports. They can come from anywhere, so what identifies the visitor or opens his account is
// removed.
import { mapValues } from 'es-toolkit'
import { isNumber, toldData } from '../../helpers/addresses/reportableData'
import { reportableText } from '../../helpers/addresses/reportableText'
import { isError } from './definitions'
import type { BiEventDefinition } from './gate'

/** For reports of errors. */
export function reportable(value: unknown, name = ''): unknown {
  if (typeof value === 'string') return isNumber(name, value) ? value : reportableText(value)
  return isObject(value) ? reportableText(inText(value)) : value
}
/** For events. Somebody counts by their words. */
export function toldValue(value: unknown): unknown {
  const data = toldData(value)
  return isObject(data) ? inText(data) : data
}

export const valuesFor = (
  definition: BiEventDefinition,
  values: Readonly<Record<string, unknown>>,
): Record<string, unknown> => mapValues(values, isError(definition) ? reportable : toldValue)

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null
const inText = (value: object): string => (Array.isArray(value) ? value.join() : json(value))

export function json(value: unknown): string {
  try {
    return JSON.stringify(value)
  } catch {
    return 'a record that holds itself'
  }
}
