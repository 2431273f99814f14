// Sends page views and the events of features and site code to all services.
import { delay, once } from 'es-toolkit'
import { holdsSecret } from '../../helpers/addresses/secrets'
import { value } from '../../model-runtime'
import { input, rendererModel, type ViewerSite } from '../../view-model/input/inputModel'
import { fromPart } from '../../view-model/joints'
import { nextChange } from '../../view-model/nextChange'
import { dataRequirementsState } from '../../view-model/requirements'
import { isFirstPage, primaryPageId } from '../../view-model/site/site'
import { soon } from '../reports'
import { searchTags } from '../searchTags'
import { isTagManagerInCharge, type OwnerService } from './accounts'
import type { Fields, TrackOptions } from './adapter'
import { biChannel, channelsOfOwner, channelsOfPage } from './channels'
import { pageAddress } from './pageAddress'
import { accountOf, isSuppressed, type Visit, visitOf } from './visit'

export function track(site: ViewerSite, event: string, fields: Fields = {}, options: TrackOptions = {}): void {
  const visit = visitOf(site)
  visit.waiting.push({ event, fields, options })
  if (!visit.isHeld) tellWaiting(site, visit)
}

export function tellWaiting(site: ViewerSite, visit: Visit): void {
  if (!visit.hasListener) listen(site, visit)
  // Events wait until the tag manager has loaded its services, and are sent with the next one.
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

/** Lets the owner's code listen, and sends the waiting events when the visitor leaves early. */
function listen(site: ViewerSite, visit: Visit): void {
  visit.hasListener = true
  visit.window.addEventListener(
    'pagehide',
    () => {
      if (!visit.waiting.length) return
      tellAll(site, visit)
      // Back may restore this page, and more services may be there then.
      visit.isConnected = false
    },
    { capture: true },
  )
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

/**
 * Milliseconds between a new address and its report: the page's id, title and number follow later, and the new page is
 * drawn first.
 */
const SETTLING = 200
/** Milliseconds after which a page is reported even though the code for its title hasn't come. */
const LONGEST_WAIT = 3000
const pageTitle = fromPart(part => part.pageTitle)

export function reportPage(this: ViewerSite, address: string, returns = 0): void {
  const visit = visitOf(this)
  const page = `${returns} ${address}`
  if (page === visit.lastPage) return
  const isFirstVisit = !visit.wasOpen
  visit.wasOpen ||= !holdsSecret(address)
  visit.lastPage = page
  visit.told = undefined
  const pagePath = pathOf(address, this.$model.viewerModel?.externalBaseUrl ?? '')
  const send = once(() => {
    visit.told = { page: pagePath, heardBy: new Set() }
    reportToOwner.call(this)
    const { pageNumber } = this.$model.biAspect
    // The first page has its title from the server.
    const title = this.$read(pageTitle) ?? visit.window.document.title
    const fields = { pagePath, pageTitle: title, pageId: this.$read(primaryPageId), pageNumber }
    track(this, 'PageView', fields, { context: { isFirstVisit } })
  })
  const isServers = isFirstVisit && this.$read(isFirstPage)
  // `soon` also sends it if the visitor leaves earlier.
  const sendNow = soon(visit.window, isServers ? SETTLING : LONGEST_WAIT, send)
  if (!isServers) void titled(this).then(sendNow)
}

/**
 * Services read the document's title. The first change of pages is what asks for the code that writes it, and a blog's
 * post brings its own with its text. Nobody waits for that once the visitor goes on.
 */
async function titled(site: ViewerSite): Promise<void> {
  await delay(SETTLING)
  await site.$load(searchTags)
  if (!site.$read(dataRequirementsState)) await nextChange(site, comingOrGoing)
}
/** The second changes with each wish for a page. That for this one may still be on its way. */
const comingOrGoing = value($ => [$(dataRequirementsState), $(input('NavigationBaseAspect/prevPages'))])

/** The path after the site's own address. */
const pathOf = (address: string, base: string): string =>
  pageAddress(address.replace(base.replace(/\/$/, ''), '').replace(/^(?=[?#]|$)/, '/'))

/**
 * Reports the page to those of the owner's services that haven't heard of it: a visitor may allow some only while he is
 * there. A tag manager in charge gets it as an event instead.
 */
export function reportToOwner(this: ViewerSite): void {
  const { services, window, isEdited, told } = visitOf(this)
  if (!told || isEdited || isSuppressed(this) || this.$read(isTagManagerInCharge)) return
  const { page, heardBy } = told
  const newcomer = (name: OwnerService): string | undefined => {
    const id = heardBy.has(name) ? undefined : accountOf(this, name)
    if (id) heardBy.add(name)
    return id
  }
  const [id, managerId] = [newcomer('googleAnalytics'), newcomer('googleTagManager')]
  if (id) services.googleAnalytics.reportPage({ id, anonymizesVisitors: Boolean(window.ipAnonymization) }, page)
  if (managerId) services.googleTagManager.report(managerId, [{ event: 'Pageview', url: page }])
}
