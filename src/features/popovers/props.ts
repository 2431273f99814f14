// The props of popovers.
import { callbacks, input } from '../../view-model/input/inputModel'
import type { ComponentProps } from '../../view-model/props/rows'
import { close, leave, open, type PopoverOptions, stay } from './opening'

const staying = callbacks((site, id) => stay(site, id))
const leaving = callbacks((site, id) => leave(site, id))

export const componentProps = {
  'Popover.open': callbacks((site, id, targetId: string, options?: Partial<PopoverOptions>) =>
    open(site, id, targetId, options),
  ),
  'Popover.close': callbacks((site, id) => close(site, id)),
  'Popover.onPopoverMouseIn': staying,
  'Popover.onTargetMouseIn': staying,
  'Popover.onPopoverMouseOut': leaving,
  'Popover.onTargetMouseOut': leaving,
  'Popover.targetBounds': (id, $) => $(input('PopoverAspect/popoverData'))[id]?.targetBounds,
} satisfies ComponentProps
