// Where the focus is after a navigation.
import { TOP } from '../../helpers/look/belowWindow'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { hasBegunToWrite, isWriting } from '../../helpers/visitor/writing'
import { staysInWindow } from '../../place/sight'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { primaryPageId } from '../../view-model/site/site'

/**
 * The element that had the focus has left with its page. Without a new one, the next Tab would mostly lead to the
 * footer. After "back", the link that the visitor had followed gets the focus again. An application that has gone on in
 * its own page keeps it, and so does the field or chat in which he has begun to write meanwhile, or which he still has
 * before him after "back".
 */
export function moveFocus(site: ViewerSite, before: string | undefined): void {
  const document = site.$read(windowObject)?.document
  const page = document?.getElementById(site.$read(primaryPageId) ?? '')
  const focused = document?.activeElement
  if (!focused || page?.contains(focused)) return
  // The last page is hidden by now, with all its fields.
  const isSeen = focused.getClientRects().length > 0
  if (isSeen && (hasBegunToWrite(document) || writesOn(site))) return
  giveFocus(site, before)
}

/**
 * Whether the visitor has gone back while he writes, and still has that field before him. Who follows a link from one, as
 * from a search, is done with it.
 */
export function writesOn(site: ViewerSite): boolean {
  const document = site.$read(windowObject)?.document
  const focused = document?.activeElement as HTMLElement | undefined
  const isBack = site.$model.navigationInfos.primaryPage?.skipHistory
  return Boolean(isBack && focused && isWriting(document!) && staysInWindow(focused))
}

export function giveFocus(site: ViewerSite, before = ''): void {
  const window = site.$read(windowObject)
  const [id = '', href, wasSeen] = before.split(' ')
  const named = window?.document.getElementById(id)
  const link = [...(named?.querySelectorAll<HTMLElement>('a:not([tabindex="-1"])') ?? [])].find(
    link => link.getAttribute('href') === href,
  )
  // Where nothing had the focus, the body is named.
  const isSeen = named !== window?.document.body && (link ?? named)?.checkVisibility?.({ visibilityProperty: true })
  // A menu opens its list when the focus comes by key. Here nobody has asked for the list, and it would cover the page.
  const keepQuiet = (event: Event) => event.stopPropagation()
  // On a page that was loaded since, browsers would draw a ring also for who had followed the link by pointer.
  const options = { preventScroll: true, ...(before && !wasSeen && { focusVisible: false }) }
  window?.addEventListener('focus', keepQuiet, true)
  if (link && isSeen) link.focus(options)
  else site.$call('focusElement', window, options, isSeen ? id : TOP)
  window?.removeEventListener('focus', keepQuiet, true)
  letSpaceScroll(window?.document.activeElement)
}

/** Who has come back by pointer sees no focus. Our links follow the space key, but for him it scrolls the page. */
function letSpaceScroll(element: Element | null | undefined): void {
  if (!element?.matches('a') || showsFocus(element)) return
  const leave = (event: Event) => (event as KeyboardEvent).key === ' ' && event.stopImmediatePropagation()
  element.addEventListener('keydown', leave, true)
  element.addEventListener('blur', () => element.removeEventListener('keydown', leave, true), { once: true })
}
