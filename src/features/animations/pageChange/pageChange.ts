// Plays the transition between two pages and their backgrounds. If anything fails, the new page is shown at once.
import type { NavigationInfo } from '../../../page/records'
import { holdWindow } from '../../../place/holders'
import { awaitPlace, moveWindow } from '../../../place/window'
import { kept, type ViewerSite } from '../../../view-model/input/inputModel'
import { scrollTargetOf } from '../../../view-model/structure/places'
import { anchorCompId } from '../../anchors'
import { animator } from '../ability'
import type { Passage } from '../passage'
import { keepBackground, type Still } from './leavingBackground'
import { holdPinned } from './pinnedParts'
import { type Wish, wishOf } from './styles'
import { holdPictures } from './windowPictures'

interface Transition {
  stop(): void
  still: Still | undefined
  /** Where the visitor was on the old page. */
  leftAt: number
  /** Whether the window showed the footer there. */
  hadFooter: boolean
}
const nothing = (): void => {}
/** The running transition. */
const transition = kept((): Transition => ({ stop: nothing, still: undefined, leftAt: 0, hadFooter: false }))

/** Ends the running transition, because another navigation has begun. */
function stop(site: ViewerSite): void {
  const running = site.$read(transition)
  running.stop()
  running.still?.element.remove()
  Object.assign(running, { stop: nothing, still: undefined })
}

/** Scrolls to the place where the new page should begin. What it returns is where the visitor sees the old one. */
function goToPlace(site: ViewerSite, { restoreScrollTo, anchorData }: NavigationInfo = {}): number {
  // Where the next page is shorter, the browser has already scrolled up to its end.
  const isAtEnd = window.scrollY + window.innerHeight >= document.documentElement.scrollHeight - 1
  const seenTop = isAtEnd ? Math.max(window.scrollY, site.$read(transition).leftAt) : window.scrollY
  const target = anchorData ? (scrollTargetOf(site.$read, anchorCompId(site.$read, anchorData))?.y ?? 0) : seenTop
  const place = restoreScrollTo ?? target
  // While the page gets shorter, Firefox takes a single jump back, and would show the end of the next page.
  for (const top of [place ? place - 1 : 1, place]) moveWindow(window, { top })
  if (restoreScrollTo !== undefined) awaitPlace(window, restoreScrollTo)
  return seenTop
}

/**
 * How far the backgrounds move: as far as the pages. The old one must leave the window, and the next one must reach down
 * to it, or the white behind them would flash up.
 */
function wayOf({ element, next }: Still, ofPages: number): number {
  const { top } = element.getBoundingClientRect()
  return Math.max(window.innerHeight, Math.min(ofPages + top, next.getBoundingClientRect().bottom)) - top
}

function changeBackground(site: ViewerSite, { name, duration, params, isMove }: Wish): Passage | undefined {
  const { still } = site.$read(transition)
  if (!still?.isOther()) return void still?.element.remove()
  const own = 'height' in params ? { ...params, height: wayOf(still, Number(params['height'])) } : params
  // Where pages fade, only the old background fades out, above the next one. If both were translucent, the white behind
  // them would flash up.
  const coming = isMove ? [still.next] : []
  // Beside the window, where the old background has a shadow in its colour, the next one comes in.
  if (isMove) still.element.style.boxShadow = 'none'
  return site.$read(animator).transition([still.element], coming, { name, duration, params: own })
}

/** Clips the pages' container, so that pages beside or below the window cause no scroll bar. */
function clipAround(elements: readonly (HTMLElement | undefined)[]): () => void {
  const frames = elements.flatMap(element => (element?.offsetParent as HTMLElement | null | undefined) ?? [])
  frames.forEach(({ style }) => void (style.overflow = 'clip'))
  return () => frames.forEach(({ style }) => void (style.overflow = ''))
}

/**
 * Where a shorter page follows, the lower part of the old one fades out in its place, while the footer comes in above
 * it. Pages that move would cause a scroll bar there.
 */
