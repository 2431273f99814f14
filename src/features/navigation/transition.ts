// The old page gives way to the new one, as the owner chose it, and its background with it. Whatever goes wrong, the new page
// stands at the end.
import type { Source } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import { pageTransitionName } from '../../view-model/site/pageTransition'
import { siteWidth } from '../../view-model/site/site'
import { compMeasures } from '../../view-model/structure/component'
import type { Animator } from '../animations'
import { anchorCompId } from '../anchors'
import { scrollTargetOf } from '../scrolling'
import { keepBackground, type Still } from './leavingBackground'

interface AnimationPart {
  animator: Source<Animator>
  animationProperties: Readonly<Record<string, { defaultDuration?: number }>>
}
interface Running {
  stop(): void
}
const running = new WeakMap<ViewerSite, Running>()
const stills = new WeakMap<ViewerSite, Still>()

interface Style {
  params: Record<string, unknown>
  /** Longer ways take longer. */
  stretch?: number
}
const styles: Readonly<Record<string, (site: ViewerSite, window: Window) => Style>> = {
  SlideHorizontal: (site, { innerWidth: width }) => ({
    params: { width, ease: 'Cubic.easeOut' }, stretch: width / site.$read(siteWidth),
  }),
  // All of it passes by: half on their way, two long pages would lie over each other.
  SlideVertical: (site, { innerHeight }) => {
    const height = Math.max(innerHeight, Number(site.$read(compMeasures, 'masterPage')?.['height'] ?? 0))
    return { params: { height, reverse: true, ease: 'Cubic.easeInOut' }, stretch: height / innerHeight }
  },
  OutIn: () => ({ params: { sourceEase: 'Strong.easeOut', destEase: 'Strong.easeIn' } }),
  CrossFade: () => ({ params: { sourceEase: 'Sine.easeInOut', destEase: 'Quad.easeInOut' } }),
}
/** In seconds. */
const LONGEST = 1.2

function movement(site: ViewerSite): { name: string; part: AnimationPart; window: Window } | undefined {
  const [window, name] = [site.$read(windowObject), site.$read(pageTransitionName)]
  const part = partOf<AnimationPart>(site.$read, 'AnimationAspect')
  const isCalm = window?.matchMedia?.('(prefers-reduced-motion: reduce)').matches
  return window && part && name !== 'NoTransition' && !isCalm ? { name, part, window } : undefined
}

/** After "back" the browser has scrolled to the next page's place already, and nobody has seen it yet. */
const jumpOf = (site: ViewerSite, { scrollY }: Window): number => scrollY - site.$model.WindowScrollAspect.position.y

/** The next page is about to be drawn. */
export function prepareTransition(site: ViewerSite): void {
  const moving = movement(site)
  const still = moving && keepBackground(jumpOf(site, moving.window))
  if (still) stills.set(site, still)
}

/** Another navigation has begun: the visitor doesn't wait for this one. */
export function stopTransition(site: ViewerSite): void {
  running.get(site)?.stop()
  stills.get(site)?.element.remove()
  stills.delete(site)
}

function placeOn({ $read }: ViewerSite, { restoreScrollTo, anchorData }: NavigationInfo = {}): number | undefined {
  if (restoreScrollTo !== undefined || !anchorData) return restoreScrollTo
  return scrollTargetOf($read, anchorCompId($read, anchorData))?.y ?? 0
}

export function changePages(site: ViewerSite, end: () => void): void {
  running.get(site)?.stop()
  const finish = (): void => {
    stopTransition(site)
    end()
  }
  const moving = movement(site)
  if (!moving) return finish()
  const { name, part, window } = moving
  const { NavigationBaseAspect: { dyingPrimaryPageInfo }, navigationInfos: { primaryPage } } = site.$model
  const [before, after] = [dyingPrimaryPageInfo, primaryPage].map(info => document.getElementById(info?.pageId ?? ''))
  if (!before || !after || before === after) return finish()

  // The new page begins where its visitor wants to be, and the old one stays where he sees it.
  const seenTop = window.scrollY - jumpOf(site, window)
  window.scrollTo({ top: placeOn(site, primaryPage) ?? window.scrollY, behavior: 'instant' })
  before.style.marginTop = `${window.scrollY - seenTop}px`

  const { params, stretch = 1 } = styles[name]?.(site, window) ?? { params: {} }
  const duration = Math.min((part.animationProperties[name]?.defaultDuration ?? 0) * stretch, LONGEST)
  const animator = site.$read(part.animator)
  const timelines = [animator.transition([before], [after], { name, duration, params })]
  const still = stills.get(site)
  if (still?.isOther()) {
    const own = 'height' in params ? { ...params, height: still.element.offsetHeight } : params
    // The next background stands under the old one while that fades: with both half seen the white behind them would show.
    timelines.push(animator.transition([still.element], name === 'CrossFade' ? [] : [still.next], { name, duration, params: own }))
  } else still?.element.remove()
  // What is on its way beside or below the page gets no scroll bar.
  const frames = [before, still?.next].flatMap(element => (element?.offsetParent as HTMLElement | null | undefined) ?? [])
  frames.forEach(({ style }) => void (style.overflow = 'clip'))
  const stop = (): void => {
    clearTimeout(timer)
    frames.forEach(({ style }) => void (style.overflow = ''))
    running.delete(site)
    timelines.forEach(timeline => timeline.clear())
    before.style.marginTop = ''
  }
  const timer = setTimeout(finish, duration * 1000)
  running.set(site, { stop })
}
