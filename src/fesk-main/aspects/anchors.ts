// Places on a page that links lead to, and who wants to know which of them the visitor has reached.
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'
import { windowObject } from '../../view-model/input/browser'
import { anchorCompId } from '../../view-model/navigation'
import { scrollTargetOf } from '../../view-model/structure/places'
import type { ScrollCallbacks } from './scroll'
import { tellEach } from './tellEach'

interface ActiveAnchor {
  activeAnchorComp: { id: string }
}
interface AnchorListener {
  props: { id: string }
  onAnchorChange(anchor: ActiveAnchor): void
}
const stateOf = (site: FeskInstance) =>
  site.$model['AnchorAspect'] as { activeAnchor: ActiveAnchor | null; anchorChangeListeners: Record<string, AnchorListener['onAnchorChange']> }

export const anchorAspect: Aspect<FeskInstance> = {
  name: 'AnchorAspect',
  defaultModel: { activeAnchor: null, anchorChangeListeners: {} },
  functionLibrary: {
    /**
     * The focus goes along: who uses the keyboard or a screen reader goes on from there. A page that has just appeared
     * opens at the place, or at its top where it has no such anchor any more.
     */
    scrollToAnchor(this: FeskInstance, anchor: string | { id: string }, isNewPage = false): void {
      const compId = anchorCompId(this.$read, typeof anchor === 'string' ? anchor : anchor.id)
      const target = scrollTargetOf(this.$read, compId) ?? (isNewPage && { y: 0 })
      if (!target) return
      const onComplete = () => this.$call('focusElement', this.$read(windowObject), { preventScroll: true }, compId)
      this.$call('animatedScrollTo', target, { onComplete, isAtOnce: isNewPage })
    },
    /** Site code and applications know components. One that is still to come is waited for. */
    setCompToScrollTo(this: FeskInstance, compId: string, callbacks?: ScrollCallbacks): void {
      const before = this.$model['CompScrollHandlerAspect']?.scrollToCompCallback as ScrollCallbacks | undefined
      this.$runInBatch(() => {
        this.setScrollToCompCallback(callbacks)
        this.setCompIdToScrollTo(compId)
      })
      // Its component has not come, and now the page goes elsewhere.
      before?.onComplete?.()
    },

    registerComponentToAnchorChange(this: FeskInstance, { props, onAnchorChange }: AnchorListener): void {
      this.setAnchorChangeListener(props.id, onAnchorChange)
      const { activeAnchor } = stateOf(this)
      if (activeAnchor) onAnchorChange(activeAnchor)
    },
    unregisterComponentToAnchorChange(this: FeskInstance, { props }: AnchorListener): void {
      this.setAnchorChangeListener(props.id, undefined)
    },
    setActiveAnchor(this: FeskInstance, id: string): void {
      const anchor = { activeAnchorComp: { id } }
      this.setActiveAnchor(anchor)
      tellEach(this, Object.values(stateOf(this).anchorChangeListeners), listener => listener(anchor))
    },
  },
}
