// The components that are on the page right now, by their ids.
import { dictionary, type Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'

export const componentsRenderAspect: Aspect<FeskInstance> = {
  name: 'ComponentsRenderAspect',
  defaultModel: { compRefs: dictionary(), compRefsArrays: {} },
  functionLibrary: {
    updateCompRef(this: FeskInstance, id: string, component: unknown): void {
      this.setCompRef(id, component ?? undefined)
    },
    /** After each mount and update: what a component shows may have changed its size. */
    handleComponentRender(this: FeskInstance, id: string): void {
      this.$call('registerReLayoutPendingForComp', id)
    },
    /** Until a layout engine listens, nobody needs to know. */
    registerReLayoutPendingForComp: () => {},
  },
}
