// The layouts of single component types, for external packages that use them for components of their own.
import { everydayLayouters } from '../../components/layouters'
import { layouters as galleryLayouters } from '../../features/galleries/layouters'
import { type ComponentInLayout, measureEdges } from '../../layout/layouter'
import type { MeasureMap } from '../../layout/measures'
import { layoutHelpers } from '../layoutHelpers'
import { mediaConsts } from '../mediaUtilities'
import { IMAGE, layoutChildNodeImages, measureNodeImage, patchNodeImage, references } from './images'
import { layoutOf } from './layoutOf'
import { menuLayout } from './menus'
import type { Patchers } from './patchers'

type Nodes = Record<string, HTMLElement | undefined>
type Box = Partial<Record<'top' | 'left' | 'width' | 'height' | 'absoluteLeft', number>>
/**
 * Just the ids of the items are needed to name the parts of a gallery. Without data or items, only
 * the gallery's own parts are asked for.
 */
interface Info {
  dataItem?: { items?: readonly { id: string }[] } | null
}

const { layoutUtils } = layoutHelpers
/**
 * `IMAGE` is renamed because the same name is imported from './images', where it is the type of an
 * image request.
 */
const {
  BACKDROP,
  MEDIA,
  MEDIA_PADDING,
  IMAGE: PICTURE,
  VIDEO,
  WEBGL,
  CANVAS,
  POSTER,
  OVERLAY,
  BG_COLOR,
} = mediaConsts.backdropConsts
/**
 * Each entry is a path below the backdrop, and the empty one stands for the backdrop itself.
 * `[MEDIA, VIDEO]` thus becomes the request `[BACKDROP, MEDIA, VIDEO]`.
 */
const layers = [
  [],
  [MEDIA],
  [MEDIA_PADDING],
  [MEDIA, PICTURE],
  [MEDIA, VIDEO],
  [MEDIA, WEBGL],
  [MEDIA, WEBGL, CANVAS],
  [MEDIA, VIDEO, VIDEO],
  [MEDIA, VIDEO, POSTER],
  [OVERLAY],
  [OVERLAY, OVERLAY],
  [BG_COLOR],
  [BG_COLOR, BG_COLOR],
]
/** The layers of a background follow their component by themselves. Only a box of another size is written. */
const backdropLayout = {
  BACKDROP_PATHS_TO_REQUEST_MEASURE: layers.map(path => [BACKDROP, ...path]),
  // Writes only the box of the backdrop itself, not those of the layers in it. Without a node for
  // it, the measures stay as they were.
  measure(id: string, measures: MeasureMap, nodes: Nodes, _info?: unknown, box?: Box): void {
    const [root, node] = [id + BACKDROP, nodes[id + BACKDROP]]
    if (!node) return
    // The measured height of the component comes first, so the component has to be measured before
    // its backdrop. The height of the node serves when that one is missing or 0.
    const height = measures.height[id] || node.offsetHeight
    // This left counts from the edge of the window, so it depends on how far the page is scrolled
    // sideways. It goes into `absoluteLeft`, while `left` is 0.
    const { left } = node.getBoundingClientRect()
    // The given box comes last and wins side by side: `{ width: 500 }` on a node 300 wide gives
    // 500 and leaves the other four sides as found.
    const found = { top: 0, left: 0, width: node.offsetWidth, height, absoluteLeft: left, ...box }
    for (const side of ['top', 'left', 'width', 'height', 'absoluteLeft'] as const) measures[side][root] = found[side]
  },
  patch(id: string, patchers: Patchers, _measures: unknown, _info?: unknown, _api?: unknown, box?: Box): void {
    // `absoluteLeft` is a measure and not a CSS property, so it is taken out before the rest is
    // written as styles.
    const { absoluteLeft: _, ...place } = box ?? {}
    if (box) patchers.css(id + BACKDROP, place)
  },
}

/**
 * Only these three fields are filled in, although the cast promises a whole `ComponentInLayout`.
 * `measureEdges` can't count on any other field when it is called from here.
 */
const measureContainer = (id: string, measures: MeasureMap, nodes: Nodes): void => {
  const node = nodes[id]
  if (node) measureEdges({ id, node, measures } as ComponentInLayout)
}

/**
 * Builds the full type name by which a layout is looked up: 'WPhoto' gives
 * 'wysiwyg.viewer.components.WPhoto'.
 */
