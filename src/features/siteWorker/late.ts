// The viewer's half of site code.

import { effect } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { cutCode, otherTabs } from './messages'
import { newsEffects } from './news'
import { channelEnds, parentCalls } from './parentChannel'
import { resolverRegistration } from './resolvers'
import { callsAboutThePage } from './siteApi'
import { editorsReset, editorsRestart, limit, listening, serversChanges, starts } from './start'
import { events, followComponents } from './updates'

export { codeIsReady, tellOfEditor, tellOfReports, tellOfWidget } from './notices'

const changes = effect(
  function () {
    followComponents(this)
  },
  () => [],
)

export default part({
  effects: [
    resolverRegistration,
    changes,
    listening,
    otherTabs,
    cutCode,
    // Only code that has started before hears them.
    ...newsEffects,
    limit,
    starts,
    events,
    serversChanges,
    editorsReset,
    editorsRestart,
    callsAboutThePage,
    parentCalls,
    channelEnds,
  ],
})
