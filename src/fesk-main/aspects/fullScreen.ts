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

export const fullScreenAspect: Aspect<FeskInstance> = {
  name: 'FullScreenAspect',
  /** For a server, which has no document yet. */
  defaultModel: { bodyClasses: [], htmlClasses: [] },
  functionLibrary: Object.fromEntries(
    Object.entries(modes).flatMap(([name, mode]) => [
      [`enter${name}Mode`, switching('add', mode)],
      [`exit${name}Mode`, switching('remove', mode)],
    ]),
  ),
}
