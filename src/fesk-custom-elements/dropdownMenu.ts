// `quv-dropdown-menu`: fits its buttons into the row, and places the list of the one that the pointer is on.
import type { BaseElement } from './element'
import { fitRow, placeList } from './menuFit'
import type { Scheduler } from './scheduler'
import { setAttributes, setStyle } from './styling'

const MORE = '__more__'
const number = (text: string | undefined): number => Number.parseFloat(text ?? '') || 0
const labelOf = (button: Element): HTMLElement | null => button.querySelector('p')
const isTrue = (text: string | undefined): boolean => text === 'true'

export function createDropdownMenuElement(Element: BaseElement, scheduler: Scheduler) {
  return class QuvDropdownMenu extends Element {
    static readonly observedAttributes = ['data-hovered-item', 'data-num-items']

    override connectedCallback(): void {
      // Until everything is in place nothing is shown, so nothing jumps.
      this.style.visibility = 'hidden'
      super.connectedCallback()
      const row = this.find('itemsContainer')
      if (!row) return
      this.observeChildren(row)
      for (const button of row.children) {
        const label = labelOf(button)
        if (label) this.observeChildResize(label)
      }
    }

    override layOut(): void {
      const [row, list, drop] = [this.find('itemsContainer'), this.find('moreContainer'), this.find('dropWrapper')]
      if (!row || !list || !drop) return
      const writes = [this.fitButtons(row), this.fitList(row, list, drop)]
      scheduler.mutate(() => {
        writes.forEach(write => write())
        this.style.visibility = 'visible'
      })
    }

    private find(name: string): HTMLElement | null {
      return document.getElementById(this.id + name)
    }

    /** All that the skin takes from the height of a label. */
    private get lineHeight(): number {
      const { menubordery, labelPad, ribbonEls, menubtnBorder, ribbonExtra } = this.numbers
      return this.offsetHeight - menubordery - labelPad - ribbonEls - menubtnBorder - ribbonExtra
    }
    private get numbers() {
      const { menuborderY, labelPad, ribbonEls, menubtnBorder, ribbonExtra } = this.dataset
      return {
        menubordery: number(menuborderY), labelPad: number(labelPad), ribbonEls: number(ribbonEls), menubtnBorder: number(menubtnBorder),
        ribbonExtra: number(ribbonExtra),
      }
    }

    private fitButtons(row: HTMLElement): () => void {
      const buttons = [...row.children] as HTMLElement[]
      const measured = buttons.map(button => {
        const width = button.getBoundingClientRect().width
        const labelWidth = labelOf(button)?.getBoundingClientRect().width ?? 0
        // Once a width is set the gap can't be measured any more.
        const stored = button.dataset['originalGapBetweenTextAndBtn']
        const gap = stored === undefined ? width - labelWidth : number(stored)
        return { gap, natural: width || stored !== undefined ? Math.ceil(labelWidth + gap) : 0 }
      })
      const stretch = isTrue(this.dataset['stretchButtonsToMenuWidth'])
      const last = buttons.at(-1)
      const margins = last ? getComputedStyle(last) : undefined
      const extra = edges(row)
      const { widths } = fitRow(measured.map(({ natural }) => natural), {
        menuWidth: this.offsetWidth,
        sameWidth: isTrue(this.dataset['sameWidthButtons']),
        stretch,
        margin: Math.trunc(number(margins?.marginLeft)) + Math.trunc(number(margins?.marginRight)),
        marginForAll: !(stretch && row.dataset['marginallchildren'] === 'false'),
        extra: extra.left + extra.right,
      })
      const height = this.offsetHeight - extra.top - extra.bottom
      const lineHeight = this.lineHeight
      const shown = widths.filter(Boolean).length

      return () =>
        buttons.forEach((button, at) => {
          const width = widths[at]
          button.dataset['originalGapBetweenTextAndBtn'] = String(measured[at]!.gap)
          setAttributes(button, { 'aria-hidden': String(!width) })
          if (!width) {
            setStyle(button, { height: 0, overflow: 'hidden', position: 'absolute', visibility: 'hidden' })
            return
          }
          setStyle(button, { width, height, position: 'relative', boxSizing: 'border-box', overflow: 'visible', visibility: undefined })
          const label = labelOf(button)
          if (label) setStyle(label, { lineHeight: `${lineHeight}px` })
          if (shown === 1) button.dataset['listposition'] = 'lonely'
        })
    }

    private fitList(row: HTMLElement, list: HTMLElement, drop: HTMLElement): () => void {
      const menu = this.getBoundingClientRect()
      const opensUp = menu.top > window.innerHeight / 2
      const hovered = list.dataset['hover']
      const button = hovered ? this.find(hovered) : null
      const mode = { 'data-dropmode': opensUp ? 'dropUp' : 'dropDown' }
      if (!button) return () => setAttributes(this, mode)

      const entries = [...list.children] as HTMLElement[]
      // The "more" list holds all items. Those that stand in the row are not shown twice.
      const inRow = new Set(
        hovered === MORE
          ? ([...row.children] as HTMLElement[]).flatMap(it => (it.id !== button.id && it.getAttribute('aria-hidden') !== 'true' ? (it.dataset['dataId'] ?? []) : []))
          : [],
      )
      const isShown = ({ dataset }: HTMLElement): boolean => !inRow.has(dataset['dataId'] ?? '') && !inRow.has(dataset['parentId'] ?? '')
      const shown = entries.filter(isShown)
      const labels = shown.map(entry => labelOf(entry)?.getBoundingClientRect().width ?? 0)
      const firstLabel = entries[0] && labelOf(entries[0])
      const { menubordery, labelPad, menubtnBorder } = this.numbers
      const lineHeight = (firstLabel ? Math.trunc(number(getComputedStyle(firstLabel).fontSize)) : 0) + 15 + menubordery + labelPad + menubtnBorder
      const box = { left: button.offsetLeft, width: button.offsetWidth }
      const listWidth = Math.ceil(Math.max(box.width, ...labels))
      const place = placeList({
        align: this.dataset['dropalign'], position: this.dataset['drophposition'], button: box, listWidth,
        menu: { left: menu.left, width: this.offsetWidth }, bodyWidth: document.body.clientWidth, extra: edges(row),
      })
      const height = `${this.offsetHeight}px`

      return () => {
        setAttributes(this, mode)
        for (const entry of entries) {
          setStyle(entry, { minWidth: listWidth, display: isShown(entry) ? undefined : 'none' })
          const label = labelOf(entry)
          if (label) setStyle(label, { minWidth: '0px', lineHeight: `${lineHeight}px` })
        }
        if (shown.length && shown.length < entries.length) shown[0]!.dataset['listposition'] = shown.length === 1 ? 'dropLonely' : 'top'
        setStyle(list, place)
        setStyle(drop, { ...place, top: opensUp ? 'auto' : height, bottom: opensUp ? height : 'auto' })
      }
    }
  }
}

/** Border, padding and margin of each side. */
function edges(element: HTMLElement): Record<'top' | 'right' | 'bottom' | 'left', number> {
  const style = getComputedStyle(element)
  const side = (name: 'Top' | 'Right' | 'Bottom' | 'Left'): number =>
    number(style[`border${name}Width`]) + number(style[`padding${name}`]) + number(style[`margin${name}`])
  return { top: side('Top'), right: side('Right'), bottom: side('Bottom'), left: side('Left') }
}
