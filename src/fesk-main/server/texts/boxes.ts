// The heights of pictures, and of boxes that stand beside or below each other with gaps, as in the posts of a blog.
import type { Surroundings } from '.'
import { NotMeasurable } from './fonts'
import { edgesOf, lookOf } from './look'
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
  if (own['align-items'] === 'baseline' && boxes.some(box => box.hasAttribute('style'))) {
    throw new NotMeasurable('Letters of several sizes stand on one line.')
  }
  const [rowGap = 0, columnGap = rowGap] = (own['gap'] ?? '').split(' ').map(pixels)
  const stacked = (heights: readonly number[]): number =>
    heights.reduce((sum, height) => sum + height, 0) + rowGap * Math.max(0, heights.length - 1)
  const heightOfRow = (row: readonly Item[]): number =>
    Math.max(...row.map(item => heightOf(item.element, { ...around, width: item.width })))

  if (own['display'] === 'grid') {
    const smallest = Number(/minmax\((\d+)px/.exec(own['grid-template-columns'] ?? '')?.[1] ?? width)
    const most = Math.max(1, Math.floor((width + columnGap) / (smallest + columnGap)))
    // Columns without a box give their room to the others.
    const columns = own['grid-template-columns']!.includes('auto-fit') ? Math.min(most, boxes.length) : most
    const each = (width - columnGap * (columns - 1)) / columns
    const rows = boxes.flatMap((_, at) => (at % columns ? [] : [boxes.slice(at, at + columns)]))
    return stacked(rows.map(row => heightOfRow(row.map(element => ({ element, width: each, grows: 0 })))))
  }
  if (own['display'] !== 'flex') return undefined
  if (own['flex-direction'] === 'column') return stacked(boxes.map(element => heightOf(element, around)))
  const rows = rowsOf(
    boxes.map(element => itemOf(element, around)),
    width,
    columnGap,
  )
  return stacked(rows.map(row => heightOfRow(filled(row, width, columnGap))))
}

interface Item {
  element: Element
  width: number
  /** Its share of the room that is left in the row. */
  grows: number
}
function itemOf(element: Element, around: Surroundings): Item {
  const own = around.declared(element, pathOf(element, around.path))
  const width = pixels(own['flex-basis']) ?? widthInOneLine(element, around)
  return { element, width, grows: Number(own['flex-grow']) || 0 }
}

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
  const shares = row.reduce((sum, { grows }) => sum + grows, 0)
  return row.map(item => ({ ...item, width: Math.min(width, item.width + (shares && (rest * item.grows) / shares)) }))
}

/** How wide an element is if its text needn't break. */
function widthInOneLine(element: Element, around: Surroundings): number {
  const path = pathOf(element, around.path)
  const own: Declarations = { ...around.declared(element, path), 'white-space': 'normal' }
  if (own['display'] === 'none' || own['position'] === 'absolute') return 0
  const look = lookOf(own, around.look, false)
  const widths = [...element.childNodes].map(node => {
    if (node.nodeType === 1) return widthInOneLine(node as Element, { ...around, look, path })
    const advances = around.fonts.advances((node.nodeValue ?? '').trim(), look) ?? []
    return advances.reduce<number>((sum, advance) => sum + (advance ?? look.size), 0)
  })
  return widths.reduce((sum, width) => sum + width, edgesOf(own, look, 0).sides)
}
