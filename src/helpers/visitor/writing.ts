/** Whether the visitor is writing: he is in a field, or in a frame, which may be a chat. */
export const isWriting = ({ activeElement }: Document): boolean =>
  Boolean(activeElement?.matches('input, textarea, select, iframe, [contenteditable]'))

/** Whether he is writing in this element. */
export const isWritingIn = (element: Element | null | undefined): boolean =>
  Boolean(element?.contains(document.activeElement)) && isWriting(document)

/** What had the focus when the visitor last set out for another page. */
const starts = new WeakMap<Document, Element | null>()
/** Called when the visitor follows a link, or goes back or forward. */
export const noteFocus = (document: Document): void => void starts.set(document, document.activeElement)
/** Whether he has begun to write since. */
export const hasBegunToWrite = (document: Document): boolean =>
  isWriting(document) && document.activeElement !== starts.get(document)
