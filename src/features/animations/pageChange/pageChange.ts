// The old page gives way to the new one, and its background with it. Whatever goes wrong, the new page stands at the
// end.
import type { NavigationInfo } from '../../../page/records'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { scrollTargetOf } from '../../../view-model/structure/places'
import { anchorCompId } from '../../anchors'
import { animator } from '../ability'
import type { Timeline } from '../timeline'
import { keepBackground, type Still } from './leavingBackground'
import { wishOf, type Wish } from './styles'
import { holdPictures } from './windowPictures'

const running = new WeakMap<ViewerSite, { stop(): void }>()
const stills = new WeakMap<ViewerSite, Still>()

/** After "back" the browser has scrolled to the next page's place already, and nobody has seen it yet. */
const jumpOf = (site: ViewerSite): number => window.scrollY - site.$model.WindowScrollAspect.position.y

/** Another navigation has begun: the visitor doesn't wait for this one. */
function stop(site: ViewerSite): void {
  running.get(site)?.stop()
  running.delete(site)
  stills.get(site)?.element.remove()
  stills.delete(site)
}

/** The new page begins where its visitor wants to be, and the old one stays where he sees it. */
function goToPlace(site: ViewerSite, before: HTMLElement, { restoreScrollTo, anchorData }: NavigationInfo = {}): void {
  const seenTop = window.scrollY - jumpOf(site)
  const target = anchorData
    ? (scrollTargetOf(site.$read, anchorCompId(site.$read, anchorData))?.y ?? 0)
    : window.scrollY
  window.scrollTo({ top: restoreScrollTo ?? target, behavior: 'instant' })
  before.style.marginTop = `${window.scrollY - seenTop}px`
}

function changeBackground(site: ViewerSite, { name, duration, params }: Wish): Timeline | undefined {
  const still = stills.get(site)
  if (!still?.isOther()) return void still?.element.remove()
  const own = 'height' in params ? { ...params, height: still.element.offsetHeight } : params
  // The next background stands under the old one while that fades: with both half seen the white behind them would
  // show.
  const coming = name === 'CrossFade' ? [] : [still.next]
  return site.$read(animator).transition([still.element], coming, { name, duration, params: own })
}

/** What is on its way beside or below the page gets no scroll bar. */
function clipAround(elements: readonly (HTMLElement | undefined)[]): () => void {
  const frames = elements.flatMap(element => (element?.offsetParent as HTMLElement | null | undefined) ?? [])
  frames.forEach(({ style }) => void (style.overflow = 'clip'))
  return () => frames.forEach(({ style }) => void (style.overflow = ''))
}

function move(site: ViewerSite, [before, after]: readonly [HTMLElement, HTMLElement], wish: Wish): () => void {
  goToPlace(site, before, site.$model.navigationInfos.primaryPage)
  const release = [
    clipAround([before, stills.get(site)?.next]),
    holdPictures(wish.isMove ? [before, after] : []),
    () => void (before.style.marginTop = ''),
  ]
  const timelines = [site.$read(animator).transition([before], [after], wish), changeBackground(site, wish)]
  return () => {
    timelines.forEach(timeline => timeline?.clear())
    release.forEach(act => act())
  }
}

export const pageChange = {
  /** The next page is about to be drawn. */
  prepare(site: ViewerSite): void {
    stop(site)
    const still = wishOf(site) && keepBackground(jumpOf(site))
    if (still) stills.set(site, still)
  },
  /** It is drawn. */
  start(site: ViewerSite, end: () => void): void {
    running.get(site)?.stop()
    const finish = (): void => {
      stop(site)
      end()
    }
    const { NavigationBaseAspect: { dyingPrimaryPageInfo }, navigationInfos: { primaryPage } } = site.$model
    const [before, after] = [dyingPrimaryPageInfo, primaryPage].map(info => document.getElementById(info?.pageId ?? ''))
    const wish = wishOf(site)
    if (!wish || !before || !after || before === after) return finish()
    const clear = move(site, [before, after], wish)
    const timer = setTimeout(finish, wish.duration * 1000)
    running.set(site, {
      stop() {
        clearTimeout(timer)
        clear()
      },
    })
  },
}
export type PageChange = typeof pageChange
