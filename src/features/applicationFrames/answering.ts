// Answers the messages of applications' frames. `accept.ts` says who may send them, `handlers/` what follows.
import { answerCalls } from '../../frames/calls'
import { offerAgain } from '../../frames/door'
import { fromApplications } from '../../frames/protocol'
import { value } from '../../model-runtime'
import { windowObject } from '../../view-model/input/browser'
import { effect, items, type ViewerSite } from '../../view-model/input/inputModel'
import { FRAMES, frameTypes } from '../../view-model/structure/componentTypes'
import { compIdsByType } from '../../view-model/structure/structure'
import { type Sender, senderOf } from './accept'
import { handlers } from './handlers'
import { reportUse } from './usage'

export const answers = effect(answerFrames, () => [])
function answerFrames(this: ViewerSite): void {
  const window = this.$read(windowObject)
  if (!window) return
  const counts = new Map<string, number>()
  answerCalls<typeof fromApplications, Sender>(window, fromApplications, {
    from: (event, fields, call) => {
      const sender = senderOf(this, event, fields, call.type)
      if (sender) reportUse(sender, { ...fields, ...call }, counts)
      return sender
    },
    handlers,
  })
}

const types = [...frameTypes, `${FRAMES}.TPAPopup`, `${FRAMES}.TPAModal`, 'tpa.viewer.classes.TPAWorker']
const components = items('ComponentsRenderAspect/compRefs')
/** The frames that are on the page right now. */
const frameIds = value($ =>
  types.flatMap(type => $(compIdsByType, type) ?? []).filter(id => $(components, id) !== undefined),
)
/** What came before its component was there is answered now. */
export const lateAnswers = effect(
  function (this: ViewerSite, _ids: readonly string[]): void {
    const window = this.$read(windowObject)
    if (window) offerAgain(window)
  },
  $ => $(frameIds).length > 0 && [$(frameIds)],
)
