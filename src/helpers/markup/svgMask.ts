// Shapes that cut pictures. The shape's markup was cleaned when it arrived.
import { encoded } from '../addresses/address'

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

/** The same for any element. The frame is in percent of it. */
type Frame = Record<'x' | 'y' | 'width' | 'height', string>
export function getCSSMask(shape: string, frame: Frame): Record<string, string> {
  const { x, y, width, height } = frame
  const image = `url("data:image/svg+xml,${encoded(shape)}")`
  const position = `${placeOf(x, width)} ${placeOf(y, height)}`
  const size = `${width} ${height}`
  return {
    WebkitMaskImage: image, WebkitMaskPosition: position, WebkitMaskSize: size, WebkitMaskRepeat: 'no-repeat',
    maskImage: image, maskPosition: position, maskSize: size, maskRepeat: 'no-repeat',
  }
}
/** Style sheets measure a place in percent of the room that is left. */
function placeOf(start: string, length: string): string {
  const left = 100 - Number.parseFloat(length)
  return left ? `${(Number.parseFloat(start) / left) * 100}%` : '0%'
}
