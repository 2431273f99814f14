// Places on a page that links lead to.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import { anchorCompId } from '../../view-model/navigation'
import { compLayout } from '../../view-model/structure/component'

export const TOP = 'SCROLL_TO_TOP'
const BOTTOM = 'SCROLL_TO_BOTTOM'

/** In pixels from the top of the document. Nothing for what is not on the page. */
function placeOf(site: FeskInstance, { document, scrollY }: Window, compId: string): number | undefined {
  if (compId === TOP) return 0
  if (compId === BOTTOM) return document.documentElement.scrollHeight
  const topOf = (id: string): number | undefined => document.getElementById(id)?.getBoundingClientRect().top
  const top = topOf(compId)
  if (top === undefined) return undefined
  // A header that stays would cover it. The pages begin below the header.
  const isCovered = compLayout('SITE_HEADER', site.$read)?.fixedPosition
  const start = isCovered ? topOf('PAGES_CONTAINER') : undefined
  return top - (start ?? -scrollY)
}

export const anchorAspect: Aspect<FeskInstance> = {
  name: 'AnchorAspect',
  defaultModel: { activeAnchor: null, scrollToAnchorDataItemId: null, listeners: [] },
  functionLibrary: {
    /** The focus goes along: who uses the keyboard or a screen reader goes on from there. */
    scrollToAnchor(this: FeskInstance, anchor: string | { id: string }): void {
      const window = this.$read(windowObject)
      const compId = anchorCompId(this.$read, typeof anchor === 'string' ? anchor : anchor.id)
      const place = window && placeOf(this, window, compId)
      if (place === undefined) return
      this.$call('scrollSiteTo', 0, place, () => this.$call('focusElement', window, { preventScroll: true }, compId))
    },
  },
}
