// Lays out the pictures in components of external packages. The element `quv-image` asks for its picture by itself, so
// it only needs its size. Other elements are given their address, too.
import {
  type AlignType,
  type FittingType,
  getImageComputedProperties,
  type ImageRequest,
  type Size,
} from '../../helpers/pictures'
import { isRecord, parseJson } from '../../helpers/records'
import type { MeasureMap } from '../../layout/measures'
import type { Patchers } from './patchers'

/**
 * Lays out pictures in two steps. Measuring reads an element's size and current address into the
 * shared measures, and patching later writes styles and attributes through the patchers. Patching
 * relies on the measures when it gets no box, and always for the kind of picture and its parent.
 * For a whole component, the first step runs at once and the second is returned as a function to
 * call afterwards.
 */
type Nodes = Record<string, HTMLElement | undefined>
type Api = Record<string, any>
type Picture = ImageRequest['imageData'] & { displayMode?: FittingType; opacity?: number }
interface Info {
  imageData: Picture
  displayMode?: FittingType
  alignType?: AlignType
}
/**
 * Where parsing gives no record, the result is empty, so callers can take fields from it without a
 * check.
 */
const infoOf = ({ dataset }: HTMLElement): Partial<Info> => {
  const info = parseJson(dataset['imageInfo'])
  return isRecord(info) ? info : {}
}

export const IMAGE = 'core.components.Image'
/** The parts of a picture. Their ids are that of the picture, followed by these. */
export const references = {
  IMAGE_REF: 'image',
  SVG_REF: 'svg',
  RECT_REF: 'rect',
  PATTERN_REF: 'pattern',
  MASK_SVG_REF: 'mask-svg',
  MASK_USE_REF: 'mask-use',
}

/** Notes the size of a picture, and what it shows now. */
export function measureNodeImage(id: string, measures: MeasureMap, nodes: Nodes, { id: parentId }: { id: string }) {
  const node = nodes[id]
  const picture = node?.querySelector<HTMLElement>('img') ?? node?.querySelector<HTMLElement>('image')
  // Nothing is noted without a picture inside. Patching then uses what the measures already hold,
  // or zero.
  if (!node || !picture) return
  measures.width[id] = node.offsetWidth
  measures.height[id] = node.offsetHeight
  const isSvgImage = picture.localName === 'image'
  measures.custom[id] = {
    parentId,
    isSvgImage,
    isZoomed: node.dataset['imageZoomed'],
    imgSrc: picture.getAttribute(isSvgImage ? 'xlink:href' : 'src') ?? undefined,
  }
}

const isElementOfOurs = (node: HTMLElement): boolean => node.localName === 'quv-image'

/** Gives a picture its size: that of the box, else the one it has. */
export function patchNodeImage(
  id: string,
  patchers: Patchers,
  measures: MeasureMap,
  api: Api,
  imageData: Picture,
  box?: Size,
  alignType?: AlignType,
): void {
  const node = document.getElementById(id)
  if (!node) return
  const size = box ?? { width: measures.width[id] ?? 0, height: measures.height[id] ?? 0 }
  // Only a given box is written as a size. A measured one is used just to compute the picture. An
  // empty opacity clears the inline value.
  const look = { ...(box && { width: box.width, height: box.height }), opacity: imageData.opacity ?? '' }
  if (isElementOfOurs(node)) {
    const known = infoOf(node)
    const { displayMode = known.displayMode } = imageData
    // What the element already knows comes first, so fields that the caller leaves out survive. An
    // alignment replaces the known one only if it is given.
    const info = { ...known, imageData: { ...imageData, displayMode }, displayMode, ...(alignType && { alignType }) }
    patchers.attr(id, { 'data-image-info': JSON.stringify(info) })
    return patchers.css(id, look)
  }
  const { isSvgImage, isZoomed, parentId, imgSrc } = measures.custom[id] ?? {}
  // For a zoomed picture, the width and height in its data win. With a box of 300 by 200 and data
  // of 1200 by 800, the address is computed for 1200 by 800, while the loader below still gets the
  // height 200.
  const { width, height } = isZoomed ? { ...size, ...imageData } : size
  const { uri, css, attr } = getImageComputedProperties(
    { imageData, containerWidth: width, containerHeight: height, displayMode: imageData.displayMode, alignType },
    {
      getMediaFullStaticUrl: api['getMediaFullStaticUrl'],
      devicePixelRatio: imageData.devicePixelRatio ?? api['devicePixelRatio'],
      query: api['currentUrl']?.query,
    },
    isSvgImage ? 'svg' : 'img',
  )
  // The computed position is dropped, so the element stays positioned as it was.
  const { position: _, ...container } = css.container ?? {}
  patchers.css(id, { ...look, ...container })
  // An SVG picture takes its result as attributes, an ordinary one as styles. Both are found by
  // the id with "image" at its end.
  if (isSvgImage) patchers.attr(`${id}image`, attr?.img ?? {})
  else patchers.css(`${id}image`, css.img ?? {})
  const absoluteTop = measures.absoluteTop[parentId] ?? 0
  api['loadImage']({ id, patchers, isSvg: isSvgImage, src: uri, absoluteTop, height: size.height, currentSrc: imgSrc })
}

/** Lays out all pictures in a component. */
export function layoutChildNodeImages(id: string, nodes: Nodes, measures: MeasureMap, api: Api) {
  const pictures = [...(nodes[id]?.querySelectorAll<HTMLElement>('[data-image-info]') ?? [])].filter(
    node => !isElementOfOurs(node),
  )
  // All sizes are read before anything is written, so no picture is measured after another has
  // changed.
  for (const node of pictures) measureNodeImage(node.id, measures, { [node.id]: node }, { id })
  return (patchers: Patchers): void => {
    for (const node of pictures) {
      // The info is read again on writing, so changes made since measuring count.
      const { imageData, displayMode, alignType } = infoOf(node)
      if (imageData)
        patchNodeImage(node.id, patchers, measures, api, { ...imageData, displayMode }, undefined, alignType)
    }
  }
}
