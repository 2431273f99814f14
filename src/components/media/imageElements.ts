// The elements of a picture: an `img`, or an SVG drawing if the picture is cut to a shape.
import { createElement, type VNode } from 'preact'
import type { ShownImage } from '../../fesk-custom-elements'
import type { SvgShape } from '../../helpers/markup/svg'
import {
  getImageComputedProperties,
  type ImageData,
  type ImageRequest,
  type ImageSurroundings,
  type Styles,
} from '../../helpers/pictures'
import { type FilterEffect, filterOf, getCssStyleForFilterUse, getFilterComponent, reference } from './filters'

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

/** What cuts pictures to shapes. The code for it comes with the first shape. */
interface Drawings {
  /** The markup of a shape whose edges lie close around its drawing. */
  fit(shape: SvgShape, preserveViewBox: boolean | undefined): string
  /** Draws pictures that must be SVG drawings. */
  draw(props: ImageProps, filterId: string, filter: readonly VNode[]): VNode[]
}
export const drawings: Partial<Drawings> = {}

export const hasMask = ({ maskData }: ImageProps): boolean => Boolean(maskData?.svgString)
/** Whether the picture must be an SVG drawing: for shapes, and for filters in browsers whose CSS can't apply them. */
export const drawsSvg = (props: ImageProps): boolean =>
  drawings.draw !== undefined &&
  (hasMask(props) || (!props.cssFiltersSupported && Boolean(filterOf(props.filterEffect).name)))

/** The picture's address and its place in the box. */
export function getImageTransformAttributes(props: ImageProps): ImageData {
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
  const { uri, css } = getImageComputedProperties(earlyRequest, earlySurroundings, tag)
  // Where the browser decides how large the frame is, the picture was requested in another size.
  const img = { ...css.img, width: '100%', height: '100%', ...placed.css.img, ...early.imageCss }
  return { ...placed, uri, css: { ...placed.css, img } }
}

export const element = (tag: string, props: object, ...children: VNode[]): VNode =>
  createElement(tag, props, ...children) as VNode

/** The definitions that the picture needs, and the picture itself. */
export function getImageComponents(props: ImageProps): VNode[] {
  const { name, params } = filterOf(props.filterEffect)
  const filterId = name && reference(`${name}-${props.id}`)
  const filter = filterId ? [getFilterComponent(filterId, name, params)] : []
  return drawsSvg(props) ? drawings.draw!(props, filterId, filter) : [...filter, plainImage(props, filterId)]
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
