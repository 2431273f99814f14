// How the delivered picture sits in its box: styles for the container and the image, or attributes inside an SVG element.
import { isTransformable, type Transform } from './address'
import { alignmentOf, fittings, rounded, scaled, scaleFactor } from './fitting'
import type { FittingType, ImageSource, ImageTarget, Placement, Size, Styles } from './types'

/**
 * Chooses one of three forms by the tag of the target. A background needs no picture size, so it
 * is settled before the delivered size is looked up.
 */
export function placementOf(fitting: FittingType, source: ImageSource, target: ImageTarget, transform: Transform): Placement {
  if (target.htmlTag === 'bg') return { css: { container: background(fitting, target) }, attr: {} }
  // Without any parts in the transform, the picture counts with the size of the transform's
  // source.
  const delivered = transform.parts[0] ?? transform.source
  return target.htmlTag === 'svg' ? insideSvg(fitting, source, target, transform, delivered) : imageElement(fitting, target, delivered)
}

/**
 * Indexed by the share that alignmentOf gives for an axis; the first word is for x, the second for
 * y.
 */
const words = { 0: ['left', 'top'], 0.5: ['center', 'center'], 1: ['right', 'bottom'] } as const

/**
 * Sets just what is known: a fitting without size or repeat leaves that style out, and a target
 * without alignment gets no position.
 */
function background(fitting: FittingType, { alignment }: ImageTarget): Styles {
  const { size, repeat } = fittings[fitting]
  const { x, y } = alignmentOf(alignment)
  return {
    ...(size && { backgroundSize: size }),
    ...(repeat && { backgroundRepeat: repeat }),
    ...(alignment && { backgroundPosition: `${words[x][0]} ${words[y][1]}` }),
  }
}

function imageElement(fitting: FittingType, target: ImageTarget, delivered: Size): Placement {
  const { objectFit } = fittings[fitting]
  const isOriginal = objectFit === 'none'
  const size: Size = isOriginal ? { width: delivered.width, height: delivered.height } : { width: target.width, height: target.height }
  // A fitting with no objectFit gets no image styles at all. Its size is then the box's own, so no
  // offsets are added below either.
  const img: Styles = objectFit === undefined ? {} : { ...size, ...(!isOriginal && { objectFit }) }
  const isSameSize = size.width === target.width && size.height === target.height
  return { css: { img: isSameSize ? img : { ...img, ...offsets(target, size) }, container: { position: 'relative' } }, attr: {} }
}

/** A picture of its own size hangs on the sides that the alignment names. */
function offsets(target: ImageTarget, size: Size): Styles {
  // Offsets may be negative. A picture 1000 wide in a box of 300, centred on x alone, gets left =
  // (300 - 1000) / 2 = -350 and sticks out equally on both sides.
  const { x, y } = alignmentOf(target.alignment)
  const free = { position: 'absolute', top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' }
  // Centred both ways, the element keeps the size of the box, and objectFit "none" lets the
  // browser centre the unscaled picture in it.
  if (x === 0.5 && y === 0.5) return { ...free, width: target.width, height: target.height, objectFit: 'none' }
  return {
    ...free,
    ...(x === 1 ? { right: 0 } : { left: x && half(target.width - size.width) }),
    ...(y === 1 ? { bottom: 0 } : { top: y && half(target.height - size.height) }),
  }
}
/**
 * Whole pixels; Math.round takes halves upwards, so 5 gives 3 and -5 gives -2.
 */
const half = (space: number): number => Math.round(space / 2)

/**
 * Position and size become attributes here, and the viewBox makes one unit equal to one pixel of
 * the target box.
 */
function insideSvg(fitting: FittingType, source: ImageSource, target: ImageTarget, transform: Transform, delivered: Size): Placement {
  const { width, height } = target
  const container = { width, height, viewBox: `0 0 ${width} ${height}` }
  const place = (img: Styles): Placement => ({ css: { container: { position: 'relative' } }, attr: { img, container } })
  const { objectFit } = fittings[fitting]
  if (objectFit === 'contain') return place({ width: '100%', height: '100%', transform: '', preserveAspectRatio: '', x: 0, y: 0 })
  if (objectFit === 'fill') return place({ width, height, x: 0, y: 0, transform: '', preserveAspectRatio: 'none' })
  if (objectFit === 'cover') {
    // A picture that can't be transformed arrives in its own size, so the size that covers the box
    // is worked out here. For a transformable one the box itself is the size, which leaves no free
    // space and makes both offsets 0.
    const covering = rounded(scaled(transform.source, scaleFactor(transform.source, target, 'fill')))
    const size = isTransformable(source.id) ? { width, height } : covering
    return place({ ...size, transform: '', preserveAspectRatio: 'xMidYMid slice', ...insideOffsets(fitting, target, size) })
  }
  const size = { width: delivered.width, height: delivered.height }
  return place({ ...size, preserveAspectRatio: 'xMidYMid slice', ...insideOffsets(fitting, target, size) })
}

function insideOffsets(fitting: FittingType, target: ImageTarget, size: Size): Styles {
  const { x, y } = alignmentOf(target.alignment)
  // For tiles the free space is what remains after the whole tiles. For other fittings it is
  // negative when the picture is larger than the box, and a share of 1 then brings the far edges
  // together.
  const free = (whole: number, part: number): number => (fitting === 'tile' ? whole % part : whole - part)
  const at = (share: number, space: number): number => (share === 0.5 ? half(space) : share * space)
  return { x: at(x, free(target.width, size.width)), y: at(y, free(target.height, size.height)) }
}
