// Moves the focus, for users of keyboards and screen readers.
import { giveFocus } from '../../helpers/visitor/giveFocus'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

/** `target` is an element or its id. */
export function focusElement(
  this: ViewerSite,
  window: Window | undefined,
  options: FocusOptions,
  target: string | HTMLElement,
): void {
  // While the page is being edited, the focus isn't changed.
  if (!window || this.$read(effectiveRenderFlags).componentViewMode === 'editor') return
  const { document } = window
  const element = typeof target === 'string' ? document.getElementById(target) : target
  if (element) giveFocus(element, options)
}
