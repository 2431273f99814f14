// Reads the signed records ("instances") of applications. They consist of a signature, ".", and a JSON record in
// base64url.
import { isRecord } from '../records'

export function readInstance(instance: string | undefined): Record<string, unknown> | undefined {
  if (!instance) return undefined
  try {
    const payload = instance
      .slice(instance.lastIndexOf('.') + 1)
      .replaceAll('-', '+')
      .replaceAll('_', '/')
    const bytes = Uint8Array.from(atob(payload), sign => sign.charCodeAt(0))
    const record: unknown = JSON.parse(new TextDecoder().decode(bytes))
    return isRecord(record) ? record : undefined
  } catch {
    return undefined
  }
}
