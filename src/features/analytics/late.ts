// The late code: sends page views and events to the owner's services.
import { effect, input } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { dataRequirementsState } from '../../view-model/requirements'
import { accounts, isCounted, isSeen, isTagManagerInCharge } from './accounts'
import { pixelRequests } from './applicationPixels'
import { countedAddress } from './pageAddress'
import { reportPage } from './tracking'
import { followConsent } from './visit'

export * from './calls'
export { reportBiAnalytics } from './channels'
export { hearOfTags } from './tags'
export { reportPage, track } from './tracking'

const ownServices = effect(followConsent, $ => $(isSeen) && !$(isTagManagerInCharge) && [$(accounts)])

const isTagManagerReady = input('AnalyticsAspect/isTagManagerReady')
/**
 * Reports each page view once the page has its title: site code may still change it before the visitor sees the page. If
 * he consents later, counting starts then.
 */
const pageViews = effect(
  reportPage,
  $ =>
    $(isCounted) &&
    $(dataRequirementsState) &&
    (!$(isTagManagerInCharge) || $(isTagManagerReady)) && [$(countedAddress)],
)

export default part({ effects: [pixelRequests, ownServices, pageViews] })
