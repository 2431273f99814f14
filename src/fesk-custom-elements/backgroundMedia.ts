// The element `quv-bg-media` is a background layer that stays in place while the page scrolls. The layer is as wide as
// its container and at least as high as the screen.
import { type BaseElement, containerOf } from './element'
import type { Services } from './services'
import { addRules, setStyle } from './styling'

/** On paper nothing scrolls, so the layer just fills its container. */
const printRules = `@media print {
  quv-bg-media {
    position: absolute !important; top: 0 !important; left: 0 !important;
    width: 100% !important; height: 100% !important; translate: none !important;
  }
}`

export function createBackgroundMediaElement(Element: BaseElement, { scheduler }: Services) {
  let isStyled = false
  return class QuvBgMedia extends Element {
    override connectedCallback(): void {
      super.connectedCallback()
      if (!isStyled) addRules(printRules)
      isStyled = true
      this.observeWindowResize()
    }

    override layOut(): void {
      const { containerId, pageId, useCssVars } = this.dataset
      const screenHeight = document.documentElement.clientHeight
      const container = containerOf(this, containerId).getBoundingClientRect()
      const page = containerOf(this, pageId).getBoundingClientRect()
      const isFixed = getComputedStyle(this).position === 'fixed'

      const width = `${container.width}px`
      const height = `${Math.max(container.height, screenHeight)}px`
      const left = `${isFixed ? container.left - page.left : 0}px`
      scheduler.mutate(() => {
        if (!useCssVars) return setStyle(this, { width, height, left })
        setStyle(this, { width: undefined, height: undefined, left: undefined })
        setStyle(this, { '--containerW': width, '--containerH': height, '--containerL': left })
        setStyle(this, { '--screenH_val': screenHeight })
      })
    }
  }
}
