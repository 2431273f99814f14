// `quv-dropdown-menu`: fits its buttons into the row, and places the list of the one that the pointer is on.
import type { BaseElement } from './element'
import { fitRow, placeList } from './menuFit'
import type { Scheduler } from './scheduler'
import { setAttributes, setStyle } from './styling'

const MORE = '__more__'
const number = (text: string | undefined): number => Number.parseFloat(text ?? '') || 0
const labelOf = (button: Element): HTMLElement | null => button.querySelector('p')
const isTrue = (text: string | undefined): boolean => text === 'true'

const hidden = { height: 0, overflow: 'hidden', position: 'absolute', visibility: 'hidden' }
const unhidden = { overflow: 'visible', position: 'relative', visibility: undefined, boxSizing: 'border-box' }

/** What the component wrote, while the fitting has another word there. */
const places = new WeakMap<HTMLElement, string | undefined>()
/** The skin draws the ends of a row and of a list in their own way. Without a word the component's comes back. */
function setPlace(element: HTMLElement, word?: string): void {
  if (word === undefined && !places.has(element)) return
  if (!places.has(element)) places.set(element, element.dataset['listposition'])
  setAttributes(element, { 'data-listposition': word ?? places.get(element) ?? '' })
  if (word === undefined) places.delete(element)
}

interface ListParts {
  row: HTMLElement
  list: HTMLElement
  drop: HTMLElement
  /** The entries that have their button. */
  inRow: ReadonlySet<string | undefined>
}

export function createDropdownMenuElement(Element: BaseElement, scheduler: Scheduler) {
  return class QuvDropdownMenu extends Element {
    static readonly observedAttributes = ['data-hovered-item', 'data-num-items']
    private row: HTMLElement | undefined
    private isFitted = false

    override connectedCallback(): void {
      // Until everything is in place nothing is shown, so nothing jumps. One that only moves has been seen.
      if (!this.isFitted) this.style.visibility = 'hidden'
      super.connectedCallback()
    }
    override disconnectedCallback(): void {
      super.disconnectedCallback()
      this.row = undefined
    }

    override layOut(): void {
      const [row, list, drop] = [this.find('itemsContainer'), this.find('moreContainer'), this.find('dropWrapper')]
      // The page is still arriving.
      if (!row || !list || !drop) return this.observeChildren(this, true)
      if (row !== this.row) {
        this.unobserveChildren()
        this.observeChildren(row)
        this.row = row
      }
      const buttons = [...row.children] as HTMLElement[]
      this.observeSizes(buttons.flatMap(button => labelOf(button) ?? []))
      // Nothing can be measured while the menu takes no room. It will have a new size when it does.
      if (!this.offsetWidth) return
      const { widths, write } = this.fitButtons(row, buttons)
      const inRow = new Set(buttons.flatMap((button, at) => (widths[at] && button.dataset['dataId']) || []))
      const writeList = this.fitList({ row, list, drop, inRow })
      scheduler.mutate(() => {
        this.isFitted = true
        write()
        writeList()
        // One that is hidden stays so, and so does one in a hidden container.
        if (!this.dataset['hidden'] && !this.dataset['collapsed']) this.style.visibility = 'inherit'
      })
    }

    private find(name: string): HTMLElement | null {
      return document.getElementById(this.id + name)
    }

    /** What borders and other parts of the skin take from the height of a label. */
    private taken(...parts: string[]): number {
      return parts.reduce((sum, part) => sum + number(this.dataset[part]), 0)
    }

    private fitButtons(row: HTMLElement, buttons: readonly HTMLElement[]) {
      const measured = buttons.map(button => {
        const width = button.getBoundingClientRect().width
        const labelWidth = labelOf(button)?.getBoundingClientRect().width ?? 0
        // Once a width is set the gap can't be measured any more.
        const stored = button.dataset['originalGapBetweenTextAndBtn']
        const gap = stored === undefined ? width - labelWidth : number(stored)
        return { gap, natural: width ? Math.floor(labelWidth + gap) : 0 }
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
      const taken = this.taken('menuborderY', 'labelPad', 'ribbonEls', 'menubtnBorder', 'ribbonExtra')
      const lineHeight = this.offsetHeight - taken
      const shown = widths.filter(Boolean).length

      const write = (): void =>
        buttons.forEach((button, at) => {
          const width = widths[at]
          if (measured[at]!.natural) button.dataset['originalGapBetweenTextAndBtn'] = String(measured[at]!.gap)
          setAttributes(button, { 'aria-hidden': String(!width) })
          if (!width) {
            setStyle(button, hidden)
            return
          }
          setStyle(button, { ...unhidden, width, height })
          const label = labelOf(button)
          if (label) setStyle(label, { lineHeight: `${lineHeight}px` })
          setPlace(button, shown === 1 ? 'lonely' : undefined)
        })
      return { widths, write }
    }

    private fitList({ row, list, drop, inRow }: ListParts): () => void {
      const menu = this.getBoundingClientRect()
      const opensUp = menu.top > window.innerHeight / 2
      const hovered = list.dataset['hover']
      const button = hovered ? this.find(hovered) : null
      const mode = { 'data-dropmode': opensUp ? 'dropUp' : 'dropDown' }
      if (!button) return () => setAttributes(this, mode)

      const entries = [...list.children] as HTMLElement[]
      // The "more" list holds all items. Those that stand in the row are not shown twice.
      const isShown = ({ dataset }: HTMLElement): boolean =>
        hovered !== MORE || !(inRow.has(dataset['dataId']) || inRow.has(dataset['parentId']))
      const shown = entries.filter(isShown)
      // They had no size when they were measured.
      const isMeasuredAgain = shown.some(entry => entry.style.display === 'none')
      const labels = shown.map(entry => labelOf(entry)?.getBoundingClientRect().width ?? 0)
      const firstLabel = entries[0] && labelOf(entries[0])
      const fontSize = firstLabel ? Math.trunc(number(getComputedStyle(firstLabel).fontSize)) : 0
      const lineHeight = fontSize + 15 + this.taken('menuborderY', 'labelPad', 'menubtnBorder')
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
        const first = shown.length < entries.length ? shown[0] : undefined
        const firstPlace = shown.length === 1 ? 'dropLonely' : 'top'
        for (const entry of entries) setPlace(entry, entry === first ? firstPlace : undefined)
        setStyle(list, place)
        if (isMeasuredAgain) this.reLayout()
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
