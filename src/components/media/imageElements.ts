// The markup of one picture: an `img`, or an image in a drawing where a shape cuts it.
import { createElement, type VNode } from 'preact'
import { getFilter, isFilterExists, type FilterParams } from '../../coreUtils/svgFilters'
import { getMask } from '../../coreUtils/svgMask'
import type { ShownImage } from '../../fesk-custom-elements'
import { getImageComputedProperties, type ImageData, type ImageRequest, type ImageSurroundings, type Styles } from '../../image-client'

export interface FilterEffect {
  /** "none" is no filter. */
  effectType?: string
  [param: string]: unknown
}
export interface MaskData {
  /** The shape's markup, cleaned when it arrived. */
  svgString?: string | null | undefined
  flip?: string | undefined
}
/** What is known of the box before anything is measured. */
interface PreMeasureParams extends Partial<Pick<ImageRequest, 'fittingType' | 'filters'>> {
  width?: number
  height?: number
  upscaleMethod?: string
  devicePixelRatio?: number
  imageCss?: Styles
}

export interface ImageProps extends Partial<Omit<ImageRequest, 'imageData' | 'filters'>>, Partial<Omit<ImageSurroundings, 'query'>> {
  id: string
  styleId?: string
  imageData: ShownImage & { alt?: string; itemProp?: string }
  filterEffect?: FilterEffect | undefined
  maskData?: MaskData | undefined
  /** A style sheet can apply the filter. */
  cssFiltersSupported?: boolean
  /** Writes the address at once. Else the page element sets it when it has measured its box. */
  shouldRenderSrc?: boolean
  imageUrlPreMeasureParams?: PreMeasureParams | undefined
  currentUrl?: { query?: Record<string, string> } | undefined
  style?: Styles
  labelledById?: string
  describedById?: string
}

const filterOf = ({ filterEffect: { effectType, ...params } = {} }: Pick<ImageProps, 'filterEffect'>): { name: string; params: FilterParams } => ({
  name: effectType && effectType !== 'none' ? effectType : '',
  params,
})

export const hasMask = ({ maskData }: ImageProps): boolean => Boolean(maskData?.svgString)
const isFilteredInside = (props: ImageProps): boolean => Boolean(filterOf(props).name) && !props.cssFiltersSupported
/** Such a picture is an `image` in an `svg`. */
export const drawsSvg = (props: ImageProps): boolean => hasMask(props) || isFilteredInside(props)

// Address and place

export function getImageTransformAttributes(props: ImageProps): ImageData {
  const { imageData, containerWidth = 0, containerHeight = 0, fittingType, displayMode, alignType, quality, imageUrlPreMeasureParams: first } = props
  const { getMediaFullStaticUrl = path => path, devicePixelRatio = 1, currentUrl } = props
  const tag = drawsSvg(props) ? 'svg' : 'img'
  const request = { imageData, containerWidth, containerHeight, fittingType, displayMode, alignType, quality }
  const placed = getImageComputedProperties(request, { getMediaFullStaticUrl, devicePixelRatio, query: currentUrl?.query }, tag)
  if (!first?.width || !first.height) return placed

  const early = {
    ...request,
    imageData: { ...imageData, upscaleMethod: first.upscaleMethod }, filters: first.filters,
    containerWidth: first.width, containerHeight: first.height, fittingType: first.fittingType,
  }
  const { uri } = getImageComputedProperties(early, { getMediaFullStaticUrl, devicePixelRatio: first.devicePixelRatio ?? 1 }, tag)
  return { ...placed, uri, css: { ...placed.css, img: { ...placed.css.img, ...first.imageCss } } }
}

// Elements

/** Ids stand in raw markup and in `url(#…)`. Those of repeaters hold what a visitor's database holds. */
const reference = (id: string): string => id.replace(/[^\w-]/g, sign => `.${sign.charCodeAt(0)}`)
const element = (tag: string, props: object, ...children: VNode[]): VNode => createElement(tag, props, ...children) as VNode

const outOfSight = { width: 0, height: 0, left: 0, top: 0, overflow: 'hidden', position: 'absolute' }
const definitions = (id: string, content: object, ...children: VNode[]): VNode =>
  element('svg', { id: `svg${id}`, key: id, version: '1.1', style: outOfSight }, element('defs', content, ...children))

/** A drawing that nobody sees, and that holds the filter. */
export const getFilterComponent = (filterId: string, effect: string, params: FilterParams): VNode =>
  definitions(filterId, { dangerouslySetInnerHTML: { __html: getFilter(filterId, effect, params) } })

export const getCssStyleForFilterUse = (filterId: string): Styles => ({
  WebkitFilter: `url(#${filterId})`,
  filter: `url(#${filterId})`,
  outline: '1px solid transparent',
})

