/**
 * Call this before a layer with fields disappears. One that came by itself has no opener to take the focus back, and if
 * a field that was reached by Tab leaves with the focus, Safari scrolls the page behind to its end.
 */
export const leaveFields = (layer: HTMLElement): void => layer.querySelector<HTMLElement>(':focus')?.blur()
