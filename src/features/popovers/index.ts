// Small windows beside a component. They are drawn into a layer of their own.
import { feature } from '../../view-model/feature'
import * as model from './model'

export const popovers = feature({
  state: { popoverLayerId: undefined as string | undefined },
  setters: { setPopoversLayerMounted: 'popoverLayerId' },
  model,
  late: () => import('./late'),
  packages: ['wysiwyg.common.components.InfoTip'],
})
