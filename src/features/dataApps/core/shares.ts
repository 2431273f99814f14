// Shares a post at an outside service, or by mail, and counts shares and likes.
import { openWindow } from '../../../helpers/addresses/safeAddress'
import { getMediaFullStaticUrl } from '../../../helpers/pictures'
import { isRecord } from '../../../helpers/records'
import {
  type CounterChange,
  counterRequest,
  countersAddress,
  type ShareRequest,
  shareAddress,
  shareWindow,
} from '../../../helpers/sharing'
import { currentPolicy, mayUseChannel } from '../../../helpers/visitor/consent'
import { windowObject } from '../../../view-model/input/browser'
import { serviceTopology, type ViewerSite } from '../../../view-model/input/inputModel'

/**
 * Serves as the default for replies and as the handler of failures, so fetch gets a function for
 * both.
 */
const ignored = (): void => {}
/** Nobody waits for the counts, and nobody hears of their failures. */
function request(site: ViewerSite, url: string, options: object, arrived: (reply: unknown) => void = ignored): void {
  const window = site.$read(windowObject) as Window | undefined
  // Without a window, or if the visitor's choices don't allow this channel, nothing is sent and
  // the callback is not called.
  if (window && mayUseChannel(currentPolicy(window), 'blogCounters')) {
    site.$call('fetch', url, options, 'json', arrived, ignored)
  }
}
export function count(site: ViewerSite, change: CounterChange): void {
  const { url, options } = counterRequest(change, site.$read(serviceTopology).blogCountersUrl)
  request(site, url, options)
}
/** Asks how often a post was liked. */
export function askForLikes(site: ViewerSite, storeId: string, postId: string, answer: (likes: number) => void): void {
  const url = countersAddress(storeId, postId, site.$read(serviceTopology).blogCountersUrl)
  request(site, url, {}, reply => {
    // A reply that is no list counts as an empty one. An entry of type "likes" with the value "7"
    // answers 7, while a missing entry or a value that is no number answers 0.
    const likes = (Array.isArray(reply) ? reply : []).find(one => isRecord(one) && one['counterType'] === 'likes')
    answer(Number(likes?.counterValue) || 0)
  })
}

export function share(site: ViewerSite, request: ShareRequest): void {
  const { mediaRootUrl, staticMediaUrl } = site.$read(serviceTopology)
  const address = shareAddress(request, path => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path))
  const window = site.$read(windowObject)
  // A service without an address ends here, before anything is counted or opened.
  if (!address || !window) return
  // A mail goes through the page's own location and returns early, so it is neither counted nor
  // given a window.
  if (request.service === 'email') return void (window.location.href = address)
  const { service, storeId, postId } = request
  // The count is sent without waiting for its reply. The window must open during the visitor's
  // click, or browsers may block it.
  count(site, { storeId: storeId?.datastoreId, postId, counterType: 'shares', counterName: service, counterValue: 1 })
  openWindow(window, address, shareWindow.name, shareWindow.features)
}
