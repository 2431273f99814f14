// Moves the focus, for people who use the keyboard or a screen reader.
import type { ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'

export function focusElement(this: ViewerSite, window: Window | undefined, options: FocusOptions, id: string): void {
  if (!window) return
  const { document } = window
  // On the editor's canvas the focus is the editor's.
  const element = this.$read(effectiveRenderFlags).componentViewMode === 'editor' ? null : document.getElementById(id)
  element?.focus(options)
  if (!element || element === document.activeElement) return
  // Sections and texts take it for this once.
  element.tabIndex = -1
  element.style.outline = 'none'
  element.focus(options)
  element.onblur = () => element.removeAttribute('tabindex')
}
