// Sends the shared configuration to applications' frames: at once to new ones, and to all when it changes.
import { isFilled } from '../../helpers/records'
import { effect, input } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'

const config = input('commonConfig')
const frames = input('CommonConfigAspect/commonConfigRegisteredComps')
const configNotice = effect(
  'commonConfigUpdated',
  $ => isFilled($(frames)) && isFilled($(config)) && [$(config), $(frames)],
)

export default part({ effects: [configNotice] })
