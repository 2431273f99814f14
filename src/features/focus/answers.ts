// Moves the focus, for users of keyboards and screen readers.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

export function focusElement(this: ViewerSite, window: Window | undefined, options: FocusOptions, id: string): void {
  if (!window) return
  const { document } = window
  // While the page is being edited, the focus isn't changed.
  const element = this.$read(effectiveRenderFlags).componentViewMode === 'editor' ? null : document.getElementById(id)
  element?.focus(options)
  if (!element || element === document.activeElement) return
  // Elements that normally can't be focused get a tabindex for this.
  element.tabIndex = -1
  element.style.outline = 'none'
  element.focus(options)
  element.onblur = () => element.removeAttribute('tabindex')
}
