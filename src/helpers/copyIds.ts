// The ids of copies in repeaters: a repeater shows its template once for each item, and a copy's id is
// "template__item".
export const copyIdOf = (templateId: string, itemId: string): string => `${templateId}__${itemId}`
/** The id of a copy's template. Other components keep their own id. */
export const templateIdOf = (id: string): string => id.split('__')[0]!
/** The id of the item that a copy shows. It is empty for other components. */
export const itemIdOf = (id: string): string => id.slice(templateIdOf(id).length + 2)
