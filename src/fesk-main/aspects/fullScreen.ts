// Modes in which something covers the page. The page's style sheets know them by classes of the body and the document.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'

type Mode = readonly [place: 'body' | 'documentElement', mode: string, scrollable?: string]
const modes: Record<string, Mode> = {
  FullScreen: ['body', 'fullScreenMode', 'fullScreenMode-scrollable'],
  MediaZoom: ['documentElement', 'media-zoom-mode'],
  OverflowHidden: ['body', 'overflowHidden'],
}

const switching = (act: 'add' | 'remove', [place, mode, scrollable]: Mode) =>
  function (this: FeskInstance, options?: { scrollable?: boolean }): void {
    const isFixed = act === 'add' && options?.scrollable === false
    this.$read(windowObject)?.document[place].classList[act](mode, ...(scrollable && !isFixed ? [scrollable] : []))
  }

/** Who covers the page, for each site. */
const blockers = new WeakMap<FeskInstance, Set<unknown>>()
const blockersOf = (site: FeskInstance): Set<unknown> => {
  const known = blockers.get(site) ?? new Set()
  blockers.set(site, known)
  return known
}

/** As long as anybody covers the page, it stays where it is. */
const scrollingBlocker = {
  setSiteScrollingBlocked(this: FeskInstance, component: unknown, isBlocked: boolean): void {
    const all = blockersOf(this)
    const wasBlocked = all.size > 0
    all[isBlocked ? 'add' : 'delete'](component)
    const window = this.$read(windowObject)
    if (!window || wasBlocked === all.size > 0) return
    const { documentElement: page } = window.document
    // The place of the scroll bar stays free, or the page would grow into it.
    const hasScrollBar = window.innerWidth > page.clientWidth
    page.style.scrollbarGutter = isBlocked && hasScrollBar ? 'stable' : ''
    this.$call(isBlocked ? 'enterOverflowHiddenMode' : 'exitOverflowHiddenMode')
  },
  isSiteScrollingBlocked(this: FeskInstance): boolean {
    return blockersOf(this).size > 0
  },
}

export const fullScreenAspect: Aspect<FeskInstance> = {
  name: 'FullScreenAspect',
  /** For a server, which has no document yet. */
  defaultModel: { bodyClasses: [], htmlClasses: [] },
  functionLibrary: {
    ...scrollingBlocker,
    ...Object.fromEntries(
      Object.entries(modes).flatMap(([name, mode]) => [
        [`enter${name}Mode`, switching('add', mode)],
        [`exit${name}Mode`, switching('remove', mode)],
      ]),
    ),
  },
}
