// The element `quv-dropdown-menu` lays itself out whenever its size, its entries or its labels change.
import type { BaseElement } from './element'
import { labelOf } from './menuButtons'
import { fitMenu, partsOf } from './menuLayout'
import type { Scheduler } from './scheduler'

export function createDropdownMenuElement(Element: BaseElement, scheduler: Scheduler) {
  return class QuvDropdownMenu extends Element {
    static readonly observedAttributes = ['data-hovered-item', 'data-num-items']
    private row: HTMLElement | undefined
    private isFitted = false

    override connectedCallback(): void {
      // We hide a new menu until its buttons are fitted, so that visitors don't see them jump. A menu that was only
      // moved within the document stays visible.
      if (!this.isFitted) this.style.visibility = 'hidden'
      super.connectedCallback()
    }
    override disconnectedCallback(): void {
      super.disconnectedCallback()
      this.row = undefined
    }

    override layOut(): void {
      const parts = partsOf(this)
      if (!parts) return this.observeChildren(this, true)
      const { row } = parts
      if (row !== this.row) {
        this.unobserveChildren()
        this.observeChildren(row)
        this.row = row
      }
      this.observeSizes([...row.children].flatMap(button => labelOf(button) ?? []))
      // A menu that is not displayed can't be measured. Once it is displayed, its size changes and we come here again.
      if (!this.offsetWidth) return
      const write = fitMenu(this, parts, () => this.reLayout())
      scheduler.mutate(() => {
        this.isFitted = true
        write()
        // `inherit` keeps the menu hidden while its container is hidden.
        if (!this.dataset['hidden'] && !this.dataset['collapsed']) this.style.visibility = 'inherit'
      })
    }
  }
}
