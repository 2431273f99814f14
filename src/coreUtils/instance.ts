// Signed records of applications: a signature, ".", and a record in base64url. The viewer only passes them on and reads single fields.

export function readInstance(instance: string | undefined): Record<string, unknown> | undefined {
  try {
    const payload = instance!.slice(instance!.indexOf('.') + 1).replaceAll('-', '+').replaceAll('_', '/')
    const bytes = Uint8Array.from(atob(payload), sign => sign.charCodeAt(0))
    const record: unknown = JSON.parse(new TextDecoder().decode(bytes))
    return typeof record === 'object' && record !== null ? (record as Record<string, unknown>) : undefined
  } catch {
    return undefined
  }
}
