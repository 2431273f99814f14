// Events of the site on their way to all who listen: page views, steps of a shop, whatever features and site code tell.
import { reportableAddress } from '../../helpers/addresses/reportable'
import { rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { fromPart } from '../../view-model/joints'
import { primaryPageId } from '../../view-model/site/site'
import { isTagManagerInCharge } from './accounts'
import type { Fields, TrackOptions } from './adapter'
import { biChannel, channelsOfOwner, channelsOfPage } from './channels'
import { accountOf, isSuppressed, visitOf, type Visit } from './visit'

export function track(site: ViewerSite, event: string, fields: Fields = {}, options: TrackOptions = {}): void {
  const visit = visitOf(site)
  visit.waiting.push({ event, fields, options })
  if (!visit.hasListener) listen(site, visit)
  const reportToManagedChannels = site.$read(isTagManagerInCharge)
  // Until the tag manager has brought its services nobody would hear. The next event tells all.
  if (reportToManagedChannels && !site.$model.AnalyticsAspect.isTagManagerReady) return
  if (!visit.isConnected) connect(site, visit)
  for (const told of visit.waiting.splice(0)) {
    visit.adapter.api.trackEvent(told.event, told.fields, { ...told.options, reportToManagedChannels })
  }
}

function connect(site: ViewerSite, visit: Visit): void {
  visit.isConnected = true
  visit.adapter.api.init([biChannel(site), ...channelsOfOwner(site), ...channelsOfPage(site)])
}

/** The owner's own code. */
function listen(site: ViewerSite, visit: Visit): void {
  visit.hasListener = true
  const { premiumFeatures = [], userId, metaSiteId } = site.$read(rendererModel)
  const facts = { isPremium: () => premiumFeatures.includes('HasDomain'), getUserId: () => userId, getMetaSiteId: () => metaSiteId }
  const { api, listeners } = visit.adapter
  api.addListener([listeners['quv-developers-analytics']], facts)
}

// ---- Page views

/** The page's title and number follow its address within this time, and the visitor's first look is undisturbed. */
const SETTLING = 200
const pageTitle = fromPart(part => part.pageTitle)

export function reportPage(this: ViewerSite, address: string): void {
  const visit = visitOf(this)
  if (address === visit.lastPage) return
  const isFirstVisit = visit.lastPage === undefined
  visit.lastPage = address
  const pageId = this.$read(primaryPageId)
  const pagePath = pathOf(address, this.$model.viewerModel?.externalBaseUrl ?? '')
  soon(visit.window, () => {
    reportToOwner(this, visit, pagePath)
    const page = { pagePath, pageTitle: this.$read(pageTitle), pageId, pageNumber: this.$model.biAspect.pageNumber }
    track(this, 'PageView', page, { context: { isFirstVisit } })
  })
}

/** Who leaves sooner is counted too. Capturing comes first: others send then what they have gathered. */
function soon(window: Window, act: () => void): void {
  const now = (): void => {
    clearTimeout(timer)
    window.removeEventListener('pagehide', now, { capture: true })
    act()
  }
  const timer = setTimeout(now, SETTLING)
  window.addEventListener('pagehide', now, { capture: true })
}

/** Without the site's own address. Older sites name their pages behind "#!". */
const pathOf = (address: string, base: string): string => {
  const path = address.replace(base.replace(/\/$/, ''), '').replace(/^(?=[?#]|$)/, '/')
  return reportableAddress(path) + (/#![^?&;=]*/.exec(path)?.[0] ?? '')
}

/** A tag manager that is in charge hears of the page as of all other events. */
function reportToOwner(site: ViewerSite, { services, window, isEdited }: Visit, page: string): void {
  if (isEdited || isSuppressed(site) || site.$read(isTagManagerInCharge)) return
  const [id, managerId] = [accountOf(site, 'googleAnalytics'), accountOf(site, 'googleTagManager')]
  if (id) services.googleAnalytics.reportPage({ id, anonymizesVisitors: Boolean(window.ipAnonymization) }, page)
  if (managerId) services.googleTagManager.report(managerId, [{ event: 'Pageview', url: page }])
}
