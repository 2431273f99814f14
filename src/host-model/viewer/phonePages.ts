// Arranges pages without a phone layout for phones: their components are placed below each other, in reading order.
import { splitToFragments } from '../../layout/anchors/fragments'
import type { Box } from '../../layout/place'
import type { DocumentStructure } from '../../page/records'

const WIDTH = 320
const MARGIN = 20
const GAP = 20

const widgets = (...names: string[]): string[] => names.map(name => `wysiwyg.viewer.components.${name}`)
const TEXT = 'wysiwyg.viewer.components.WRichText'
/** Components that are as wide as the screen or the strip around them. */
const wide = widgets(
  'StripColumnsContainer',
  'Column',
  'ScreenWidthContainer',
  'BgImageStrip',
  'StripContainerSlideShow',
  'StripContainerSlideShowSlide',
  'StateStrip',
  'StateStripState',
  'BoxSlideShowSlide',
  'StateBoxState',
)
/** Components that keep their proportions. */
const pictures = widgets(
  'WPhoto',
  'ClipArt',
  'VectorImage',
  'svgshape.SvgShape',
  'Video',
  'MediaPlayer',
  'VerticalLine',
)
const captions = [TEXT, ...widgets('SiteButton')]
/** Components that show one of their children at a time. */
const decks = widgets('BoxSlideShow', 'StripContainerSlideShow', 'StateBox', 'StateStrip')

const isWide = ({ componentType }: DocumentStructure): boolean => wide.includes(componentType)

const boxOf = ({ layout: { x = 0, y = 0, width = 0, height = 0 } = {} }: DocumentStructure): Box => ({
  x,
  y,
  width,
  height,
})
const areaOf = (node: DocumentStructure): number => boxOf(node).width * boxOf(node).height
const endOf = (node: DocumentStructure): number => boxOf(node).y + boxOf(node).height

export const arrangeForPhones = (page: DocumentStructure): DocumentStructure => ({
  ...page,
  mobileComponents: arrange(page.components ?? [], WIDTH).nodes,
})

/** Places nodes below each other. Their order in the list stays, because later ones cover earlier ones. */
function arrange(nodes: readonly DocumentStructure[], width: number): { nodes: DocumentStructure[]; height: number } {
  const placed = new Map<DocumentStructure, DocumentStructure>()
  const inFlow = nodes.filter(({ layout }) => !layout?.fixedPosition)
  if (inFlow.length) place(inFlow, 0)
  const height = Math.max(0, ...[...placed.values()].map(node => endOf(node) + (isWide(node) ? 0 : GAP)))
  return { nodes: nodes.map(node => placed.get(node) ?? node), height }

  /** Places some nodes below `top`, and returns where they end. */
  function place(some: readonly DocumentStructure[], top: number): number {
    const parts = [withCaptions(split(some, 'y')), split(some, 'x')].find(({ length }) => length > 1)
    if (parts) return parts.reduce((end, part) => place(part, end), top)
    const [largest, ...others] = [...some].sort((a, b) => areaOf(b) - areaOf(a))
    if (!others.length) return placeOne(largest!, top)
    if (isBehind(largest!, others)) return placeOne(largest!, top, place(others, top + GAP) + GAP)
    return [...some].sort((a, b) => boxOf(a).y - boxOf(b).y).reduce((end, node) => placeOne(node, end), top)
  }
  function placeOne(node: DocumentStructure, top: number, leastEnd = 0): number {
    const fitted = fit(node, width)
    const y = isWide(node) ? top : top + GAP
    const height = Math.max(boxOf(fitted).height, leastEnd - y)
    placed.set(node, { ...fitted, layout: { ...fitted.layout, y, height } })
    return y + height
  }
}

const split = (nodes: readonly DocumentStructure[], axis: 'x' | 'y'): DocumentStructure[][] =>
  splitToFragments(nodes, axis).map(({ comps }) => comps)

/** Joins a row of pictures with the rows below it that have a text or button for each, so that these stay together. */
function withCaptions(rows: readonly DocumentStructure[][]): DocumentStructure[][] {
  const groups: DocumentStructure[][] = []
  for (const row of rows) {
    const above = groups.at(-1)
    if (above && areCaptions(row, above)) above.push(...row)
    else groups.push([...row])
  }
  return groups
}
function areCaptions(row: readonly DocumentStructure[], above: readonly DocumentStructure[]): boolean {
  const shown = above.filter(({ componentType }) => pictures.includes(componentType))
  if (shown.length < 2 || !row.every(({ componentType }) => captions.includes(componentType))) return false
  const columns = split([...above, ...row], 'x')
  return columns.length === shown.length && columns.every(column => row.some(node => column.includes(node)))
}

/** Whether a component is the background of the others. */
function isBehind(back: DocumentStructure, others: readonly DocumentStructure[]): boolean {
  const { x, y, width, height } = boxOf(back)
  return (
    back.componentType !== TEXT &&
    others.map(boxOf).every(box => {
      const [centerX, centerY] = [box.x + box.width / 2, box.y + box.height / 2]
      return centerX >= x && centerX <= x + width && centerY >= y && centerY <= y + height
    })
  )
}

/** Makes a component with its content fit into the width. */
function fit(node: DocumentStructure, room: number): DocumentStructure {
  // Docking and anchors belong to the desktop layout.
  const { docked, anchors, ...layout } = node.layout ?? {}
  const designed = boxOf(node)
  const width = isWide(node) ? room : Math.min(designed.width, room - 2 * MARGIN)
  const own = { ...layout, x: isWide(node) ? 0 : MARGIN, width }
  if (!node.components?.length) {
    const scale = pictures.includes(node.componentType) && designed.width ? width / designed.width : 1
    return { ...node, layout: { ...own, height: Math.round(designed.height * scale) } }
  }
  if (decks.includes(node.componentType)) {
    const cards = node.components.map(card => fit(card, width))
    const components = cards.map(card => ({ ...card, layout: { ...card.layout, x: 0, y: 0 } }))
    return { ...node, layout: { ...own, height: Math.max(...cards.map(card => boxOf(card).height)) }, components }
  }
  const { nodes: components, height } = arrange(node.components, width)
  return { ...node, layout: { ...own, height }, components }
}
