// Sends the new session to applications' frames when a member logs in or out.
import { effect, viewerModel } from '../../view-model/input/inputModel'

export const sessionNotice = effect('sendSessionChangedIfNeeded', $ => {
  const { svSession } = $(viewerModel)?.sessionInfo ?? {}
  return svSession !== undefined && [svSession]
})
