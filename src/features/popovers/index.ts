// Popovers: boxes beside a component, which are drawn in their own layer.
import { feature } from '../../view-model/feature'
import * as model from './model'
import type { OpenPopover } from './opening'

export const popovers = feature({
  state: {
    popoverLayerId: undefined as string | undefined,
    /** The open popovers by component id. */
    popoverData: {} as Record<string, OpenPopover | undefined>,
    popoverCloseTimeout: {} as Record<string, ReturnType<typeof setTimeout> | undefined>,
  },
  setters: {
    setPopoversLayerMounted: 'popoverLayerId',
    setPopoverData: 'popoverData/*',
    setPopoverCloseTimeout: 'popoverCloseTimeout/*',
  },
  model,
  late: () => import('./late'),
  props: () => import('./props'),
  packages: ['wysiwyg.common.components.InfoTip', 'dorvo-components/popover'],
})
