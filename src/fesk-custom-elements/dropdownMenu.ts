// The element `quv-dropdown-menu` fits the menu's buttons into one row, and places the list that opens under a button.
import type { BaseElement } from './element'
import { edges, fitButtons, heightOf, labelOf, number, widthOf } from './menuButtons'
import { placeList } from './menuFit'
import type { Scheduler } from './scheduler'
import { setAttributes, setStyle } from './styling'

const MORE = '__more__'

/** The `data-listposition` values that the component wrote, for each element where we have replaced the value. */
const places = new WeakMap<HTMLElement, string | undefined>()
/**
 * Sets `data-listposition`, by which the skin draws the first and last buttons differently. Without `word`, the
 * component's own value is put back.
 */
function setPlace(element: HTMLElement, word?: string): void {
  if (word === undefined && !places.has(element)) return
  if (!places.has(element)) places.set(element, element.dataset['listposition'])
  setAttributes(element, { 'data-listposition': word ?? places.get(element) ?? '' })
  if (word === undefined) places.delete(element)
}

/** Whether the element stays in the window while the page scrolls. */
const isPinned = (element: Element | null): boolean =>
  element !== null && (/fixed|sticky/.test(getComputedStyle(element).position) || isPinned(element.parentElement))

interface ListParts {
  row: HTMLElement
  list: HTMLElement
  drop: HTMLElement
  /** The data ids of the items whose buttons are shown in the row. */
  inRow: ReadonlySet<string | undefined>
}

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
      const [row, list, drop] = [this.find('itemsContainer'), this.find('moreContainer'), this.find('dropWrapper')]
      // The browser has not parsed all parts of the menu yet, so we wait for them.
      if (!row || !list || !drop) return this.observeChildren(this, true)
      if (row !== this.row) {
        this.unobserveChildren()
        this.observeChildren(row)
        this.row = row
      }
      const buttons = [...row.children] as HTMLElement[]
      this.observeSizes(buttons.flatMap(button => labelOf(button) ?? []))
      // A menu that is not displayed can't be measured. Once it is displayed, its size changes and we come here again.
      if (!this.offsetWidth) return
      const { widths, write } = fitButtons(this, row, buttons)
      const lonely = widths.filter(Boolean).length === 1 ? 'lonely' : undefined
      const inRow = new Set(buttons.flatMap((button, at) => (widths[at] && button.dataset['dataId']) || []))
      const writeList = this.fitList({ row, list, drop, inRow })
      scheduler.mutate(() => {
        this.isFitted = true
        write()
        buttons.forEach((button, at) => widths[at] && setPlace(button, lonely))
        writeList()
        // `inherit` keeps the menu hidden while its container is hidden.
        if (!this.dataset['hidden'] && !this.dataset['collapsed']) this.style.visibility = 'inherit'
      })
    }

    private find(name: string): HTMLElement | null {
      return document.getElementById(this.id + name)
    }

    private fitList({ row, list, drop, inRow }: ListParts): () => void {
      const menu = this.getBoundingClientRect()
      const opensUp = menu.top > window.innerHeight / 2
      const hovered = list.dataset['hover']
      const button = hovered ? this.find(hovered) : null
      const mode = { 'data-dropmode': opensUp ? 'dropUp' : 'dropDown' }
      if (!button) return () => setAttributes(this, mode)

      const entries = [...list.children] as HTMLElement[]
      // The "more" list contains all items of the menu, so we hide those that already have a button in the row.
      const isShown = ({ dataset }: HTMLElement): boolean =>
        hovered !== MORE || !(inRow.has(dataset['dataId']) || inRow.has(dataset['parentId']))
      const shown = entries.filter(isShown)
      // Entries that were hidden until now had no size, so we lay the list out again once they are visible.
      const isMeasuredAgain = shown.some(entry => entry.style.display === 'none')
      const labels = shown.map(entry => widthOf(labelOf(entry)))
      const firstLabel = entries[0] && labelOf(entries[0])
      const fontSize = firstLabel ? Math.trunc(number(getComputedStyle(firstLabel).fontSize)) : 0
      const lineHeight = fontSize + 15 + heightOf(this, 'menuborderY', 'labelPad', 'menubtnBorder')
      const box = { left: button.offsetLeft, width: button.offsetWidth }
      const listWidth = Math.ceil(Math.max(box.width, ...labels))
      const place = placeList({
        align: this.dataset['dropalign'],
        position: this.dataset['drophposition'],
        button: box,
        listWidth,
        menu: { left: menu.left, width: this.offsetWidth },
        bodyWidth: document.body.clientWidth,
        extra: edges(row),
      })
      const height = `${this.offsetHeight}px`
      const around = [edges(drop), edges(list)].reduce((sum, { top, bottom }) => sum + top + bottom, 0)
      const room = (opensUp ? menu.top : document.documentElement.clientHeight - menu.bottom) - around
      // Otherwise the page can be scrolled to the end of the list, but never above its own beginning.
      const lack = shown.length * lineHeight - room
      const mustScroll = lack > 0 && ((opensUp && lack > window.scrollY) || isPinned(this))
      const scrolling = { maxHeight: room, overflow: 'hidden auto', overscrollBehavior: 'contain' }
      const unscrolled = { maxHeight: undefined, overflow: undefined, overscrollBehavior: undefined }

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
        setStyle(list, { ...place, ...(mustScroll ? scrolling : unscrolled) })
        if (isMeasuredAgain) this.reLayout()
        const [top, bottom] = opensUp ? ['auto', height] : [height, 'auto']
        setStyle(drop, { ...place, top, bottom, translate: undefined })
        // Only now the list has its whole width.
        const { left, right } = drop.getBoundingClientRect()
        const shift = Math.max(-left, Math.min(0, document.documentElement.clientWidth - right))
        if (shift) setStyle(drop, { translate: `${shift}px` })
      }
    }
  }
}
