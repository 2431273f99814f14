// `quv-flow-gallery`: a gallery that an application draws puts it beside its pictures, and it gives each of them its
// place.
import type { ElementAttributes } from '../../../fesk-custom-elements'
import { parseJson } from '../../../helpers/records'
import { setStyle } from '../../../layout/layouter'
import { effect, type ViewerSite } from '../../../view-model/input/inputModel'
import { createLayout, type FlowItem, type FlowOptions } from './layout'

const NAME = 'quv-flow-gallery'
type Attribute = keyof ElementAttributes[typeof NAME]

/** Some write single quotes, since the text stands in an attribute. Then no text in it can hold one. */
const recordIn = (text: string): unknown => parseJson(text) ?? parseJson(text.replaceAll("'", '"'))

/** Made only in a browser: the server and tests have no elements to extend. */
function createFlowGalleryElement() {
  return class QuvFlowGallery extends HTMLElement {
    private readonly sizes = new ResizeObserver(() => this.layOut())

    connectedCallback(): void {
      // It tells the first size too.
      if (this.hasAttribute('data-observe-resize' satisfies Attribute)) this.sizes.observe(this)
      else this.layOut()
    }
    disconnectedCallback(): void {
      this.sizes.disconnect()
    }

    private read(name: Attribute): string {
      return this.getAttribute(name) ?? ''
    }
    private layOut(): void {
      const parent = document.getElementById(this.read('data-parent-id'))
      if (!parent) return
      const { top, width, height } = parent.getBoundingClientRect()
      Object.assign(parent.dataset, { top, width, height })
      const [items, options] = [recordIn(this.read('data-items')), recordIn(this.read('data-options'))]
      if (Array.isArray(items) && options && typeof options === 'object') place(parent, items, options, width)
    }
  }
}

function place(parent: HTMLElement, items: readonly FlowItem[], options: FlowOptions, width: number): void {
  const { isRTL, externalInfoHeight = 0 } = options
  const containers = parent.querySelectorAll<HTMLElement>('.gallery-item-container')
  createLayout(items, options, { width }).items.forEach(({ offset: { top, left }, ...size }, at) => {
    const across = isRTL ? { left: 'auto', right: left } : { left, right: 'auto' }
    setStyle(containers[at], { top, ...across, width: size.width, height: size.height + externalInfoHeight })
  })
}

export const definition = effect(define, () => [])
function define(this: ViewerSite): void {
  if (!customElements.get(NAME)) customElements.define(NAME, createFlowGalleryElement())
}
