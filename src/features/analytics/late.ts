// The late code: sends page views and events to the owner's services.
import { effect, currentUrl, input } from '../../view-model/input/inputModel'
import { accounts, isCounted, isSeen, isTagManagerInCharge } from './accounts'
import { reportPage } from './tracking'
import { followConsent } from './visit'

export { pixelRequests } from './applicationPixels'
export * from './calls'
export { reportBiAnalytics } from './channels'
export { hearOfTags } from './tags'
export { reportPage, track } from './tracking'

export const ownServices = effect(followConsent, $ => $(isSeen) && !$(isTagManagerInCharge) && [$(accounts)])

const isTagManagerReady = input('AnalyticsAspect/isTagManagerReady')
/** Reports each page view. If the visitor consents later, counting starts then. */
export const pageViews = effect(
  reportPage,
  $ => $(isCounted) && (!$(isTagManagerInCharge) || $(isTagManagerReady)) && [$(currentUrl).full],
)
