// The shared configuration reaches the frames whenever it changes, and each new frame at once.
import { isFilled } from '../../helpers/records'
import { effect, input } from '../../view-model/input/inputModel'

const config = input('commonConfig')
const frames = input('CommonConfigAspect/commonConfigRegisteredComps')
export const configNotice = effect(
  'commonConfigUpdated',
  $ => isFilled($(frames)) && isFilled($(config)) && [$(config), $(frames)],
)
