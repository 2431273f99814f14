// Announces the title of the next page to screen readers, which don't notice when the title changes.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'

const ID = 'PAGE_WORD'
/** Hides the element from everybody but screen readers. */
const unseen = 'position:fixed;top:0;left:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap'
/** Screen readers announce a changed text only when they have known its element for a moment. In milliseconds. */
const KNOWN = 100

function placeIn({ body }: Document): HTMLElement {
  const place = body.ownerDocument.createElement('div')
  Object.assign(place, { id: ID, role: 'status' })
  place.style.cssText = unseen
  body.append(place)
  return place
}

export async function tellPageName(site: ViewerSite): Promise<void> {
  const document = site.$read(windowObject)?.document
  if (!document) return
  const place = document.getElementById(ID) ?? placeIn(document)
  // This part writes the title.
  await site.$call('loadPart', 'SeoAspect')
  setTimeout(() => void (place.textContent = document.title), KNOWN)
}
