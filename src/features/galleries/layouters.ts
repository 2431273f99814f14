// Lays out galleries: the items fill the gallery's size. Their pictures adapt by themselves.
import type { Size } from '../../helpers/pictures'
import { type ComponentInLayout, type Layouter, setStyle } from '../../layout/layouter'
import { getAvailableRowsNumber } from './galleryPaging'
import {
  getContainerSize,
  getItemPosition,
  getItemSize,
  getSizeAfterScaling,
  type ImageWrapperSize,
  type ItemSizes,
  MIN_GALLERY_HEIGHT,
  wrapperStyle,
} from './geometry'
import { type GalleryItem, itemsOf } from './items'

const SMALLEST_WIDTH = 45
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const numbersOf =
  ({ dataset }: HTMLElement) =>
  (name: string): number =>
    Number.parseInt(dataset[name] ?? '', 10) || 0
const dataItems = ({ site, structure }: ComponentInLayout): readonly GalleryItem[] =>
  itemsOf(site.item(structure, 'dataQuery'))

interface PlacedItem extends ItemSizes {
  node: HTMLElement
  container: Size
  position?: { left: number; top: number }
}

/** Reads the attributes that the item's component has written. */
function itemIn(
  node: HTMLElement,
  items: readonly GalleryItem[],
  item: Size,
  imageMode: string | undefined,
  isBounded = true,
): PlacedItem {
  const of = numbersOf(node)
  const stored = items[of('imageIndex')]
  const picture = stored?.width ? stored : { width: of('displayerWidth'), height: of('displayerHeight') }
  const sizes = getSizeAfterScaling({
    item,
    picture,
    imageMode,
    isBounded,
    heightDiff: of('heightDiff'),
    widthDiff: of('widthDiff'),
    bottomGap: of('bottomGap'),
  })
  return { ...sizes, node, container: containerOf(sizes.imageWrapperSize, node) }
}
/** The space for an item's picture inside its frame. */
export function containerOf(wrapper: ImageWrapperSize, node: HTMLElement): Size {
  const of = numbersOf(node)
  const frame = {
    top: of('imageWrapperTop'),
    right: of('imageWrapperRight'),
    bottom: of('imageWrapperBottom'),
    left: of('imageWrapperLeft'),
  }
  return getContainerSize(wrapper, frame, of('marginToContainer') > 0)
}
function placeItem({ node, displayerSize, imageWrapperSize, container, position }: PlacedItem): void {
  setStyle(node, { ...displayerSize, ...position })
  const part = (name: string): HTMLElement | undefined => node.ownerDocument.getElementById(node.id + name) ?? undefined
  setStyle(part('imageWrapper'), wrapperStyle(imageWrapperSize))
  setStyle(part('image'), container)
}
const children = (node: HTMLElement | undefined): HTMLElement[] => [...(node?.children ?? [])] as HTMLElement[]
const patchAll = (_: ComponentInLayout, items: readonly PlacedItem[]): void => items.forEach(placeItem)

const matrix: Layouter<readonly PlacedItem[]> = {
  types: [widget('MatrixGallery')],
  width: 'element',
  height: 'element',
  measure(component) {
    const { id, node, part, measures } = component
    const of = numbersOf(node)
    const width = (measures.width[id] = Math.max(SMALLEST_WIDTH, measures.width[id] ?? 0))
    const height = (measures.height[id] = Math.max(MIN_GALLERY_HEIGHT, measures.height[id] ?? 0))
    const grid = {
      columns: of('numCols'),
      margin: of('margin'),
      rows: of('presentedRow'),
      widthDiff: of('widthDiff'),
      heightDiff: of('heightDiff'),
    }
    const item = getItemSize({ width, height }, grid)
    const items = dataItems(component)
    return children(part('itemsContainer')).map((child, at) => ({
      ...itemIn(child, items, item, node.dataset['imageMode']),
      position: getItemPosition(at, item, grid),
    }))
  },
  patch: patchAll,
}

interface GridPlaces {
  items: { node: HTMLElement; style: Size & { left: number; top: number } }[]
  rollover: (Size & { left: number; top: number }) | undefined
}
const paginatedGrid: Layouter<GridPlaces> = {
  types: [widget('PaginatedGridGallery')],
  measure(component) {
    const { id, node, part, measures } = component
    const of = numbersOf(node)
    const grid = {
      columns: of('numCols'),
      margin: of('margin'),
      widthDiff: of('widthDiff'),
      heightDiff: of('heightDiff'),
    }
    const rows = Math.max(1, getAvailableRowsNumber({ ...grid, maxRows: of('maxRows') }, dataItems(component).length))
    const item = getItemSize({ width: measures.width[id] ?? 0, height: measures.height[id] ?? 0 }, { ...grid, rows })
    const all = children(part('itemsContainer'))
    const items = ['prev', 'next', 'curr'].flatMap(page =>
      all
        .filter(({ dataset }) => dataset['pageDesc'] === page)
        .map((child, at) => ({ node: child, style: { ...item, ...getItemPosition(at, item, grid) } })),
    )
    const hovered = part('rolloverHolder')?.dataset['hoveredImageId']
    const below = hovered
      ? items.find(({ node: child }) => child.id === id + hovered && child.dataset['pageDesc'] === 'curr')
      : undefined
    return { items, rollover: below && { ...below.style, left: below.style.left + grid.widthDiff / 2 } }
  },
  patch({ part }, { items, rollover }) {
    for (const { node, style } of items) setStyle(node, style)
    if (rollover) setStyle(part('rolloverHolder'), rollover)
  },
}

const slideShow: Layouter<readonly PlacedItem[]> = {
  types: [widget('SlideShowGallery')],
  measure(component) {
    const { id, node, part, measures } = component
    const of = numbersOf(node)
    const box = {
      width: (measures.width[id] ?? 0) - of('widthDiff'),
      height: (measures.height[id] ?? 0) - of('heightDiff'),
    }
    const items = dataItems(component)
    const imageMode = node.dataset['imageMode']
    const slides = children(part('itemsContainer')).map(child => itemIn(child, items, box, imageMode))
    return slides.map(slide => ({
      ...slide,
      displayerSize: {
        width: measures.width[id] ?? 0,
        // The slides before and after may have pictures of another shape.
        height: imageMode === 'flexibleHeight' ? slide.displayerSize.height : (measures.height[id] ?? 0),
      },
    }))
  },
  patch: patchAll,
}

const slider: Layouter<readonly PlacedItem[]> = {
  types: [widget('SliderGallery')],
  parts: ['images', 'itemsContainer'],
  measure(component) {
    const { id, node, part, measures } = component
    const height = Math.floor((measures.height[id] ?? 0) + numbersOf(node)('additionalHeight'))
    const width = Math.floor(height * (Number(node.dataset['aspectRatio']) || 1))
    const items = dataItems(component)
    const imageMode = node.dataset['imageMode'] ?? 'clipImage'
    return children(part('images')).map(child => itemIn(child, items, { width, height }, imageMode, false))
  },
  patch: patchAll,
}

export const layouters: readonly Layouter[] = [matrix, paginatedGrid, slideShow, slider]
