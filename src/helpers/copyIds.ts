// The ids of copies. A repeater shows its template once for each item in its data, and a copy's id is "template__item".
// A reference shows a component that stands elsewhere, and a copy's id is "reference_r_original".
export const copyIdOf = (templateId: string, itemId: string): string => `${templateId}__${itemId}`
/** The id of a copy's template. Other components keep their own id. */
export const templateIdOf = (id: string): string => id.split('__')[0]!
/** The id of the item that a copy shows. It is empty for other components. */
export const itemIdOf = (id: string): string => id.slice(templateIdOf(id).length + 2)

/** Separates the ids of components that come from a referenced component. */
export const REF_DELIMITER = '_r_'
/** The id of the component that repeaters and references have copied. Others keep their own id. */
export const originalIdOf = (id: string): string => templateIdOf(id).split(REF_DELIMITER).at(-1)!
