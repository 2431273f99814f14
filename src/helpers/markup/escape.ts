// Escapes texts that are put into markup.

const plain: Record<string, string> = { '"': '&quot;', '&': '&amp;', '<': '&lt;', '>': '&gt;' }
const strict: Record<string, string> = {
  ...plain,
  "'": '&#x27;',
  '\t': '&#009;',
  '\n': '&#010;',
  '\f': '&#012;',
  '\b': '&#008;',
}

/** With `strictForJson` the result can also be used inside a JSON string. */
export const escapeText = (text: string | undefined, strictForJson = false): string => {
  const signs = strictForJson ? strict : plain
  return (text ?? '').replace(/["&<>'\t\n\f\b]/g, sign => signs[sign] ?? sign)
}
