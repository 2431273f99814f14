// Lets a component go on once the page is drawn.
import { defineMixin } from '../componentsCore'

export const renderDoneMixin = defineMixin({
  /** The whole page is drawn in one go, so the next microtask comes after all of it. */
  callAfterRenderDone: (act: () => void): void => queueMicrotask(act),
})
