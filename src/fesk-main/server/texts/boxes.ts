// The heights of pictures, and of boxes that stand beside or below each other with gaps, as in the posts of a blog.
import type { Surroundings } from '.'
import { linesHeight } from './lines'
import { edgesOf, lookOf } from './look'
import { usualWidth } from './near'
import { type Declarations, pathOf } from './sheets'

type HeightOf = (element: Element, around: Surroundings) => number
const pixels = (text: string | undefined): number | undefined =>
  /^[\d.]+px$/.test(text ?? '') ? Number.parseFloat(text!) : undefined

/** Whether an element that could stand in a line is a box of its own. */
export const isBox = (node: Element, { declared, path }: Surroundings): boolean =>
  node.nodeType === 1 &&
  (node.localName === 'img' || /^(?:block|flex|grid|none)$/.test(declared(node, pathOf(node, path))['display'] ?? ''))

export function heightOfPicture(element: Element, own: Declarations, room: number): number {
  const [width, height] = ['width', 'height'].map(name => Number(element.getAttribute(name)))
  return width && height ? ((own['width'] === '100%' ? room : Math.min(room, width)) * height) / width : 0
}

/** Undefined if the element isn't such a box, and its content is ordinary text. */
export function heightOfBoxes(
  element: Element,
  own: Declarations,
  around: Surroundings,
  heightOf: HeightOf,
): number | undefined {
  const { width } = around
  const fixed = pixels(own['height'])
  if (fixed !== undefined) return fixed
  const [across, down] = /^(\d+) ?\/ ?(\d+)$/.exec(own['aspect-ratio'] ?? '')?.slice(1) ?? []
  if (across) return (width * Number(down)) / Number(across)
  const boxes = [...element.children]
  if (element.localName === 'pre') return heightOfListing(element, around)
  if (element.localName === 'tr') return heightOfTableRow(boxes, around, heightOf)
  const [rowGap = 0, columnGap = rowGap] = (own['gap'] ?? '').split(' ').map(pixels)
  const stacked = (heights: readonly number[]): number =>
    heights.reduce((sum, height) => sum + height, 0) + rowGap * Math.max(0, heights.length - 1)
  const heightOfRow = (row: readonly Pick<Item, 'element' | 'width'>[]): number =>
    Math.max(...row.map(item => heightOf(item.element, { ...around, width: item.width })))

  if (own['display'] === 'grid') {
    const smallest = Number(/minmax\((\d+)px/.exec(own['grid-template-columns'] ?? '')?.[1] ?? width)
    const most = Math.max(1, Math.floor((width + columnGap) / (smallest + columnGap)))
    // Columns without a box give their room to the others.
    const columns = own['grid-template-columns']!.includes('auto-fit') ? Math.min(most, boxes.length) : most
    const each = (width - columnGap * (columns - 1)) / columns
    const rows = boxes.flatMap((_, at) => (at % columns ? [] : [boxes.slice(at, at + columns)]))
    return stacked(rows.map(row => heightOfRow(row.map(element => ({ element, width: each })))))
  }
  if (own['display'] !== 'flex') return undefined
  if (own['flex-direction'] === 'column') return stacked(boxes.map(element => heightOf(element, around)))
  const items = boxes.map(element => itemOf(element, around))
  const rows = own['flex-wrap'] === 'wrap' ? rowsOf(items, width, columnGap) : [items]
  const onOneLine = own['align-items'] === 'baseline'
  return stacked(
    rows.map(
      row => heightOfRow(filled(row, width, columnGap)) + (onOneLine ? spread(row.map(item => item.baseline)) : 0),
    ),
  )
}

/** The lines of a listing end only where they were written so. */
const heightOfListing = ({ textContent }: Element, { look, fonts }: Surroundings): number =>
  linesHeight([{ text: textContent!.trimEnd(), looks: [look] }], look, Infinity, fonts)

const BORDER_SPACING = 2
/** Cells are as wide as their texts. Where these are too long for the row, all get less. */
function heightOfTableRow(cells: readonly Element[], around: Surroundings, heightOf: HeightOf): number {
  const widths = cells.map(cell => widthInOneLine(cell, around))
  const share = Math.min(1, around.width / widths.reduce((sum, width) => sum + width, 1))
  const heights = cells.map((cell, at) => heightOf(cell, { ...around, width: Math.ceil(widths[at]! * share) }))
  return Math.max(0, ...heights) + BORDER_SPACING
}

interface Item {
  element: Element
  width: number
  /** Its share of the room that is left in the row. */
  grows: number
  /** Whether its text may break, so that the others in the row have room. */
  shrinks: boolean
  /** How far its baseline lies below the middle of its line. */
  baseline: number
}
function itemOf(element: Element, around: Surroundings): Item {
  const own = around.declared(element, pathOf(element, around.path))
  const width = pixels(own['flex-basis']) ?? widthInOneLine(element, around)
  const { ascent, descent } = around.fonts.extents(
    lookOf({ 'font-size': own['font-size'] ?? '1em' }, around.look, false),
  ) ?? { ascent: 0, descent: 0 }
  return {
    element,
    width,
    grows: Number(own['flex-grow']) || 0,
    shrinks: own['white-space'] !== 'nowrap',
    baseline: (ascent - descent) / 2,
  }
}

/** Letters of several sizes on one line need more room than the largest alone. */
const spread = (numbers: readonly number[]): number => Math.max(...numbers) - Math.min(...numbers)

const total = (row: readonly Item[], gap: number): number =>
  row.reduce((sum, { width }) => sum + width, gap * (row.length - 1))

function rowsOf(items: readonly Item[], width: number, gap: number): Item[][] {
  const rows: Item[][] = []
  for (const item of items) {
    const row = rows.at(-1)
    if (row && total([...row, item], gap) <= width) row.push(item)
    else rows.push([item])
  }
  return rows
}
function filled(row: readonly Item[], width: number, gap: number): Item[] {
  const rest = width - total(row, gap)
  if (rest < 0) {
    const soft = row.reduce((sum, { shrinks, width }) => sum + (shrinks ? width : 0), 0)
    return row.map(item => ({ ...item, width: item.shrinks ? item.width * Math.max(0, 1 + rest / soft) : item.width }))
  }
  const shares = row.reduce((sum, { grows }) => sum + grows, 0)
  return row.map(item => ({ ...item, width: Math.min(width, item.width + (shares && (rest * item.grows) / shares)) }))
}

/** How wide an element is if its text needn't break. */
function widthInOneLine(element: Element, around: Surroundings): number {
  const path = pathOf(element, around.path)
  const own: Declarations = { ...around.declared(element, path), 'white-space': 'normal' }
  if (own['display'] === 'none' || own['position'] === 'absolute') return 0
  if (element.localName === 'img') return Number(element.getAttribute('width'))
  const look = lookOf(own, around.look, false)
  const widths = [...element.childNodes].map(node => {
    if (node.nodeType === 1) return widthInOneLine(node as Element, { ...around, look, path })
    const text = (node.nodeValue ?? '').trim()
    const advances = around.fonts.advances(text, look) ?? []
    return advances.reduce<number>((sum, advance, at) => sum + (advance ?? usualWidth(text[at]!) * look.size), 0)
  })
  return widths.reduce((sum, width) => sum + width, edgesOf(own, look, 0).sides)
}
