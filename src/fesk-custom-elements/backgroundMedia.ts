// `quv-bg-media`: the layer of a background that stays while the page scrolls. It is as wide as its container, and never
// lower than the screen.
import { containerOf, type BaseElement } from './element'
import type { Services } from './services'
import { setStyle } from './styling'

export function createBackgroundMediaElement(Element: BaseElement, { scheduler }: Services) {
  return class QuvBgMedia extends Element {
    override connectedCallback(): void {
      super.connectedCallback()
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
