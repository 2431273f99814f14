// The layer that popovers are drawn into.
import { record } from '../../model-runtime'
import { callback } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { ownedBy } from '../../view-model/structure/addedComponents'

const setPopoversLayerMounted = callback((site, id: string) => site.setPopoversLayerMounted(id))
const addedComponents = record($ =>
  ownedBy('PopoverAspect', {
    POPOVER_LAYER: {
      structure: { componentType: 'PopoverLayer' },
      props: { setPopoversLayerMounted: $(setPopoversLayerMounted) },
    },
  }),
)

export default part({ addedComponents })
