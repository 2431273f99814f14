// Animations that follow the scroll position, of backgrounds and headers. Browsers with scroll timelines animate
// backgrounds without any script. In others, styles are written once for each frame, without a change of the model.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import type { Animator } from './animator'
import { animationProperties } from './definitions'
import { Passage } from './passage'
import { pageScroll, wayThroughWindow } from './scrollClocks'
import { followHeader, type HeaderFollower, type Scroll } from './scrolledHeaders'

export interface Scrolled {
  /** The id of the component. */
  id: string
  behavior: AnimationBehavior
}
interface Follower {
  passage: Passage
  /** What the animation was made for. If that is the same after a layout, it goes on: a new one would begin a frame late. */
  key?: string | undefined
  element?: HTMLElement
  /** The component's position in the window. It is read before any style is written. */
  top?(): number
  /** Updates the animation. Undefined if a timeline of the browser does it. */
  follow?(scroll: Scroll, top: number): void
}
/** Starts an animation whose elements have been measured. */
type Start = () => Follower

/** Animations that apply to the whole background layer. */
export const wholeLayer = new Set([
  'BackgroundFadeIn',
  'BgFadeIn',
  'BgFadeOut',
  'BgShrink',
  'BgFadeBack',
  'BgExpand',
  'BgCloseUp',
  'BgUnwind',
])
export const speeds: Record<string, number> = { BgReveal: 0, BgFake3D: -0.1, BgParallax: -0.2, BgZoomIn: -0.2 }

function backgroundOf({ id, behavior: { name } }: Scrolled): HTMLElement | null {
  if (name === 'SiteBackgroundParallax')
    return document.querySelector('[id^="SITE_BACKGROUNDcurrentImage"], [id^="SITE_BACKGROUND_currentImage"]')
  return document.getElementById(`${id}backdrop${wholeLayer.has(name) ? '' : 'media'}`)
}

/** The first rules of the page move some backgrounds already, except where an element around them hides its overflow. */
function background(item: Scrolled, animator: Animator, before: readonly Follower[]): Start | Follower | undefined {
  const element = backgroundOf(item)
  const component = document.getElementById(item.id)
  if (!element || !component) return undefined
  const { name, params } = item.behavior
  const { height, top } = component.getBoundingClientRect()
  const measures = { height, top: top + scrollY }
  const given = {
    ...params,
    componentHeight: height,
    viewPortHeight: innerHeight,
    // A speed that is stored with the effect doesn't count: the picture is only as large as the usual one needs.
    speedFactor: speeds[name],
  }
  const travel =
    animationProperties[name]?.getMaxTravel?.(measures, innerHeight, document.documentElement.scrollHeight) ||
    innerHeight
  const ofSite = item.id === 'SITE_BACKGROUND'
  const clock = ofSite ? pageScroll(travel) : wayThroughWindow(component, travel)
  const isMoved = getComputedStyle(element).animationName === 'drift'
  if (isMoved && wayThroughWindow(element.parentElement!, travel)) return undefined
  // The site's background gets its new height after the first of these calls for a page.
  const key = clock && JSON.stringify([item, given, travel, element.parentElement!.offsetHeight])
  const former = key && before.find(follower => follower.key === key && follower.element === element)
  if (former) return former
  const tracks = animator.tracksOf([element], { ...item.behavior, duration: 1, delay: 0, params: given })
  return () => {
    if (isMoved) element.style.animation = 'none'
    const passage = new Passage(tracks, {}, { isPaused: true, clock })
    if (clock) return { passage, key, element }
    if (ofSite) return { passage, follow: ({ y }) => passage.seek(y / travel) }
    return {
      passage,
      top: () => component.getBoundingClientRect().top,
      follow: (_, top) => passage.seek((innerHeight - top) / travel),
    }
  }
}

const isHeader = (follower: Follower): follower is HeaderFollower => 'isAway' in follower

function startsOf(item: Scrolled, animator: Animator, before: readonly Follower[]): (Start | Follower)[] {
  const { action, name, params } = item.behavior
  if (action === 'bgScrub') return [background(item, animator, before) ?? []].flat()
  const wishes = (params?.['animations'] ?? []) as Parameters<typeof followHeader>[0][]
  return wishes.flatMap(wish => {
    const element = document.getElementById(wish.targetId ?? item.id)
    if (!element) return []
    const former = before.filter(isHeader).find(header => header.element === element && header.name === wish.name)
    return [followHeader(wish, element, { isScrubbed: name === 'ScrubAnimation', animator, former })]
  })
}

export class ScrollFollowers {
  private all: Follower[] = []
  /** Followers without a timeline of the browser. */
  private led: Follower[] = []
  private last = scrollY
  private distance = 0
  private isAsked = false
  constructor() {
    addEventListener('scroll', () => this.ask(), { passive: true })
    // Removes the effects while the page is printed, so that everything is visible.
    addEventListener('beforeprint', () => {
      const resumes = this.all.map(({ passage }) => passage.suspend())
      addEventListener('afterprint', () => resumes.forEach(resume => resume()), { once: true })
    })
    addEventListener('focusin', ({ target }) => {
      for (const header of this.all.filter(isHeader)) if (header.element.contains(target as Node)) header.comeBack()
    })
  }

  update(items: readonly Scrolled[], animator: Animator): void {
    // Measures all components before the first style changes: the browser would compute the layout again for each of
    // them.
    const starts = items.flatMap(item => startsOf(item, animator, this.all))
    for (const follower of this.all) if (!starts.includes(follower)) follower.passage.clear()
    // Without followers nobody has read the scroll position, so the old one would count as one large step.
    if (!this.led.length) this.last = Math.max(0, scrollY)
    this.all = starts.map(start => (typeof start === 'function' ? start() : start))
    this.led = this.all.filter(({ follow }) => follow)
    this.ask()
  }

  private ask(): void {
    if (this.isAsked || !this.led.length) return
    this.isAsked = true
    requestAnimationFrame(() => {
      this.isAsked = false
      // Browsers that let the page bounce at its top report negative positions.
      const y = Math.max(0, scrollY)
      const step = y - this.last
      this.last = y
      this.distance = Math.sign(step) === Math.sign(this.distance) || !step ? this.distance + step : step
      const tops = this.led.map(follower => follower.top?.() ?? 0)
      this.led.forEach((follower, at) => follower.follow!({ y, step, distance: this.distance }, tops[at]!))
    })
  }
}
