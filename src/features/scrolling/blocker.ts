// While something covers the page, the page behind it stands still.
import { browserFlags, windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'

interface Listener {
  handleBlockedBy(component: unknown): void
  handleUnblockedBy(component: unknown): void
}
interface Blocking {
  /** Who holds the page. It is free when the last one lets go. */
  holders: Set<unknown>
  listeners: Listener[]
  scrollY: number
}
const blockings = new WeakMap<ViewerSite, Blocking>()
function blockingOf(site: ViewerSite): Blocking {
  let blocking = blockings.get(site)
  if (!blocking) blockings.set(site, (blocking = { holders: new Set(), listeners: [], scrollY: 0 }))
  return blocking
}

const containerOf = (site: ViewerSite): HTMLElement | null | undefined =>
  site.$read(windowObject)?.document.getElementById('SITE_CONTAINER')

/**
 * On phones the style sheet fixes the body, which would show the page from its top: the margin keeps it in place.
 * Elsewhere the page only stops scrolling, and the place of its scroll bar stays free, or it would grow into it.
 */
function hold(site: ViewerSite, component: unknown): void {
  const [window, container] = [site.$read(windowObject), containerOf(site)]
  const blocking = blockingOf(site)
  if (!window || !container) return
  blocking.scrollY = window.scrollY
  const { documentElement, body } = window.document
  documentElement.classList.add('blockSiteScrolling')
  if (getComputedStyle(body).position === 'fixed') container.style.marginTop = `${-Math.max(0.5, blocking.scrollY)}px`
  else {
    const hasScrollBar = window.innerWidth > documentElement.clientWidth
    documentElement.style.scrollbarGutter = hasScrollBar ? 'stable' : ''
    // The browser takes it for the page. Said of the document, it would leave the body's own to the body, and the page
    // jumps.
    body.style.overflow = 'hidden'
  }
  tellEach(site, blocking.listeners, listener => listener.handleBlockedBy(component))
}
function release(site: ViewerSite, component: unknown): void {
  const [window, container] = [site.$read(windowObject), containerOf(site)]
  const { scrollY, listeners } = blockingOf(site)
  if (!window || !container) return
  const { documentElement, body } = window.document
  documentElement.classList.remove('blockSiteScrolling')
  documentElement.style.scrollbarGutter = body.style.overflow = ''
  container.style.marginTop = ''
  window.scrollTo(0, scrollY)
  tellEach(site, listeners, listener => listener.handleUnblockedBy(component))
}

export function setSiteScrollingBlocked(this: ViewerSite, component: unknown, isBlocked: boolean): void {
  const { holders } = blockingOf(this)
  const before = holders.size
  if (isBlocked) holders.add(component)
  else holders.delete(component)
  if (!before && holders.size) hold(this, component)
  if (before && !holders.size) release(this, component)
}

/** Modal windows on iOS cut the page to their own height instead: see `onHeightChanged`. */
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
  blockingOf(this).listeners.push(listener)
}

/** Some browsers move the page behind a layer that has come to its end. So it never quite does. */
export function registerScrollingLayer(this: ViewerSite, layer: Element): void {
  if (!this.$read(browserFlags).fixOverflowScrollEdges) return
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
