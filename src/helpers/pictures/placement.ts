// Places the delivered picture in its box: with styles for the container and the image, or with attributes inside an
// SVG element.
import { alignmentOf, fittings, offsetOf, rounded, scaled, scaleFactor } from './fitting'
import type { Transform } from './transform'
import type { FittingType, ImageTarget, Placement, Size, Styles } from './types'

/**
 * The tag chooses the form of the result. A background needs no transformation, because CSS sizes
 * and repeats it. Any tag other than "bg" and "svg", also a missing one, is handled as an image
 * element.
 */
export function placementOf(fitting: FittingType, target: ImageTarget, transform: Transform): Placement {
  const { htmlTag, width, height } = target
  if (htmlTag === 'bg') return { css: { container: background(fitting, target) }, attr: {} }
  const container = { position: 'relative' }
  if (htmlTag !== 'svg') return { css: { img: imageElement(fitting, target, transform), container }, attr: {} }
  const drawing = { width, height, viewBox: `0 0 ${width} ${height}` }
  return { css: { container }, attr: { img: insideSvg(fitting, target, transform), container: drawing } }
}

/**
 * The last step decides the size of the delivered file. Without steps the file is the source
 * itself.
 */
function deliveredSize({ parts, source }: Transform): Size {
  const { width, height } = parts.at(-1) ?? source
  return { width, height }
}

/**
 * The key is the share of free space before the picture, the first word is for x and the second
 * for y: "top_right" has x 1 and y 0, which gives "right top".
 */
const words = { 0: ['left', 'top'], 0.5: ['center', 'center'], 1: ['right', 'bottom'] } as const

function background(fitting: FittingType, target: ImageTarget): Styles {
  const { size, repeat } = fittings[fitting]
  const alignment = alignmentOf(target.alignment)
  return {
    ...(size && { backgroundSize: size }),
    ...(repeat && { backgroundRepeat: repeat }),
    ...(alignment && { backgroundPosition: `${words[alignment.x][0]} ${words[alignment.y][1]}` }),
  }
}

function imageElement(fitting: FittingType, target: ImageTarget, transform: Transform): Styles {
  const { objectFit } = fittings[fitting]
  const delivered = deliveredSize(transform)
  const box = { width: target.width, height: target.height }
  if (objectFit && objectFit !== 'none') return { ...box, objectFit }
  // A window cut to exactly the size of the box fills it, so it needs neither a position nor
  // object-fit.
  if (objectFit && delivered.width === box.width && delivered.height === box.height) return box

  // A picture that isn't scaled is fixed to the sides that the alignment names.
  const free = { position: 'absolute', top: 'auto', right: 'auto', bottom: 'auto', left: 'auto' }
  const alignment = alignmentOf(target.alignment)
  // With object-fit "none" the browser centres the picture itself, so no offset is needed, and an
  // unknown alignment looks the same as the centre.
  if (!alignment || (alignment.x === 0.5 && alignment.y === 0.5)) return { ...free, ...box, objectFit: 'none' }
  const { x, y } = offsetOf(box, delivered, alignment)
  const sides = {
    ...(alignment.x === 1 ? { right: 0 } : { left: x }),
    ...(alignment.y === 1 ? { bottom: 0 } : { top: y }),
  }
  // The sides must come last to replace their "auto" values. A picture of 1000 x 800 at the "top"
  // of a box of 300 x 200 gets left -350 and top 0, so both sides are cut equally.
  return { ...free, ...delivered, ...sides }
}

const topLeft = { x: 0, y: 0 } as const

function insideSvg(fitting: FittingType, target: ImageTarget, transform: Transform): Styles {
  const { width, height, alignment } = target
  const slice = { preserveAspectRatio: 'xMidYMid slice' }
  const place = alignmentOf(alignment) ?? topLeft
  switch (fittings[fitting].objectFit) {
    case 'contain':
      return { width: '100%', height: '100%', x: 0, y: 0, transform: '', preserveAspectRatio: '' }
    case 'fill':
      return { width, height, x: 0, y: 0, transform: '', preserveAspectRatio: 'none' }
    case 'cover': {
      const covering = rounded(scaled(transform.source, scaleFactor(transform.source, target, 'fill')))
      // With steps, the picture is as large as the box and its offset is 0. Without them the
      // source has to cover the box: 1000 x 800 in 300 x 200 grows by 0.3 to 300 x 240, and
      // centred it starts at y -20.
      const size = transform.parts.length ? { width, height } : covering
      return { ...size, ...offsetOf(target, size, place), transform: '', ...slice }
    }
    default: {
      const size = deliveredSize(transform)
      // The space that remains after the last whole tile is added to the tile's size.
      const tiled = { width: size.width + (width % size.width), height: size.height + (height % size.height) }
      // Only "tile" is aligned by the rest: a tile of 100 in a box of 250 has 50 left, so centred
      // it starts at 25 and right-aligned at 50. The other fittings that get here are aligned in
      // the whole box.
      return { ...size, ...offsetOf(fitting === 'tile' ? tiled : target, size, place), ...slice }
    }
  }
}
