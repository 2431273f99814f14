// Animations that follow the scroll: backgrounds step by step, headers after some distance. Browsers with scroll
// timelines move the backgrounds without any script. In others the styles are written once for each frame, without a
// change of the model.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import type { Animator } from './animator'
import { animationProperties } from './definitions'
import { pageScroll, wayThroughWindow } from './scrollClocks'
import { Timeline } from './timeline'

export interface Scrolled {
  /** The component that it belongs to. */
  id: string
  behavior: AnimationBehavior
}
interface Scroll {
  y: number
  step: number
  /** Since the visitor turned round: below 0 on the way up. */
  distance: number
}
interface Follower {
  timeline: Timeline
  /** Where its component stands in the window, read before anybody writes. */
  top?(): number
  /** Missing when a timeline of the browser does it. */
  follow?(scroll: Scroll, top: number): void
}
/** Starts an animation whose elements have been measured. */
type Start = () => Follower

export { speeds, wholeLayer }
/** Behind some components stand layers of their own. */
const wholeLayer = new Set([
  'BackgroundFadeIn',
  'BgFadeIn',
  'BgFadeOut',
  'BgShrink',
  'BgFadeBack',
  'BgExpand',
  'BgCloseUp',
  'BgUnwind',
])
const speeds: Record<string, number> = { BgReveal: 0, BgFake3D: -0.1, BgParallax: -0.2, BgZoomIn: -0.2 }
const distances: Record<string, number> = {
  HeaderFadeOut: 200,
  HeaderFadeOutCustom: 200,
  HeaderHideToTop: 400,
  HeaderMoveCustom: 400,
}
const WAY_BACK = 100

function backgroundOf({ id, behavior: { name } }: Scrolled): HTMLElement | null {
  if (name === 'SiteBackgroundParallax') return document.querySelector(
    '[id^="SITE_BACKGROUNDcurrentImage"], [id^="SITE_BACKGROUND_currentImage"]',
  )
  return document.getElementById(`${id}backdrop${wholeLayer.has(name) ? '' : 'media'}`)
}

function background(item: Scrolled, animator: Animator): Start | undefined {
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
    ...(name in speeds && { speedFactor: speeds[name] }),
  }
  const tracks = animator.tracksOf([element], { ...item.behavior, duration: 1, delay: 0, params: given })
  const travel =
    animationProperties[name]?.getMaxTravel?.(measures, innerHeight, document.documentElement.scrollHeight) ||
    innerHeight
  const ofSite = item.id === 'SITE_BACKGROUND'
  const clock = ofSite ? pageScroll(travel) : wayThroughWindow(component, travel)
  return () => {
    const timeline = new Timeline(tracks, {}, !clock, {}, clock)
    if (clock) return { timeline }
    if (ofSite) return { timeline, follow: ({ y }) => timeline.seek(y / travel) }
    return {
      timeline, top: () => component.getBoundingClientRect().top,
      follow: (_, top) => timeline.seek((innerHeight - top) / travel),
    }
  }
}

/** It gives room after some way down, and is back after a little way up. */
function header(name: string, element: HTMLElement, isScrubbed: boolean, animator: Animator): Start {
  const compMeasures = { height: element.offsetHeight }
  const duration = name.startsWith('HeaderFade') ? 0.5 : 0.25
  const tracks = animator.tracksOf([element], { name, duration, params: { compMeasures } })
  return () => {
    const timeline = new Timeline(tracks, {}, true)
    if (!isScrubbed) return { timeline, follow: turning(timeline, distances[name] ?? 0) }
    return { timeline, follow: ({ step }) => timeline.seek(timeline.progress + step / (compMeasures.height || 1) / 2) }
  }
}

function turning(timeline: Timeline, wayDown: number): (scroll: Scroll) => void {
  let isAway = false
  return ({ distance }) => {
    if (isAway ? distance >= -WAY_BACK : distance <= wayDown) return
    isAway = !isAway
    if (isAway) timeline.play()
    else timeline.reverse()
  }
}

function startsOf(item: Scrolled, animator: Animator): Start[] {
  const { action, name, params } = item.behavior
  if (action === 'bgScrub') return [background(item, animator) ?? []].flat()
  const wishes = (params?.['animations'] ?? []) as { name: string; targetId?: string }[]
  return wishes.flatMap(({ name: animation, targetId = item.id }) => {
    const element = document.getElementById(targetId)
    return element ? [header(animation, element, name === 'ScrubAnimation', animator)] : []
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
  }

  update(items: readonly Scrolled[], animator: Animator): void {
    this.all.forEach(({ timeline }) => timeline.clear())
    // Measures all components before the first style changes: the browser would compute the layout again for each of
    // them.
    const starts = items.flatMap(item => startsOf(item, animator))
    this.all = starts.map(start => start())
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