function showBelow({ offsetParent }: HTMLElement, { isMove }: Wish, { hadFooter }: Transition): () => void {
  if (isMove || hadFooter || !offsetParent) return nothing
  const { style } = offsetParent as HTMLElement
  const room = window.innerHeight - offsetParent.getBoundingClientRect().bottom
  style.setProperty('overflow-clip-margin', `${Math.max(0, room)}px`)
  return () => void style.removeProperty('overflow-clip-margin')
}

const footerOf = (): HTMLElement | null => document.getElementById('SITE_FOOTER')
const showsFooter = (): boolean => (footerOf()?.getBoundingClientRect().top ?? 0) < window.innerHeight

/** The footer stands below the next page at once. If the window didn't show it before, it comes in with that page. */
function bringFooter({ hadFooter }: Transition, { duration }: Wish): () => void {
  if (hadFooter) return nothing
  const coming = footerOf()?.animate({ opacity: [0, 1] }, { duration: duration * 1000, easing: 'ease-in' })
  return () => coming?.cancel()
}

/**
 * The old page moves down and out of the window, and the next one follows above it. If they moved less, two long pages
 * would lie over each other, most of all for who was further down on the old one.
 */
function farEnough(params: Wish['params'], before: HTMLElement, after: HTMLElement): Wish['params'] {
  if (!('height' in params)) return params
  const end = Math.max(window.innerHeight, after.getBoundingClientRect().bottom)
  return { ...params, height: end - before.getBoundingClientRect().top }
}

function move(site: ViewerSite, [before, after]: readonly [HTMLElement, HTMLElement], wish: Wish): () => void {
  const seenTop = goToPlace(site, site.$model.navigationInfos.primaryPage)
  const unclip = clipAround([before, site.$read(transition).still?.next])
  // Only now does the window end with the next page. After Back, that may be shorter than it was.
  before.style.marginTop = `${window.scrollY - seenTop}px`
  // The old page may lie above the next one, and would take its clicks.
  before.inert = true
  const release = [
    unclip,
    showBelow(before, wish, site.$read(transition)),
    holdPictures(wish.isMove ? [before, after] : []),
    holdPinned(wish.isMove ? [before, after] : []),
    bringFooter(site.$read(transition), wish),
    () => void (before.style.marginTop = ''),
    () => void (before.inert = false),
  ]
  const moving = { ...wish, params: farEnough(wish.params, before, after) }
  const passages = [site.$read(animator).transition([before], [after], moving), changeBackground(site, moving)]
  return () => {
    passages.forEach(passage => passage?.clear())
    release.forEach(act => act())
  }
}

export const pageChange = {
  /** Called before the next page is drawn. */
  prepare(site: ViewerSite): void {
    stop(site)
    Object.assign(site.$read(transition), { leftAt: window.scrollY, hadFooter: showsFooter() })
    // The next page may come to stand above the old one, or grow above its place. If the window moved with it, the old one
    // would leave the visitor's sight, and it would look as if he had scrolled.
    if (wishOf(site)) Object.assign(site.$read(transition), { still: keepBackground(), stop: holdWindow(document) })
  },
  /** Called when it is drawn. `end` learns whether the visitor uses the next page already: he scrolls, or types. */
  start(site: ViewerSite, end: (isInUse: boolean) => void): void {
    const running = site.$read(transition)
    const release = holdWindow(document)
    running.stop()
    running.stop = release
    let place: number | undefined
    const finish = (): void => {
      const hasScrolled = place !== undefined && Math.abs(window.scrollY - place) > 1
      const hasFocus = before !== after && Boolean(after?.contains(document.activeElement))
      stop(site)
      end(hasScrolled || hasFocus)
    }
    const {
      NavigationBaseAspect: { dyingPrimaryPageInfo },
      navigationInfos: { primaryPage },
    } = site.$model
    const [before, after] = [dyingPrimaryPageInfo, primaryPage].map(info => document.getElementById(info?.pageId ?? ''))
    const wish = primaryPage?.transition === 'none' ? undefined : wishOf(site)
    if (!wish || !before || !after || before === after) return finish()
    const clear = move(site, [before, after], wish)
    place = window.scrollY
    const timer = setTimeout(finish, wish.duration * 1000)
    running.stop = () => {
      clearTimeout(timer)
      clear()
      release()
    }
  },
}
export type PageChange = typeof pageChange
