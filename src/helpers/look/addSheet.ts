/** Adds a style sheet to the document's head, behind all others. */
export const addSheet = (
  document: Document,
  textContent: string,
  more: { id?: string; media?: string } = {},
): HTMLStyleElement =>
  document.head.appendChild(Object.assign(document.createElement('style'), { textContent, ...more }))
