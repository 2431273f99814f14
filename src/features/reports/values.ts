// Prepares values for reports. They can come from anywhere, so what identifies the visitor or opens his account is
// removed.
import { isNumber } from '../../helpers/addresses/reportableData'
import { reportableText } from '../../helpers/addresses/reportableText'

export function reportable(value: unknown, name = ''): unknown {
  if (typeof value === 'string') return isNumber(name, value) ? value : reportableText(value)
  return typeof value === 'object' && value ? reportableText(Array.isArray(value) ? value.join() : json(value)) : value
}

export function json(value: unknown): string {
  try {
    return JSON.stringify(value)
  } catch {
    return 'a record that holds itself'
  }
}
