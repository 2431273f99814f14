// The components that are on the page right now, by their ids.
import { dictionary, type Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'

export const componentsRenderAspect: Aspect<FeskInstance> = {
  name: 'ComponentsRenderAspect',
  defaultModel: { compRefs: dictionary(), compRefsArrays: {} },
  functionLibrary: {
    updateCompRefs(this: FeskInstance, components: Record<string, unknown>): void {
      this.setCompRefs(components)
    },
    /** After each mount and update: what a component shows may have changed its size. */
    handleComponentsRender(this: FeskInstance, ids: readonly string[]): void {
      // Until a layout engine listens, nobody needs to know.
      if (this.$offers('registerReLayoutPendingForComp')) for (const id of ids) this.$call('registerReLayoutPendingForComp', id)
    },
  },
}
