// Shapes that cut pictures. The shape's markup was cleaned when it arrived.

/** Numbers are pixels, texts are shares of the drawing. */
interface MaskBox {
  width: number | string
  height: number | string
  x: number | string
  y: number | string
  transform?: string | undefined
}

/** What stands inside the `defs` of a drawing: only what the shape covers is shown, whatever its colours. */
export function getMask(maskId: string, shapeId: string, shape: string, box: MaskBox): string {
  const attributes = Object.entries(box).flatMap(([name, value]) => (value === undefined ? [] : `${name}="${value}"`))
  const use = `<use id="${maskId}-use" href="#${shapeId}" ${attributes.join(' ')}/>`
  return `${shape}<mask id="${maskId}" style="mask-type:alpha">${use}</mask>`
}
