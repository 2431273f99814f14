// A small script in pages that the server has drawn. It requests the picture behind the whole page, mostly the largest
// one in the first window, before the browser has read the page's body. The element's own code loads later, and finds
// the same picture there.
import { queryOf } from '../helpers/addresses/address'
import { cssUrl } from '../helpers/look/css'
import { getMediaFullStaticUrl } from '../helpers/pictures'
import { backgroundIn } from './backgroundPicture'

let address: string | undefined
let shown: HTMLElement | undefined

/** The server calls this in the head, with the tag of the element. It is as large as the window. */
function askForBackground(tag: string): void {
  const root = document.documentElement
  const { mediaRootUrl, staticMediaUrl } = window.serviceTopology
  const surroundings = {
    getMediaFullStaticUrl: (path: string) => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
    query: queryOf(location.search),
    devicePixelRatio,
  }
  const place = document.createElement('div')
  place.innerHTML = tag
  // The page will have a scroll bar, which takes some of the width.
  root.style.overflowY = 'scroll'
  root.append(place)
  try {
    address = backgroundIn(place.firstElementChild as HTMLElement, surroundings)?.address
  } finally {
    // With this style, phones couldn't scroll the page.
    place.remove()
    root.removeAttribute('style')
  }
  if (address) Object.assign(new Image(), { fetchPriority: 'high', src: address, onerror: forget })
}
/** A busy server has refused the picture. Without it, the element asks anew. */
function forget(): void {
  // The visitor may be on another page by now.
  if (shown?.style.backgroundImage === cssUrl(address!)) shown.style.backgroundImage = ''
  address = ''
}

/**
 * The server calls this in a script after the element. The script removes itself, because the viewer expects no element
 * there.
 */
function showBackground(): void {
  const script = document.currentScript
  const element = script?.previousElementSibling
  script?.remove()
  if (address && element instanceof HTMLElement) {
    shown = element
    shown.style.backgroundImage = cssUrl(address)
  }
}

Object.assign(window, { askForBackground, showBackground })
