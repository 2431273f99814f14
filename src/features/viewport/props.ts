// The props by which a component learns whether it is in view.
import { items } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'

const sights = items('ViewportAspect/state')

export const componentProps = {
  /** Undefined until somebody watches the component. */
  viewportStates: (id, $) => $(sights, id),
} satisfies ComponentProps
