// Reads and changes the picture inside a `quv-image`, which is an `img` element or an `image` element in an `svg`.

const XLINK = 'http://www.w3.org/1999/xlink'

export type Picture = HTMLImageElement | SVGImageElement
export const isDrawn = (picture: Picture): picture is SVGImageElement => 'ownerSVGElement' in picture

export const addressIn = (picture: Picture): string | null =>
  isDrawn(picture) ? picture.getAttributeNS(XLINK, 'href') : picture.getAttribute('src')

/** Loads the picture whose address is in the element's `data-src`. Returns whether the address has changed. */
export function showPicture(element: HTMLElement, picture: Picture): boolean {
  // We set the sources first, because the browser chooses one of them as soon as the address of the `img` changes.
  for (const source of element.querySelectorAll('source')) {
    const { srcset } = source.dataset
    if (srcset !== undefined && source.srcset !== srcset) source.srcset = srcset
  }
  const address = element.dataset['src']
  if (!address || addressIn(picture) === address) return false
  if (isDrawn(picture)) picture.setAttributeNS(XLINK, 'xlink:href', address)
  else {
    picture.src = address
    // The server has named some for sharp screens, which would win. Chromium would also go on showing each next picture as
    // sharp as the last of them, and half as large.
    if (picture.srcset) picture.srcset = `${picture.src} 1x`
    picture.removeAttribute('srcset')
  }
  return true
}

/** Removes the picture, after the site's owner or the site's code has removed its data. */
export function clearPicture(element: HTMLElement, picture: Picture): void {
  element.dataset['src'] = ''
  if (isDrawn(picture)) picture.removeAttributeNS(XLINK, 'href')
  else for (const name of ['src', 'srcset']) picture.removeAttribute(name)
}

/**
 * The result of measuring a picture's element. `patch` changes the document, and `onAsked` runs after a new request.
 */
export interface PictureLayout {
  patch(): void
  onAsked?(): void
}
