// A repeater shows its template once for each item. A copy's id is "template__item".

export const copyIdOf = (templateId: string, itemId: string): string => `${templateId}__${itemId}`
/** A copy's template; any other component's own id. */
export const templateIdOf = (id: string): string => id.split('__')[0]!
/** Nothing for what is no copy. */
export const itemIdOf = (id: string): string => id.slice(templateIdOf(id).length + 2)
