// Signed records of applications: a signature, ".", and a record in base64url. The viewer passes them on and reads
// single fields.
import { isRecord } from '../records'

export function readInstance(instance: string | undefined): Record<string, unknown> | undefined {
  if (!instance) return undefined
  try {
    const payload = instance.slice(instance.lastIndexOf('.') + 1).replaceAll('-', '+').replaceAll('_', '/')
    const bytes = Uint8Array.from(atob(payload), sign => sign.charCodeAt(0))
    const record: unknown = JSON.parse(new TextDecoder().decode(bytes))
    return isRecord(record) ? record : undefined
  } catch {
    return undefined
  }
}