/** The picture, behind the definitions that it refers to. */
export function getImageComponents(props: ImageProps): VNode[] {
  const { name, params } = filterOf(props)
  const filterId = name && reference(`${name}-${props.id}`)
  const filter = filterId ? [getFilterComponent(filterId, name, params)] : []
  if (!drawsSvg(props)) return [...filter, plainImage(props, filterId)]

  const isTiled = !hasMask(props) && (props.fittingType ?? props.displayMode) === 'tile'
  const patternId = reference(`pattern-${props.id}`)
  const pattern = isTiled
    ? [definitions(patternId, {}, element('pattern', { id: patternId, patternUnits: 'userSpaceOnUse', x: 0, y: 0 }, element('image', {})))]
    : []
  return [...pattern, ...filter, drawnImage(props, { filterId, patternId: isTiled ? patternId : '' })]
}

function plainImage(props: ImageProps, filterId: string): VNode {
  const { id, styleId, imageData, shouldRenderSrc, style = {}, imageUrlPreMeasureParams, labelledById, describedById } = props
  const { uri, css } = shouldRenderSrc ? getImageTransformAttributes(props) : {}
  const { width, height } = style
  return element('img', {
    id: `${id}image`,
    // Another filter gets another element: some browsers keep showing the old one.
    key: `image${filterId}`,
    className: styleId && `${styleId}image`,
    'data-type': 'image',
    alt: imageData.alt ?? '',
    itemProp: imageData.itemProp ?? 'image',
    'aria-labelledby': labelledById,
    'aria-describedby': describedById,
    src: uri || undefined,
    style: {
      ...css?.img,
      ...(shouldRenderSrc && { ...(width && { width }), ...(height && { height }), ...imageUrlPreMeasureParams?.imageCss }),
      ...(filterId && getCssStyleForFilterUse(filterId)),
    },
  })
}

const whole = { width: '100%', height: '100%' }

function drawnImage(props: ImageProps, { filterId, patternId }: Record<'filterId' | 'patternId', string>): VNode {
  const { id, imageData, shouldRenderSrc } = props
  const { uri, attr } = getImageTransformAttributes(props)
  const maskId = reference(`mask-${id}`)
  const shapeId = `${maskId}-svg`
  const common = { ...whole, id: `${id}image`, 'data-type': 'image', ...(filterId && { filter: `url(#${filterId})` }) }
  const image = { ...common, ...attr.img, ...(shouldRenderSrc && uri && { 'xlink:href': uri }) }
  const drawing = { id: `svg${id}`, key: 'drawing', version: '1.1', role: 'img', 'aria-label': imageData.alt ?? '', ...whole, ...attr.container }

  if (patternId) return element('svg', drawing, element('rect', { ...common, fill: `url(#${patternId})` }))
  if (!hasMask(props)) return element('svg', drawing, element('image', image))
  const mask = getMask(maskId, shapeId, shapeFor(shapeId, props.maskData!.svgString!), { ...whole, x: 0, y: 0, transform: flipTransform(props) })
  return element(
    'svg',
    drawing,
    element('defs', { dangerouslySetInnerHTML: { __html: mask } }),
    element('image', { ...image, mask: `url(#${maskId})`, 'data-svg-mask': shapeId }),
  )
}

/** The shape under an id of its own, stretched over the whole picture. */
const shapeFor = (id: string, shape: string): string =>
  shape.replace(/<svg\b[^>]*/, tag =>
    tag.replace(/\s(?:id|preserveAspectRatio)=("[^"]*"|'[^']*')/g, '').replace('<svg', `<svg id="${id}" preserveAspectRatio="none"`),
  )

/** "x" mirrors along the horizontal axis: top and bottom change places. */
function flipTransform({ imageData, maskData, containerWidth: width, containerHeight: height }: ImageProps): string | undefined {
  const { flip = maskData?.flip } = (imageData.crop ?? {}) as { flip?: string }
  if (!width || !height) return undefined
  switch (flip) {
    case 'x':
      return `translate(0 ${height}) scale(1 -1)`
    case 'y':
      return `translate(${width} 0) scale(-1 1)`
    case 'xy':
      return `translate(${width} ${height}) scale(-1 -1)`
    default:
      return undefined
  }
}

// Filters by name

export const IMAGE_FILTER_NOT_VALID = {
  errorName: 'IMAGE_FILTER_NOT_VALID', errorCode: 556, severity: 'error', params: { p1: 'filterName' }, packageName: 'components',
}

/** The filter's name when there is such a filter, else the empty text. */
export function getValidFilterName(
  filterEffect: FilterEffect | undefined,
  report?: (definition: typeof IMAGE_FILTER_NOT_VALID, params: { filterName: string }) => void,
): string {
  const { name: filterName } = filterOf({ filterEffect })
  if (!filterName || isFilterExists(filterName)) return filterName
  report?.(IMAGE_FILTER_NOT_VALID, { filterName })
  return ''
}
