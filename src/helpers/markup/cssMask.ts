// Styles that cut an element to a shape. The shape's markup was already cleaned when it arrived.
import { encoded } from '../addresses/address'

/** The place and size of the shape, in percent of the element. */
type Frame = Record<'x' | 'y' | 'width' | 'height', string>
export function getCSSMask(shape: string, frame: Frame): Record<string, string> {
  const { x, y, width, height } = frame
  // A file with a name that only HTML knows is no drawing, and would hide the whole element.
  const image = `url("data:image/svg+xml,${encoded(shape.replaceAll('&nbsp;', '&#160;'))}")`
  const position = `${placeOf(x, width)} ${placeOf(y, height)}`
  const size = `${width} ${height}`
  return {
    WebkitMaskImage: image,
    WebkitMaskPosition: position,
    WebkitMaskSize: size,
    WebkitMaskRepeat: 'no-repeat',
    maskImage: image,
    maskPosition: position,
    maskSize: size,
    maskRepeat: 'no-repeat',
  }
}
/**
 * Converts a place into the percentage that `mask-position` expects: CSS counts it from the room that the mask leaves
 * free.
 */
function placeOf(start: string, length: string): string {
  const left = 100 - Number.parseFloat(length)
  return left ? `${(Number.parseFloat(start) / left) * 100}%` : '0%'
}
