// SVG masks that cut a picture to a shape. The shape's markup was already cleaned when it arrived.

/** Numbers are pixels, texts are percentages of the drawing. */
interface MaskBox {
  width: number | string
  height: number | string
  x: number | string
  y: number | string
  transform?: string | undefined
}

/**
 * The mask's markup, for the `defs` of a drawing. The picture is shown only where the shape is. Its colours don't
 * matter.
 */
export function getMask(maskId: string, shapeId: string, shape: string, box: MaskBox): string {
  const attributes = Object.entries(box).flatMap(([name, value]) => (value === undefined ? [] : `${name}="${value}"`))
  const use = `<use id="${maskId}-use" href="#${shapeId}" ${attributes.join(' ')}/>`
  return `${shape}<mask id="${maskId}" style="mask-type:alpha">${use}</mask>`
}
