// Random ids. `crypto.randomUUID` would do, but it is missing on pages that came by http.

/** Creates a random id of the usual form, "1b4e28ba-2fa1-41d2-883f-0016d3cca427". */
export function newId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  // Version 4, variant 1: some services refuse ids that don't say so.
  bytes[6] = (bytes[6]! & 0x0f) | 0x40
  bytes[8] = (bytes[8]! & 0x3f) | 0x80
  const digits = [...bytes].map(byte => byte.toString(16).padStart(2, '0')).join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}
