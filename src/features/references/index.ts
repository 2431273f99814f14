// Reference components, which show copies of a template.
import { isFilled } from '../../helpers/records'
import { REF_COMPONENT } from '../../model-runtime/constants'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { REMOTE_REF_DEAD_COMP } from './types'

export { REMOTE_REF_DEAD_COMP }

export const references = feature({
  wanted: ($): boolean => isFilled($(input('templatesRefs'))),
  isAwaited: true,
  late: () => import('./late'),
  packages: [REF_COMPONENT.GHOST_REF_COMP, REMOTE_REF_DEAD_COMP],
})
