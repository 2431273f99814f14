// The late code: sends page views and events to the owner's services.
import { delay } from 'es-toolkit'
import { afterOwnScripts } from '../../helpers/visitor/documentWaits'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { dataRequirementsState } from '../../view-model/requirements'
import { accounts, isCounted, isSeen, isTagManagerInCharge } from './accounts'
import { pixelRequests } from './applicationPixels'
import { countedAddress } from './pageAddress'
import { reportPage, reportToOwner, tellWaiting } from './tracking'
import { followConsent, visitOf } from './visit'

export * from './calls'
export { reportBiAnalytics } from './channels'
export { hearOfTags } from './tags'
export { reportPage, reportToOwner, track } from './tracking'

const ownServices = effect(followConsent, $ => $(isSeen) && !$(isTagManagerInCharge) && [$(accounts)])

const isTagManagerReady = input('AnalyticsAspect/isTagManagerReady')
const returns = input('AnalyticsAspect/returns')
/**
 * Reports each page view once the page has its title: site code may still change it before the visitor sees the page. If
 * he consents later, counting starts then.
 */
const pageViews = effect(
  reportPage,
  $ =>
    $(isCounted) &&
    $(dataRequirementsState) &&
    (!$(isTagManagerInCharge) || $(isTagManagerReady)) && [$(countedAddress), $(returns)],
)

/** Who allows a service only now is still on a page of which it hasn't heard. */
const laterAllowed = effect(reportToOwner, $ => $(isCounted) && [$(accounts)])

/** Milliseconds in which the server answers a script that has set the visitor's consent. */
const CHOICE = 1000
/** The owner's scripts in the document may ask for consent, so nobody hears of the visit before them. */
async function startCounting(this: ViewerSite): Promise<void> {
  const visit = visitOf(this)
  const { document } = visit.window
  if (visit.isHeld) {
    await new Promise<void>(resolve => afterOwnScripts(document, resolve))
    await delay(CHOICE)
  }
  // The browser has loaded the page before the visitor asked for it. Perhaps he never will.
  if (document.prerendering) await new Promise(resolve => document.addEventListener('prerenderingchange', resolve))
  await this.$whenFree()
  this.$startEffects([pixelRequests, ownServices, pageViews, laterAllowed])
  visit.isHeld = false
  visit.window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted) this.setReturns(this.$model.AnalyticsAspect.returns + 1)
  })
  if (visit.waiting.length) tellWaiting(this, visit)
}

export default part({ effects: [effect(startCounting, $ => $(isSeen) && [])] })
