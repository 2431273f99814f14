// Pictures that are SVG drawings, since they are cut to a shape or the browser's CSS can't apply their filter.
import type { VNode } from 'preact'
import { asOwnCopy, withViewBox } from '../../helpers/markup/shapeMarkup'
import type { SvgShape } from '../../helpers/markup/svg'
import { getMask } from '../../helpers/markup/svgMask'
import { definitions, reference } from './filters'
import { drawings, element, getImageTransformAttributes, hasMask, type ImageProps } from './imageElements'

/** From now on, pictures are cut to their shapes. */
export const addDrawings = (): void => void Object.assign(drawings, { draw, fit })

const fit = ({ content, info }: SvgShape, preserveViewBox = false): string =>
  withViewBox(content, info, { preserveViewBox })

function draw(props: ImageProps, filterId: string, filter: readonly VNode[]): VNode[] {
  if (hasMask(props)) return [...filter, maskedImage(props, filterId)]
  if ((props.fittingType ?? props.displayMode) === 'tile') return tiles(props, filterId, filter)
  return [...filter, drawing(props, element('image', imageIn(props, filterId)))]
}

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

function imageIn(props: ImageProps, filterId: string): Record<string, unknown> {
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
    element('image', { ...imageIn(props, filterId), mask: `url(#${maskId})`, 'data-svg-mask': shapeId }),
  )
}

/** The shape's markup with a new id, stretched over the whole picture. */
const shapeFor = (id: string, shape: string): string =>
  asOwnCopy(shape, id).replace(/<svg\b[^>]*/, tag => {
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
