// Modes in which something covers the page. The page's style sheets know them by classes of the body and the document.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import type { ViewerSite } from '../../view-model/input/inputModel'

const switching = (act: 'add' | 'remove', place: 'body' | 'documentElement', mode: string, scrollable?: string) =>
  function (this: ViewerSite, options?: { scrollable?: boolean }): void {
    const isFixed = act === 'add' && options?.scrollable === false
    this.$read(windowObject)?.document[place].classList[act](mode, ...(scrollable && !isFixed ? [scrollable] : []))
  }

const scrollable = 'fullScreenMode-scrollable'

export const fullScreen = feature({
  /** For a server, which has no document yet. */
  state: { bodyClasses: [] as string[], htmlClasses: [] as string[] },
  functions: {
    enterFullScreenMode: switching('add', 'body', 'fullScreenMode', scrollable),
    exitFullScreenMode: switching('remove', 'body', 'fullScreenMode', scrollable),
    enterMediaZoomMode: switching('add', 'documentElement', 'media-zoom-mode'),
    exitMediaZoomMode: switching('remove', 'documentElement', 'media-zoom-mode'),
    enterOverflowHiddenMode: switching('add', 'body', 'overflowHidden'),
    exitOverflowHiddenMode: switching('remove', 'body', 'overflowHidden'),

    /** Free pages on phones lie on the body's own colour while something covers them. */
    dangerouslyForceBackground(background: string): void {
      const body = this.$read(windowObject)?.document.body
      if (body) body.style.background = background
    },
    dangerouslyDisableForcedBackground(): void {
      const body = this.$read(windowObject)?.document.body
      if (body) body.style.background = ''
    },
  },
})
