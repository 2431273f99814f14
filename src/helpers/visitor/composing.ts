/**
 * Whether a key belongs to a word that is being composed, as in Chinese or Japanese. In Safari, the key that ends the
 * word comes after it, and only its code tells.
 */
export const isComposing = (event: Pick<KeyboardEvent, 'isComposing' | 'keyCode'>): boolean =>
  event.isComposing || event.keyCode === 229
