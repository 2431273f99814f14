/** Whether the visitor is writing: he is in a field, or in a frame, which may be a chat. */
export const isWriting = ({ activeElement }: Document): boolean =>
  Boolean(activeElement?.matches('input, textarea, select, iframe, [contenteditable]'))
