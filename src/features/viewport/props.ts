// The props by which a component learns whether it is in view.
import { input } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'

const sights = input('ViewportAspect/state')

export const componentProps = {
  /** Undefined until somebody watches the component, and it has come into view for the first time. */
  viewportStates: (id, $) => $(sights)[id],
} satisfies ComponentProps
