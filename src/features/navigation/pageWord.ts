// Who can't see the next page hears its name: screen readers notice no new title.
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'

const ID = 'PAGE_WORD'
/** There for screen readers alone. */
const unseen = 'position:fixed;top:0;left:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap'
/** They only hear what changes in a place that they know already. In milliseconds. */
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
  // The title is written by this part.
  await site.$call('loadPart', 'SeoAspect')
  setTimeout(() => void (place.textContent = document.title), KNOWN)
}
