// The elements of a picture: an `img`, or an SVG drawing if the picture is cut to a shape.
import { createElement, type VNode } from 'preact'
import type { ShownImage } from '../../fesk-custom-elements'
import { getMask } from '../../helpers/markup/svgMask'
import {
  getImageComputedProperties,
  type ImageData,
  type ImageRequest,
  type ImageSurroundings,
  type Styles,
} from '../../helpers/pictures'
import {
  definitions,
  type FilterEffect,
  filterOf,
  getCssStyleForFilterUse,
  getFilterComponent,
  reference,
} from './filters'

interface MaskData {
  /** The shape's markup, cleaned when it arrived. */
  svgString?: string | null | undefined
  flip?: string | undefined
}
/** What we know about the picture's box before anything is measured. */
export interface PreMeasureParams extends Partial<Pick<ImageRequest, 'fittingType' | 'filters'>> {
  width?: number
  height?: number
  upscaleMethod?: string
  devicePixelRatio?: number
  imageCss?: Styles
}

type Request = Partial<Omit<ImageRequest, 'imageData' | 'filters'>>
export interface ImageProps extends Request, Partial<Omit<ImageSurroundings, 'query'>> {
  id: string
  styleId?: string
  imageData: ShownImage & { alt?: string; itemProp?: string }
  filterEffect?: FilterEffect | null | undefined
  maskData?: MaskData | undefined
  /** Whether CSS can apply filters in this browser. */
  cssFiltersSupported?: boolean
  /** Whether to write the address now. Otherwise the element `quv-image` sets it after measuring its box. */
  shouldRenderSrc?: boolean
  imageUrlPreMeasureParams?: PreMeasureParams | undefined
  currentUrl?: { query?: Record<string, string> } | undefined
  style?: Styles
  labelledById?: string
  describedById?: string
}

export const hasMask = ({ maskData }: ImageProps): boolean => Boolean(maskData?.svgString)
/** Whether the picture must be an SVG drawing: for shapes, and for filters in browsers whose CSS can't apply them. */
export const drawsSvg = (props: ImageProps): boolean =>
  hasMask(props) || (!props.cssFiltersSupported && Boolean(filterOf(props.filterEffect).name))

/** The picture's address and its place in the box. */
function getImageTransformAttributes(props: ImageProps): ImageData {
  const { imageData, containerWidth = 0, containerHeight = 0, fittingType, displayMode, alignType, quality } = props
  const { devicePixelRatio = 1, currentUrl, shouldRenderSrc, imageUrlPreMeasureParams: early } = props
  // Without this function the place can still be computed. The address comes from the element `quv-image` then.
  const getMediaFullStaticUrl = props.getMediaFullStaticUrl ?? (path => path)
  const tag = drawsSvg(props) ? 'svg' : 'img'
  const request = { imageData, containerWidth, containerHeight, fittingType, displayMode, alignType, quality }
  const surroundings = { getMediaFullStaticUrl, devicePixelRatio, query: currentUrl?.query }
  const placed = getImageComputedProperties(request, surroundings, tag)
  if (!shouldRenderSrc || !early?.width || !early.height) return placed

  const earlyRequest = {
    ...request,
    imageData: { ...imageData, upscaleMethod: early.upscaleMethod },
    filters: early.filters,
    fittingType: early.fittingType,
    containerWidth: early.width,
    containerHeight: early.height,
  }
  const earlySurroundings = { getMediaFullStaticUrl, devicePixelRatio: early.devicePixelRatio ?? 1 }
  const { uri } = getImageComputedProperties(earlyRequest, earlySurroundings, tag)
  return { ...placed, uri, css: { ...placed.css, img: { ...placed.css.img, ...early.imageCss } } }
}

const element = (tag: string, props: object, ...children: VNode[]): VNode =>
  createElement(tag, props, ...children) as VNode

/** The definitions that the picture needs, and the picture itself. */
export function getImageComponents(props: ImageProps): VNode[] {
  const { name, params } = filterOf(props.filterEffect)
  const filterId = name && reference(`${name}-${props.id}`)
  const filter = filterId ? [getFilterComponent(filterId, name, params)] : []
  if (!drawsSvg(props)) return [...filter, plainImage(props, filterId)]
  if (hasMask(props)) return [...filter, maskedImage(props, filterId)]
  if ((props.fittingType ?? props.displayMode) === 'tile') return tiles(props, filterId, filter)
  return [...filter, drawing(props, element('image', drawnImage(props, filterId)))]
}

