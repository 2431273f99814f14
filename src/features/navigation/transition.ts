// The old page gives way to the new one, as the owner chose it. Whatever goes wrong, the new page stands at the end.
import type { Source } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import { pageTransitionName } from '../../view-model/site/pageTransition'
import type { Animator } from '../animations'
import { TOP } from '../scrolling'

interface AnimationPart {
  animator: Source<Animator>
  animationProperties: Readonly<Record<string, { defaultDuration?: number }>>
}
interface Running {
  stop(): void
}
const running = new WeakMap<ViewerSite, Running>()

const styles: Readonly<Record<string, Record<string, unknown>>> = {
  SlideHorizontal: { ease: 'Cubic.easeOut' },
  SlideVertical: { ease: 'Cubic.easeInOut', reverse: true },
  OutIn: { sourceEase: 'Strong.easeOut', destEase: 'Strong.easeIn' },
  CrossFade: { sourceEase: 'Sine.easeInOut', destEase: 'Quad.easeInOut' },
}

/** Another navigation has begun: the visitor doesn't wait for this one. */
export const stopTransition = (site: ViewerSite): void => running.get(site)?.stop()

export function changePages(site: ViewerSite, end: () => void): void {
  stopTransition(site)
  const { NavigationBaseAspect: { dyingPrimaryPageInfo }, navigationInfos: { primaryPage } } = site.$model
  const window = site.$read(windowObject)
  const name = site.$read(pageTransitionName)
  const part = partOf<AnimationPart>(site.$read, 'AnimationAspect')
  const [before, after] = [dyingPrimaryPageInfo?.pageId, primaryPage?.pageId].map(id => window?.document?.getElementById?.(id ?? ''))
  const isCalm = window?.matchMedia?.('(prefers-reduced-motion: reduce)').matches
  if (!window || !part || !before || !after || before === after || name === 'NoTransition' || isCalm) return end()

  // The new page begins where its visitor wants to be, and the old one stays where he sees it.
  const { restoreScrollTo, anchorData } = primaryPage ?? {}
  const y = restoreScrollTo ?? (anchorData === TOP ? 0 : window.scrollY)
  before.style.marginTop = `${y - window.scrollY}px`
  window.scrollTo({ top: y, behavior: 'instant' })
  const duration = part.animationProperties[name]?.defaultDuration ?? 0
  const timeline = site.$read(part.animator).transition([before], [after], { name, duration, params: styles[name] ?? {} })
  const stop = (): void => {
    clearTimeout(timer)
    running.delete(site)
    timeline.clear()
    before.style.marginTop = ''
  }
  const timer = setTimeout(() => {
    stop()
    end()
  }, duration * 1000)
  running.set(site, { stop })
}
