// The element `quv-bg-media` is a background layer that stays in place while the page scrolls. The layer is as wide as
// its container and at least as high as the screen.
import { type BaseElement, containerOf } from './element'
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
        const own = {
          '--containerW': width,
          '--containerH': height,
          '--containerL': left,
          '--screenH_val': screenHeight,
        }
        setStyle(this, { width: undefined, height: undefined, left: undefined, ...own })
      })
    }
  }
}
