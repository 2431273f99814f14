// Blocks the scrolling of the page while something covers it.
import { addSheet } from '../../helpers/look/addSheet'
import { noteSeen, type Seen } from '../../place/sight'
import { moveWindow, scrollPlaceOf } from '../../place/window'
import { everydayBrowserFlags, windowObject } from '../../view-model/input/browser'
import { kept, type ViewerSite } from '../../view-model/input/inputModel'
import { primaryPageId } from '../../view-model/site/site'
import { tellEach } from '../../view-model/tellEach'
import { barRoomRule } from './barRoom'

interface Listener {
  handleBlockedBy(component: unknown): void
  handleUnblockedBy(component: unknown): void
}
/**
 * Holds the page on desktops. The browser applies the body's `overflow` to the window, unless the root has one, too: then
 * the page would jump. A window of the owner may lock the page by the same styles of the elements, and give back later
 * what it found there, so this is a sheet.
 */
const HELD = ':root:root{overflow:visible !important}:root body{overflow:hidden !important}'

interface Blocking {
  /** The components that block scrolling. It is allowed again when the last one has released it. */
  holders: Set<unknown>
  listeners: Listener[]
  /** Where the visitor was. A window may be narrower than the site, and show its right half. */
  place: { left: number; top: number }
  /** The page to which that place belongs. */
  pageId?: string | undefined
  sheet?: HTMLStyleElement
  /** What he saw. Something above it may change, and move it. */
  seen?: Seen | undefined
}
const blocking = kept((): Blocking => ({ holders: new Set(), listeners: [], place: { left: 0, top: 0 } }))

const containerOf = (site: ViewerSite): HTMLElement | null | undefined =>
  site.$read(windowObject)?.document.getElementById('SITE_CONTAINER')

/**
 * Blocks scrolling. On phones, the style sheet fixes the body, and a margin keeps the scroll position. On desktops, the
 * scroll bar's space stays reserved, so that the page doesn't get wider.
 */
function hold(site: ViewerSite, component: unknown): void {
  const [window, container] = [site.$read(windowObject), containerOf(site)]
  if (!window || !container) return
  const state = site.$read(blocking)
  const { scrollX, scrollY } = window
  const { documentElement, body } = window.document
  // A window of the owner may have fixed the body already, and moved it to where the page was.
  state.place = { left: scrollX, top: scrollPlaceOf(window) || -body.getBoundingClientRect().top }
  state.pageId = site.$read(primaryPageId)
  state.seen = noteSeen(window)
  documentElement.classList.add('blockSiteScrolling')
  if (getComputedStyle(body).position === 'fixed') container.style.marginTop = `${-Math.max(0.5, scrollY)}px`
  else {
    const hasScrollBar = hasPageBar(window)
    documentElement.style.scrollbarGutter = hasScrollBar ? 'stable' : ''
    state.sheet = addSheet(window.document, HELD)
    if (hasScrollBar) window.requestAnimationFrame(() => state.sheet?.append(barRoomRule(window.document)))
  }
  tellEach(site, state.listeners, listener => listener.handleBlockedBy(component))
}

/** Whether the page has a scroll bar. The mode that hides it may have begun first, as the codes of both come late. */
function hasPageBar({ innerWidth, document: { body, documentElement } }: Window): boolean {
  const isHidden = body.classList.contains('fullScreenMode')
  body.classList.remove('fullScreenMode')
  const hasBar = innerWidth > documentElement.clientWidth
  body.classList.toggle('fullScreenMode', isHidden)
  return hasBar
}

function release(site: ViewerSite, component: unknown): void {
  const [window, container] = [site.$read(windowObject), containerOf(site)]
  const { place, pageId, listeners, sheet, seen } = site.$read(blocking)
  if (!window || !container) return
  const { documentElement } = window.document
  documentElement.classList.remove('blockSiteScrolling')
  documentElement.style.scrollbarGutter = ''
  sheet?.remove()
  const wasFixed = container.style.marginTop
  container.style.marginTop = ''
  // An application may have led to another page below its window. That one begins at its top.
  const top = pageId === site.$read(primaryPageId) ? place.top : 0
  // Where the body wasn't fixed, the page has kept its place, or another page has come with its own.
  moveWindow(window, { left: place.left, ...(wasFixed && { top }) })
  // Whom a link in the window has led on is elsewhere. And at the page's top, a new bar above all else is to be seen.
  if (seen && place.top > 0 && Math.abs(scrollPlaceOf(window) - place.top) < 1)
    moveWindow(window, { top: place.top + seen.way() })
  tellEach(site, listeners, listener => listener.handleUnblockedBy(component))
}

/** Back may bring another page together with its popup. On phones, that page stands at this place, and stays there. */
export function movePlace(site: ViewerSite, top: number): void {
  const state = site.$read(blocking)
  const container = containerOf(site)
  if (!state.holders.size || !container?.style.marginTop) return
  state.place.top = top
  state.seen = undefined
  state.pageId = site.$read(primaryPageId)
  container.style.marginTop = `${-Math.max(0.5, top)}px`
}

export function setSiteScrollingBlocked(this: ViewerSite, component: unknown, isBlocked: boolean): void {
  const { holders } = this.$read(blocking)
  const before = holders.size
  if (isBlocked) holders.add(component)
  else holders.delete(component)
  if (!before && holders.size) hold(this, component)
  if (before && !holders.size) release(this, component)
}

/** Modal windows on iOS limit the page's height instead: see `onHeightChanged`. */
export function setSiteScrollingBlockedForModal(
  this: ViewerSite,
  component: unknown,
  isBlocked: boolean,
  isCut?: boolean,
): void {
  const container = containerOf(this)
  if (!isCut) setSiteScrollingBlocked.call(this, component, isBlocked)
  else if (!isBlocked && container && getComputedStyle(container).overflow === 'hidden') {
    Object.assign(container.style, { height: 'auto', overflow: 'auto' })
  }
}

export function registerScrollBlockedListener(this: ViewerSite, listener: Listener): void {
  this.$read(blocking).listeners.push(listener)
}

/**
 * Some browsers scroll the page when a layer has reached its end, so this keeps the layer one pixel away from its end.
 */
export function registerScrollingLayer(this: ViewerSite, layer: Element): void {
  if (!this.$read(everydayBrowserFlags).fixOverflowScrollEdges) return
  layer.addEventListener('scroll', () => {
    const { scrollTop, scrollHeight, clientHeight } = layer
    const inside = Math.max(1, Math.min(scrollTop, scrollHeight - clientHeight - 1))
    if (inside !== scrollTop) layer.scrollTop = inside
  })
}

export function onHeightChanged(this: ViewerSite, isIos: boolean, height: number): void {
  const container = containerOf(this)
  if (!isIos || !container) return
  this.$call('exitFullScreenMode')
  Object.assign(container.style, { height: `${height}px`, overflow: 'hidden' })
}
