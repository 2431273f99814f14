// The image inside a `quv-image`: an `img`, or an `image` in a drawing.

const XLINK = 'http://www.w3.org/1999/xlink'

export type Picture = HTMLImageElement | SVGImageElement
export const isDrawn = (picture: Picture): picture is SVGImageElement => 'ownerSVGElement' in picture

export const addressIn = (picture: Picture): string | null =>
  isDrawn(picture) ? picture.getAttributeNS(XLINK, 'href') : picture.getAttribute('src')

/** Loads what the element holds ready. Tells whether that is another picture than before. */
export function showPicture(element: HTMLElement, picture: Picture): boolean {
  // Sources come first: the browser chooses among them once the image changes.
  for (const source of element.querySelectorAll('source')) {
    const { srcset } = source.dataset
    if (srcset !== undefined && source.srcset !== srcset) source.srcset = srcset
  }
  const address = element.dataset['src']
  if (!address || addressIn(picture) === address) return false
  if (isDrawn(picture)) picture.setAttributeNS(XLINK, 'xlink:href', address)
  else picture.src = address
  return true
}

/** The owner, or the site's code, took the picture away. */
export function clearPicture(element: HTMLElement, picture: Picture): void {
  element.dataset['src'] = ''
  if (isDrawn(picture)) picture.removeAttributeNS(XLINK, 'href')
  else picture.removeAttribute('src')
}

/** One way to fit a picture into its element. It was measured; the rest is writing. */
export interface PictureLayout {
  patch(): void
  onAsked?(): void
}
