// The browser's side of `meanBrightness.browser.test.ts`: draws pictures and measures them.
import { meanBrightness } from './meanBrightness'

/** The mean brightness of a picture with one colour on the left and another on the right. */
export function ofHalves(left: string, right: string) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 20, height: 10 })
  const context = canvas.getContext('2d')!
  for (const [x, color] of [
    [0, left],
    [10, right],
  ] as const) {
    context.fillStyle = color
    context.fillRect(x, 0, 10, 10)
  }
  return meanBrightness(document, canvas.toDataURL())
}
