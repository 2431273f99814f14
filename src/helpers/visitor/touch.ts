/**
 * Whether a pointer enters an element by touching it, so it can't hover there. Besides fingers, many pens do: theirs is
 * pressed from the start.
 */
export const entersByTouch = ({ pointerType, buttons }: Pick<PointerEvent, 'pointerType' | 'buttons'>): boolean =>
  pointerType === 'touch' || (pointerType === 'pen' && buttons > 0)
