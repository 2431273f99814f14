// Sends the new session to applications' frames when a member logs in or out.
import { effect, viewerModel } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'

const sessionNotice = effect('sendSessionChangedIfNeeded', $ => {
  const { svSession } = $(viewerModel)?.sessionInfo ?? {}
  return svSession !== undefined && [svSession]
})

export default part({ effects: [sessionNotice] })
