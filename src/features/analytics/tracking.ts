// Events of the site on their way to all who listen: page views, steps of a shop, whatever features and site code tell.
import { reportableAddress } from '../../helpers/addresses/reportable'
import { rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { fromPart } from '../../view-model/joints'
import { primaryPageId } from '../../view-model/site/site'
import { soon } from '../reports'
import { isTagManagerInCharge } from './accounts'
import type { Fields, TrackOptions } from './adapter'
import { biChannel, channelsOfOwner, channelsOfPage } from './channels'
import { accountOf, isSuppressed, visitOf, type Visit } from './visit'

export function track(site: ViewerSite, event: string, fields: Fields = {}, options: TrackOptions = {}): void {
  const visit = visitOf(site)
  visit.waiting.push({ event, fields, options })
  if (!visit.hasListener) listen(site, visit)
  // Until the tag manager has brought its services nobody would hear. The next event tells all.
  if (site.$read(isTagManagerInCharge) && !site.$model.AnalyticsAspect.isTagManagerReady) return
  tellAll(site, visit)
}

function tellAll(site: ViewerSite, visit: Visit): void {
  if (!visit.isConnected) visit.adapter.api.init([biChannel(site), ...channelsOfOwner(site), ...channelsOfPage(site)])
  visit.isConnected = true
  const reportToManagedChannels = site.$read(isTagManagerInCharge)
  for (const told of visit.waiting.splice(0)) {
    visit.adapter.api.trackEvent(told.event, told.fields, { ...told.options, reportToManagedChannels })
  }
}

/** The owner's own code. And whoever leaves before the tag manager is there is heard by those who are. */
function listen(site: ViewerSite, visit: Visit): void {
  visit.hasListener = true
  visit.window.addEventListener('pagehide', () => {
    if (!visit.waiting.length) return
    tellAll(site, visit)
    // He may come back to a page whose services have come since.
    visit.isConnected = false
  }, { capture: true })
  const { premiumFeatures = [], userId, metaSiteId } = site.$read(rendererModel)
  const facts = {
    isPremium: () => premiumFeatures.includes('HasDomain'),
    getUserId: () => userId,
    getMetaSiteId: () => metaSiteId,
  }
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
  // Who leaves sooner is counted too.
  soon(visit.window, SETTLING, () => {
    reportToOwner(this, visit, pagePath)
    const page = { pagePath, pageTitle: this.$read(pageTitle), pageId, pageNumber: this.$model.biAspect.pageNumber }
    track(this, 'PageView', page, { context: { isFirstVisit } })
  })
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
