// What follows the scroll: backgrounds step by step, headers after some distance. Styles are written once for each frame, and
// the model hears nothing of it.
import type { AnimationBehavior } from '../../view-model/structure/behaviors'
import type { Animator } from './animator'
import { animationProperties } from './definitions'
import type { Timeline } from './timeline'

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
  follow(scroll: Scroll, top: number): void
}

/** Behind some components stand layers of their own. */
const wholeLayer = new Set(['BackgroundFadeIn', 'BgFadeIn', 'BgFadeOut', 'BgShrink', 'BgFadeBack', 'BgExpand', 'BgCloseUp', 'BgUnwind'])
const speeds: Record<string, number> = { BgReveal: 0, BgFake3D: -0.1, BgParallax: -0.2, BgZoomIn: -0.2 }
const distances: Record<string, number> = { HeaderFadeOut: 200, HeaderFadeOutCustom: 200, HeaderHideToTop: 400, HeaderMoveCustom: 400 }
const WAY_BACK = 100

function backgroundOf({ id, behavior: { name } }: Scrolled): HTMLElement | null {
  if (name === 'SiteBackgroundParallax') return document.querySelector(
    '[id^="SITE_BACKGROUNDcurrentImage"], [id^="SITE_BACKGROUND_currentImage"]',
  )
  return document.getElementById(`${id}backdrop${wholeLayer.has(name) ? '' : 'media'}`)
}

function background(item: Scrolled, animator: Animator): Follower | undefined {
  const element = backgroundOf(item)
  const component = document.getElementById(item.id)
  if (!element || !component) return undefined
  const { name, params } = item.behavior
  const { height, top } = component.getBoundingClientRect()
  const measures = { height, top: top + scrollY }
  const given = { ...params, componentHeight: height, viewPortHeight: innerHeight, ...(name in speeds && { speedFactor: speeds[name] }) }
  const timeline = animator.animate([element], { ...item.behavior, duration: 1, delay: 0, params: given }, { isPaused: true })
  const travel = animationProperties[name]?.getMaxTravel?.(measures, innerHeight, document.documentElement.scrollHeight) || innerHeight
  if (item.id === 'SITE_BACKGROUND') return { timeline, follow: ({ y }) => timeline.seek(y / travel) }
  return {
    timeline, top: () => component.getBoundingClientRect().top, follow: (_, top) => timeline.seek((innerHeight - top) / travel),
  }
}

/** It gives room after some way down, and is back after a little way up. */
function header(name: string, element: HTMLElement, isScrubbed: boolean, animator: Animator): Follower {
  const compMeasures = { height: element.offsetHeight }
  const duration = name.startsWith('HeaderFade') ? 0.5 : 0.25
  const timeline = animator.animate([element], { name, duration, params: { compMeasures } }, { isPaused: true })
  if (isScrubbed) {
    return { timeline, follow: ({ step }) => timeline.seek(timeline.progress + step / (compMeasures.height || 1) / 2) }
  }
  let isAway = false
  return {
    timeline,
    follow({ distance }) {
      const wantsAway = distance > (distances[name] ?? 0)
      if (isAway ? distance >= -WAY_BACK : !wantsAway) return
      isAway = !isAway
      if (isAway) timeline.play()
      else timeline.reverse()
    },
  }
}

function followersOf(item: Scrolled, animator: Animator): Follower[] {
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
  private last = scrollY
  private distance = 0
  private isAsked = false
  constructor() {
    addEventListener('scroll', () => this.ask(), { passive: true })
  }

  update(items: readonly Scrolled[], animator: Animator): void {
    this.all.forEach(({ timeline }) => timeline.clear())
    this.all = items.flatMap(item => followersOf(item, animator))
    if (this.all.length) this.ask()
  }

  private ask(): void {
    if (this.isAsked || !this.all.length) return
    this.isAsked = true
    requestAnimationFrame(() => {
      this.isAsked = false
      const step = scrollY - this.last
      this.last = scrollY
      this.distance = Math.sign(step) === Math.sign(this.distance) || !step ? this.distance + step : step
      const tops = this.all.map(follower => follower.top?.() ?? 0)
      this.all.forEach((follower, at) => follower.follow({ y: scrollY, step, distance: this.distance }, tops[at]!))
    })
  }
}
