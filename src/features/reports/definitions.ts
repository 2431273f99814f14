// Reads the definition of a report: its kind, its endpoint and its values.
import type { BiEventDefinition } from './gate'

export const isError = ({ reportType, errorCode, errc }: BiEventDefinition): boolean =>
  (reportType ?? (errorCode || errc ? 'error' : 'event')) === 'error'

export const endpointOf = (definition: BiEventDefinition): string =>
  definition.adapter ?? definition.endpoint ?? (isError(definition) ? 'trg' : 'ugc-viewer')

/** The values that the definition asks for, under their names in the report. */
export function selected(
  { params }: BiEventDefinition,
  values: Readonly<Record<string, unknown>>,
): Record<string, unknown> {
  const names = params ?? Object.keys(values)
  const pairs = Array.isArray(names) ? names.map(name => [name, name]) : Object.entries(names as Record<string, string>)
  return Object.fromEntries(pairs.map(([key, name]) => [key, values[name!]]))
}

/** Reported when code runs that is thought to be unused. */
export const deadCode: BiEventDefinition = { errorName: 'SUSPECTED_DEAD_CODE', errorCode: 500100 }
