// Modes in which something covers the page. They set classes on the body and the document, for which the page's style
// sheets have rules.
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
  /** The server collects the classes here, because it has no document. */
  state: { bodyClasses: [] as string[], htmlClasses: [] as string[] },
  functions: {
    enterFullScreenMode: switching('add', 'body', 'fullScreenMode', scrollable),
    exitFullScreenMode: switching('remove', 'body', 'fullScreenMode', scrollable),
    enterMediaZoomMode: switching('add', 'documentElement', 'media-zoom-mode'),
    exitMediaZoomMode: switching('remove', 'documentElement', 'media-zoom-mode'),
    enterOverflowHiddenMode: switching('add', 'body', 'overflowHidden'),
    exitOverflowHiddenMode: switching('remove', 'body', 'overflowHidden'),

    /** On phones, sets the body's own colour, which is visible while something covers a free site's page. */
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
