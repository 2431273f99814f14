// The element `quv-flow-gallery`. Applications add it to their galleries, and it places the pictures.
import type { ElementAttributes } from '../../../fesk-custom-elements'
import { parseJson } from '../../../helpers/records'
import { setStyle } from '../../../layout/layouter'
import { effect, type ViewerSite } from '../../../view-model/input/inputModel'
import { part } from '../../../view-model/joints'
import { createLayout, type FlowItem, type FlowOptions } from './layout'

const NAME = 'quv-flow-gallery'
type Attribute = keyof ElementAttributes[typeof NAME]

/** Reads the JSON of an attribute. Some applications write it with single quotes. */
const recordIn = (text: string): unknown => parseJson(text) ?? parseJson(text.replaceAll("'", '"'))

/** Creates the class in the browser only, because servers have no `HTMLElement`. */
function createFlowGalleryElement() {
  return class QuvFlowGallery extends HTMLElement {
    private readonly sizes = 'ResizeObserver' in window ? new ResizeObserver(() => this.layOut()) : undefined

    connectedCallback(): void {
      // The observer also reports the first size.
      if (this.sizes && this.hasAttribute('data-observe-resize' satisfies Attribute)) this.sizes.observe(this)
      else this.layOut()
    }
    disconnectedCallback(): void {
      this.sizes?.disconnect()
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

const definition = effect(define, () => [])
function define(this: ViewerSite): void {
  if (!customElements.get(NAME)) customElements.define(NAME, createFlowGalleryElement())
}

export default part({ effects: [definition] })
