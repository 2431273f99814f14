// Shapes that cut any element, as a style. The shape's markup was cleaned when it arrived.
import { encoded } from '../addresses/address'

/** In percent of the element. */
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
