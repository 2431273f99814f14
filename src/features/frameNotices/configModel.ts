// Sends the shared configuration to applications' frames: at once to new ones, and to all when it changes.
import { isFilled } from '../../helpers/records'
import { effect, input } from '../../view-model/input/inputModel'

const config = input('commonConfig')
const frames = input('CommonConfigAspect/commonConfigRegisteredComps')
export const configNotice = effect(
  'commonConfigUpdated',
  $ => isFilled($(frames)) && isFilled($(config)) && [$(config), $(frames)],
)
