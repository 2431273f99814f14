/**
 * Many visitors double-click everything. Where a click turns something on and off, the second one would undo the first,
 * and they could never open a menu or start a film.
 */
export const isSecondClick = ({ detail }: { readonly detail?: number }): boolean => (detail ?? 0) > 1
