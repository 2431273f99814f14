// A member who logs in or out has another session.
import { effect, viewerModel } from '../../view-model/input/inputModel'

export const sessionNotice = effect('sendSessionChangedIfNeeded', $ => {
  const { svSession } = $(viewerModel)?.sessionInfo ?? {}
  return svSession !== undefined && [svSession]
})
