// Ends a click for the components around the clicked one. Listeners of the document still hear it: boxes that close on
// any click, and scripts of the site's owner that count clicks. With `stopPropagation` they would not.

/**
 * The component library numbers each event, under a symbol of its own. It passes an event over that is older than the
 * handler.
 */
export function endClick(event: Event): void {
  event.preventDefault()
  for (const sign of Object.getOwnPropertySymbols(event)) Object.assign(event, { [sign]: -1 })
}
