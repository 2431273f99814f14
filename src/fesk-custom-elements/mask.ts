// Fits the shape that cuts a photo, if its file doesn't say where the drawing is.
import type { Services } from './services'
import { setAttributes } from './styling'

export function fitMask(mask: SVGSVGElement, { scheduler }: Services): void {
  // Firefox measures only what it shows, and a mask isn't shown.
  const copy = document.body.appendChild(mask.cloneNode(true) as SVGSVGElement)
  const { x, y, width, height } = copy.getBBox()
  copy.remove()
  const room = `${x} ${y} ${width} ${height}`
  // Safari draws the mask anew only if its width is set. With `data-bbox`, it isn't measured again.
  scheduler.mutate(() => setAttributes(mask, { viewBox: room, width: '100%', 'data-bbox': room }))
}
