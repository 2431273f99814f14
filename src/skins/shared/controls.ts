// Controls of galleries and dialogs. They are drawn here and not taken from the theme's pictures: without those, a
// gallery or a dialog couldn't be used. An outline in the opposite tone keeps them visible on every background.

function picture(width: number, height: number, content: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" fill="none">${content}</svg>`
  return `url("data:image/svg+xml,${encodeURIComponent(svg)}")`
}
function stroke(path: string, color: string): string {
  const edge = color === dark ? light : '#000'
  return `<path d="${path}" stroke="${edge}" stroke-opacity=".4" stroke-width="6"/><path d="${path}" stroke="${color}" stroke-width="3"/>`
}
/** `light` is for pictures and dark backgrounds, `dark` for pages. */
const light = '#fff'
export const dark = '#444'

/** A point at x, its ends to the left or right of it. */
const chevron = (x: number, reach: number, color: string): string =>
  stroke(`M${x + reach} 18L${x} 32.5L${x + reach} 47`, color)

/** Two arrows in a row: a button of this width shows one end of the picture. */
export const arrowPair = (width: number, color = light): string =>
  picture(width * 2, 65, chevron(width / 2 - 7, 14, color) + chevron(width * 1.5 + 7, -14, color))
export const arrow = (side: 'left' | 'right', color = light): string =>
  picture(45, 65, side === 'left' ? chevron(15, 14, color) : chevron(30, -14, color))

const cross = (size: number, top: number, color: string): string => {
  const [near, far] = [size * 0.3, size * 0.7]
  return stroke(`M${near} ${top + near}L${far} ${top + far}M${far} ${top + near}L${near} ${top + far}`, color)
}
/** With `pressed`, there is a second, greyer cross so many pixels below, for the hover state. */
export const closing = (size: number, { color = light, pressed = 0 } = {}): string =>
  picture(size, size + pressed, cross(size, 0, color) + (pressed ? cross(size, pressed, '#bbb') : ''))

export const tick = picture(14, 14, '<path d="M2.5 7.5L5.5 10.5L11.5 3.5" stroke="#444" stroke-width="2"/>')