const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const { measure: measureMatrixGallery, patch: patchMatrixGallery } = layoutOf(widget('MatrixGallery'), galleryLayouters)
const { measure: measureGrid, patch: patchPaginatedGridGallery } = layoutOf(
  widget('PaginatedGridGallery'),
  galleryLayouters,
)
const { measure: measureSlideShow, patch: patchSlideShow } = layoutOf(widget('SlideShowGallery'), galleryLayouters)
const { measure: measureSliderGalleryLayout, patch: patchSliderGalleryLayout } = layoutOf(
  widget('SliderGallery'),
  galleryLayouters,
)
/**
 * Only `measure` is taken from the common layouters, because the patch for outside packages is the
 * one below.
 */
const { measure: measureWRichText } = layoutOf(widget('WRichText'), everydayLayouters)
/** The box grows with its text by itself, unless the layout has written its size. A vertical text has a width. */
const patchWRichText = (id: string, patchers: Patchers, { minWidth }: MeasureMap): void =>
  patchers.css(id, { [minWidth[id] ? 'width' : 'height']: '' })
const { measure: measurePhoto, patch: patchNodePhoto } = layoutOf(widget('WPhoto'), everydayLayouters)

/**
 * Marks a request as an image by its type. `measureComponentChildren` accepts this form beside a
 * bare path, and reads `pathArray` from it.
 */
const picture = (...pathArray: string[]) => ({ pathArray, type: IMAGE })
type PartsOfItem = (item: string) => readonly (readonly string[] | ReturnType<typeof picture>)[]
/** Asks for the parts of each item of a gallery. */
const partsOfItems =
  (own: readonly string[], partsOf: PartsOfItem) =>
  (_id: string, _nodes: Nodes, { dataItem }: Info) => [
    ...own.map(part => [part]),
    ...(dataItem?.items ?? []).flatMap(({ id }) => partsOf(id)),
  ]
/**
 * For the item 'i1' this asks for the image at ['i1', 'image'], the wrapper at ['i1',
 * 'imageWrapper'] and the item itself at ['i1'].
 */
const framed: PartsOfItem = item => [picture(item, 'image'), [item, 'imageWrapper'], [item]]

export const rootLayoutUtils = {
  references,
  measureNodeImage,
  // Only changes the order of the arguments. The width of the site is the fallback for a root that
  // has noted no width of its own.
  getRootWidth: (siteWidth: number, measures: MeasureMap, rootId: string): number =>
    layoutUtils.getRootWidth(measures, rootId, siteWidth),
  // The place of the site is asked for on each call, even if the root has a left of its own that
  // wins over it.
  getRootLeft: (api: { getSiteX(): number }, measures: MeasureMap, rootId: string): number =>
    layoutUtils.getRootLeft(measures, rootId, api.getSiteX()),
}

export const specificComponents = {
  backdropLayout,
  screenWidthContainerLayout: {
    measureContainer,
    measureScreenWidthContainer(id: string, measures: MeasureMap, nodes: Nodes): void {
      // Set before the edges are measured, so that no older left of the component is in the
      // measures during that step.
      measures.left[id] = 0
      measureContainer(id, measures, nodes)
    },
  },
  matrixGalleryLayout: {
    measureMatrixGallery,
    patchMatrixGallery,
    getChildrenIdToMeasure: partsOfItems(['showMore', 'itemsContainer'], framed),
  },
  paginatedGridGalleryLayout: {
    patchPaginatedGridGallery,
    customMeasurePaginatedGridGalleryLayout: measureGrid,
    getChildrenIdToMeasure: partsOfItems(['itemsContainer', 'rolloverHolder'], item => [picture(item)]),
  },
  slideShowLayout: {
    measureSlideShow,
    patchSlideShow,
    getChildrenIdToMeasure: partsOfItems(['itemsContainer'], framed),
  },
  sliderGalleryLayout: {
    measureSliderGalleryLayout,
    patchSliderGalleryLayout,
    // Counts the displayers in the DOM and not the items in the data, so the images must be
    // rendered first. Two children give the parts of 'displayer0' and 'displayer1'. Without the
    // element, only the two fixed parts are asked for.
    getChildrenIdToMeasure: (id: string) => [
      ['images'],
      ['itemsContainer'],
      ...[...(document.getElementById(`${id}images`)?.children ?? [])].flatMap((_, at) => [
        picture(`displayer${at}`, 'image'),
        [`displayer${at}`, 'imageWrapper'],
      ]),
    ],
  },
  richtextLayout: { richTextCompName: widget('WRichText'), measureWRichText, patchWRichText },
  wPhotoLayout: { childImageComponent: picture('img'), measurePhoto, patchNodePhoto },
  imageLayout: { measureNodeImage, patchNodeImage, layoutChildNodeImages },
  menuLayout,
}
