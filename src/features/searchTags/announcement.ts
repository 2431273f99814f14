// Announces the title of the next page to screen readers, which don't notice when the title changes.
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import { effect, input } from '../../view-model/input/inputModel'
import { isFirstPage, primaryPage } from '../../view-model/site/site'
import { isSettled } from './head'
import { pageTitle } from './tags'

const ID = 'PAGE_ANNOUNCEMENT'
/** Hides the element from everybody but screen readers. */
const unseen =
  'position:fixed;top:0;left:0;width:1px;height:1px;overflow:hidden;clip-path:inset(50%);white-space:nowrap'
/** Screen readers announce a changed text only when they have known its element for a moment. In milliseconds. */
const KNOWN = 100

function placeIn(document: Document): HTMLElement {
  const place = document.createElement('div')
  place.id = ID
  place.setAttribute('role', 'status')
  place.style.cssText = unseen
  return document.body.appendChild(place)
}

const isDuringTransition = input('NavigationBaseAspect/isduringTransition')
export const announcement = effect(
  announce,
  $ =>
    !$(isFirstPage) &&
    !$(isDuringTransition) &&
    $(isSettled) &&
    $(windowObject) !== undefined &&
    Boolean($(pageTitle)) && [$(windowObject), $(pageTitle), routeOf($(primaryPage))],
)
const routeOf = ({ pageId, innerRoute = '', tpaInnerRoute = '' }: NavigationInfo = {}): string =>
  [pageId, innerRoute, tpaInnerRoute].join('/')

function announce({ document }: Window, title: string, page: string): void {
  const place = document.getElementById(ID) ?? placeIn(document)
  // Popups and open pictures come and go on the same page. Its title would follow the name of each.
  if (place.textContent === title && place.dataset['page'] === page) return
  place.dataset['page'] = page
  setTimeout(() => void (place.textContent = title), KNOWN)
}