function plainImage(props: ImageProps, filterId: string): VNode {
  const { id, styleId, imageData, shouldRenderSrc, style: { width, height } = {}, imageUrlPreMeasureParams } = props
  const { uri, css } = shouldRenderSrc ? getImageTransformAttributes(props) : {}
  const early = { ...(width && { width }), ...(height && { height }), ...imageUrlPreMeasureParams?.imageCss }
  return element('img', {
    id: `${id}image`,
    // The key changes with the filter, because some browsers would go on showing the old filter on the same element.
    key: `image${filterId}`,
    className: styleId && `${styleId}image`,
    'data-type': 'image',
    alt: imageData.alt ?? '',
    itemProp: imageData.itemProp ?? 'image',
    'aria-labelledby': props.labelledById,
    'aria-describedby': props.describedById,
    // Custom elements aren't there yet to hold back pictures far below, so the browser must do it.
    loading: shouldRenderSrc ? 'lazy' : undefined,
    src: uri || undefined,
    style: { ...css?.img, ...(shouldRenderSrc && early), ...(filterId && getCssStyleForFilterUse(filterId)) },
  })
}

// Drawings

const whole = { width: '100%', height: '100%' }

function drawing(props: ImageProps, ...children: VNode[]): VNode {
  const { id, imageData } = props
  const { alt = '' } = imageData
  const identity = { id: `svg${id}`, key: 'drawing', version: '1.1', role: 'img', 'aria-label': alt }
  // Screen readers ignore an `img` with an empty `alt`, but a drawing without a label must be hidden from them.
  return element(
    'svg',
    {
      ...identity,
      ...(!alt && { 'aria-hidden': true }),
      ...whole,
      ...getImageTransformAttributes(props).attr.container,
    },
    ...children,
  )
}

function drawnImage(props: ImageProps, filterId: string): Record<string, unknown> {
  const { uri, attr } = getImageTransformAttributes(props)
  return {
    ...whole,
    ...attr.img,
    // An empty attribute would be an error in the console.
    preserveAspectRatio: attr.img?.['preserveAspectRatio'] || undefined,
    id: `${props.id}image`,
    'data-type': 'image',
    ...(props.shouldRenderSrc && uri && { 'xlink:href': uri }),
    ...(filterId && { filter: `url(#${filterId})` }),
  }
}

/** A picture that is repeated as tiles. The layout sets the picture of the tile. */
function tiles(props: ImageProps, filterId: string, filter: readonly VNode[]): VNode[] {
  const id = reference(`pattern-${props.id}`)
  const pattern = element('pattern', { id, patternUnits: 'userSpaceOnUse', x: 0, y: 0 }, element('image', {}))
  const { width, height } = { ...whole, ...getImageTransformAttributes(props).attr.img }
  const look = { width, height, fill: `url(#${id})`, filter: `url(#${filterId})` }
  const area = element('rect', { id: `${props.id}image`, 'data-type': 'image', ...look })
  return [definitions(id, {}, pattern), ...filter, drawing(props, area)]
}

function maskedImage(props: ImageProps, filterId: string): VNode {
  const maskId = reference(`mask-${props.id}`)
  const shapeId = `${maskId}-svg`
  const shape = shapeFor(shapeId, props.maskData?.svgString ?? '')
  const mask = getMask(maskId, shapeId, shape, { ...whole, x: 0, y: 0, transform: flipTransform(props) })
  return drawing(
    props,
    element('defs', { dangerouslySetInnerHTML: { __html: mask } }),
    element('image', { ...drawnImage(props, filterId), mask: `url(#${maskId})`, 'data-svg-mask': shapeId }),
  )
}

/** The shape's markup with a new id, stretched over the whole picture. */
const shapeFor = (id: string, shape: string): string =>
  shape.replace(/<svg\b[^>]*/, tag => {
    const others = tag.replace(/\s(?:id|preserveAspectRatio)=("[^"]*"|'[^']*')/g, '')
    return others.replace('<svg', `<svg id="${id}" preserveAspectRatio="none"`)
  })

/** The transform for a mirrored picture. "x" mirrors at the horizontal axis, so top and bottom change places. */
function flipTransform({ imageData, maskData, containerWidth: width, containerHeight: height }: ImageProps) {
  const { flip = maskData?.flip } = (imageData.crop ?? {}) as { flip?: string }
  if (!width || !height) return undefined
  if (flip === 'x') return `translate(0 ${height}) scale(1 -1)`
  if (flip === 'y') return `translate(${width} 0) scale(-1 1)`
  return flip === 'xy' ? `translate(${width} ${height}) scale(-1 -1)` : undefined
}
