// Most phones need twice the pixels, and many laptops half as many again. The server doesn't know the screen, so the
// browser chooses. Else it would load each picture twice, and the visitor would first see it blurred.
import type { ImageInfo } from '../../fesk-custom-elements'
import { resizedAddress } from '../../helpers/pictures/resized'
import { parseJson } from '../../helpers/records'

const sharpScreens = [1.25, 1.5, 2]
const pixelsOf = (length: string): number => (length.endsWith('px') ? Number.parseFloat(length) : 0)

export function offerSharpPictures(page: HTMLElement): void {
  for (const element of page.querySelectorAll<HTMLElement>('quv-image')) {
    const picture = element.querySelector('img[src]')
    const address = picture?.getAttribute('src') ?? ''
    const info = parseJson(element.dataset['imageInfo']) as ImageInfo | undefined
    // On responsive sites, the frame has no size yet, but its address tells that.
    const [, width, height] = (/.*\bw_(\d+),h_(\d+)/.exec(address) ?? []).map(Number)
    const containerWidth = pixelsOf(element.style.width) || width
    const containerHeight = pixelsOf(element.style.height) || height
    if (!picture || !info?.imageData?.uri || !containerWidth || !containerHeight) continue
    const request = { ...info, containerWidth, containerHeight }
    const addressFor = (devicePixelRatio: number): string => resizedAddress(address, request, devicePixelRatio)
    // Some ways to show a picture ask for another size than that of its frame, and some for the same on each screen.
    if (addressFor(1) !== address || addressFor(2) === address) continue
    picture.setAttribute('srcset', sharpScreens.map(ratio => `${addressFor(ratio)} ${ratio}x`).join(', '))
  }
}
