// Fits the buttons of a horizontal menu into one row, and places the list that opens under a button. Our own menu is an
// element that does this by itself. The layout does it for menus that packages draw.
import { edges, fitButtons, heightOf, labelOf, number, widthOf } from './menuButtons'
import { placeList } from './menuFit'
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

const find = (menu: HTMLElement, name: string): HTMLElement | null => document.getElementById(menu.id + name)

interface Parts {
  row: HTMLElement
  list: HTMLElement
  drop: HTMLElement
}
/** Returns `undefined` while the browser has not parsed all parts of the menu yet. */
export function partsOf(menu: HTMLElement): Parts | undefined {
  const [row, list, drop] = [find(menu, 'itemsContainer'), find(menu, 'moreContainer'), find(menu, 'dropWrapper')]
  return row && list && drop ? { row, list, drop } : undefined
}

/**
 * Measures the menu, and returns a function that writes its layout. That calls `again` if entries of the list appear which
 * had no size until now.
 */
export function fitMenu(menu: HTMLElement, parts: Parts, again: () => void): () => void {
  const buttons = [...parts.row.children] as HTMLElement[]
  const { widths, write } = fitButtons(menu, parts.row, buttons)
  const shown = buttons.filter((_, at) => widths[at])
  const writeList = fitList(menu, parts, new Set(shown.flatMap(({ dataset }) => dataset['dataId'] || [])), again)
  return () => {
    write()
    for (const button of shown) setPlace(button, shown.length === 1 ? 'lonely' : undefined)
    writeList()
  }
}

/** `inRow` has the data ids of the items whose buttons are shown in the row. */
function fitList(
  menu: HTMLElement,
  { row, list, drop }: Parts,
  inRow: ReadonlySet<string | undefined>,
  again: () => void,
): () => void {
  const { top, bottom, left } = menu.getBoundingClientRect()
  const opensUp = top > window.innerHeight / 2
  const hovered = list.dataset['hover']
  const button = hovered ? find(menu, hovered) : null
  const mode = { 'data-dropmode': opensUp ? 'dropUp' : 'dropDown' }
  if (!button) return () => setAttributes(menu, mode)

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
  const lineHeight = fontSize + 15 + heightOf(menu, 'menuborderY', 'labelPad', 'menubtnBorder')
  const box = { left: button.offsetLeft, width: button.offsetWidth }
  const listWidth = Math.ceil(Math.max(box.width, ...labels))
  const place = placeList({
    align: menu.dataset['dropalign'],
    position: menu.dataset['drophposition'],
    button: box,
    listWidth,
    menu: { left, width: menu.offsetWidth },
    bodyWidth: document.body.clientWidth,
    extra: edges(row),
  })
  const height = `${menu.offsetHeight}px`
  const around = [edges(drop), edges(list)].reduce((sum, { top, bottom }) => sum + top + bottom, 0)
  const room = (opensUp ? top : document.documentElement.clientHeight - bottom) - around
  // Otherwise the page can be scrolled to the end of the list, but never above its own beginning.
  const lack = shown.length * lineHeight - room
  const mustScroll = lack > 0 && ((opensUp && lack > window.scrollY) || isPinned(menu))
  const scrolling = { maxHeight: room, overflow: 'hidden auto', overscrollBehavior: 'contain' }
  const unscrolled = { maxHeight: undefined, overflow: undefined, overscrollBehavior: undefined }

  return () => {
    setAttributes(menu, mode)
    for (const entry of entries) {
      setStyle(entry, { minWidth: listWidth, display: isShown(entry) ? undefined : 'none' })
      const label = labelOf(entry)
      if (label) setStyle(label, { minWidth: '0px', lineHeight: `${lineHeight}px` })
    }
    const first = shown.length < entries.length ? shown[0] : undefined
    const firstPlace = shown.length === 1 ? 'dropLonely' : 'top'
    for (const entry of entries) setPlace(entry, entry === first ? firstPlace : undefined)
    setStyle(list, { ...place, ...(mustScroll ? scrolling : unscrolled) })
    const [top, bottom] = opensUp ? ['auto', height] : [height, 'auto']
    setStyle(drop, { ...place, top, bottom, translate: undefined })
    // Only now the list has its whole width.
    const { left, right } = drop.getBoundingClientRect()
    const shift = Math.max(-left, Math.min(0, document.documentElement.clientWidth - right))
    if (shift) setStyle(drop, { translate: `${shift}px` })
    if (isMeasuredAgain) again()
  }
}
