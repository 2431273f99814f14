// What buttons of external packages do with other services: share a page, count likes, upload a visitor's file, or load
// a service's script.
import { scripts } from '../features/outsideScripts/descriptions'
import { setUrlParams } from '../helpers/addresses/address'
import { outsideScripts, shorteningService, uploadService } from '../helpers/outsideServices'
import { own, parseJson } from '../helpers/records'
import {
  counterRequest,
  countersAddress,
  type ShareRequest,
  shareAddress,
  shareWindow,
  toggleUserLike,
} from '../helpers/sharing'
import { currentPolicy, mayUseChannel } from '../helpers/visitor/consent'
import { visitorLanguage } from '../helpers/visitor/visitorLanguage'
import type { ParsedUrl } from '../page/records'
import { suvaroLogger } from './logging/suvaroLogger'

type Callback = (answer?: any) => unknown
const nothing = (): void => {}

/** Sends a request and gives its JSON answer to one of the callbacks. */
async function ask(
  address: string,
  options: RequestInit,
  onSuccess = nothing as Callback,
  onError = nothing as Callback,
) {
  // fetch also resolves when the server refuses, so the status is kept next to the body. That lets
  // a refusal hand its error details to onError, while a broken connection leaves nothing to hand
  // over.
  const answer = await fetch(address, options)
    .then(async response => ({ isOk: response.ok, body: parseJson(await response.text()) }))
    // The connection can also break while the text arrives.
    .catch(() => undefined)
  // A body of null still counts as success; undefined does not. The callbacks run after the catch,
  // so an error thrown by onSuccess does not lead to onError.
  if (answer?.isOk && answer.body !== undefined) onSuccess(answer.body)
  else onError(answer?.body)
}

// ---- Sharing

interface SiteApi {
  openPopup(address: string, name: string, features: string): unknown
  getSiteData(): { getMediaFullStaticUrl(path: string): string }
}
export const socialShareHandler = {
  handleShareRequest(site: SiteApi, request: ShareRequest, isUncounted = false): void {
    const { service, storeId, postId } = request
    const address = shareAddress(request, path => site.getSiteData().getMediaFullStaticUrl(path))
    // Nothing is counted or opened for a request that yields no address.
    if (!address) return
    // Mail replaces the address of the window instead of opening a popup, and it returns before
    // the counter.
    if (service === 'email') return void (window.location.href = address)
    // The counter is not waited for, so a slow or failed count does not hold up the popup.
    if (!isUncounted) socialCounterDatabaseAPI.updateCounter('shares', service, 1, storeId, postId)
    // The service must not be able to change the page that opens it.
    site.openPopup(address, shareWindow.name, `${shareWindow.features},noopener`)
  },
  /** Without a service for it, the address stays as it is. */
  shortenURL(longUrl: string, timeout: number, onSuccess: Callback, onError?: Callback): void {
    const { address, key } = shorteningService
    if (!address) return void onSuccess(longUrl)
    const headers = { 'content-type': 'application/json' }
    // A timeout of 0 sets no limit, and neither does a browser without AbortSignal.timeout. When
    // the limit passes, fetch rejects and onError is called without an answer.
    const signal = timeout ? { signal: AbortSignal.timeout?.(timeout) } : {}
    const options = { method: 'POST', headers, body: JSON.stringify({ longUrl }), ...signal }
    void ask(setUrlParams(address, { key }), options, ({ id }) => onSuccess(id), onError)
  },
}

interface Visitor {
  cookie?: string
  currentUrl?: ParsedUrl
  userLanguage?: string
}
export const externalScriptRegistery = {
  getScriptDescription(name: string, { cookie: cookies, currentUrl, userLanguage }: Visitor): object | undefined {
    const visitor = { cookies, currentUrl, userLanguage, navigator } as Parameters<typeof visitorLanguage>[0]
    // Looks only at entries of the table itself, so a name like 'constructor' gives undefined. A
    // found entry is a function that builds the description from the script lookup, the language
    // and the window.
    return own(scripts, name)?.(script => outsideScripts[script], visitorLanguage(visitor), window)
  },
}

// ---- Counters of posts

const mayCount = (): boolean =>
  mayUseChannel(currentPolicy(window as Pick<Window, 'consentPolicyManager'>), 'blogCounters')
export const socialCounterDatabaseAPI = {
  getAllCountersForPost(storeId: string, postId: string, onSuccess?: Callback, onError?: Callback): void {
    // Without consent no request is made, and onError is called at once, without an argument.
    if (mayCount()) void ask(countersAddress(storeId, postId), {}, onSuccess, onError)
    else onError?.()
  },
  updateCounter(
    counterType: string,
    counterName: string | undefined,
    counterValue: number,
    store: { datastoreId?: string | undefined } | undefined,
    postId: string | undefined,
    onSuccess?: Callback,
    onError?: Callback,
  ): void {
    // Runs before consent is checked, so also when no request goes out afterwards.
    if (counterType === 'likes' && postId) toggleUserLike(window, postId)
    const change = { storeId: store?.datastoreId, postId, counterType, counterName, counterValue }
    const { url, options } = counterRequest(change)
    if (mayCount()) void ask(url, options, onSuccess, onError)
    else onError?.()
  },
  toggleUserLike: (postId: string): boolean => toggleUserLike(window, postId),
  /** Such counters belong to the whole blog, so they name no post. */
  updateCategoryTagSearchesCounter: (counterType: string, counterName: string, counterValue: number): void =>
    socialCounterDatabaseAPI.updateCounter(counterType, counterName, counterValue, undefined, undefined),
}

// ---- Files of visitors

interface Upload {
  file: File
  /**
   * Optional in the type only: uploadFile throws without it.
   */
  authToken?: string
  fileType: string
  uploadCompleteCB: Callback
  uploadFailedCB: Callback
}
const mediaTypes: Readonly<Record<string, string>> = {
  Image: 'picture',
  Document: 'document',
  Video: 'video',
  Audio: 'music',
  Archive: 'archive',
}
const interactions = suvaroLogger.INTERACTIONS.USER_FILE_UPLOAD
const unknownError = { error_code: -1, error_description: 'Unknown Error' }
/**
 * Files that have not been begun. The one being uploaded has already been taken out.
 */
const waiting: Upload[] = []
/**
 * Stays true from the first file until uploadNext finds the queue empty, also while callbacks run.
 * This keeps two chains of uploads from running side by side.
 */
let isUploading = false

/** Uploads one file after the other. A failure is told to those who wait for that file, and the others go on. */
function uploadNext(): void {
  const upload = waiting.shift()
  isUploading = upload !== undefined
  // The end is logged when the queue has run dry, not after each file.
  if (!upload) return suvaroLogger.interactionEnded(interactions.END)
  const { file, authToken = '', fileType, uploadCompleteCB, uploadFailedCB } = upload
  const media_type = own(mediaTypes, fileType) ?? ''
  // Wraps a last callback so that the next file starts even if that callback throws. A file added
  // inside the callback is only queued, because isUploading is still true, and is then picked up
  // here. Each path of an upload must end in one such wrapper, or the queue stands still.
  const end =
    (callback: Callback): Callback =>
    answer => {
      try {
        callback(answer)
      } finally {
        uploadNext()
      }
    }
  // An answer of the service, such as an error_code of -7, is passed on as it is; the general
  // error only replaces a missing one.
  const fail = end(answer => uploadFailedCB(answer ?? unknownError))
  // Second step, called with the answer to the first request. It is not wrapped in end, because
  // the upload is not over yet.
  const send: Callback = (place?: { upload_token?: string; upload_url?: string } | null) => {
    const { upload_token = '', upload_url } = place ?? {}
    if (!upload_url) return fail()
    const body = new FormData()
    const fields = { upload_token, media_type, file, parent_folder_id: 'visitor-uploads' }
    for (const [name, value] of Object.entries(fields)) body.append(name, value)
    // No content-type is set, since fetch has to write the multipart boundary itself. The
    // authorization stays with the first request as well.
    void ask(upload_url, { method: 'POST', body }, end(uploadCompleteCB), fail)
  }
  // First step: asks where the file may go. Only its name and type are sent here.
  const address = setUrlParams(uploadService, { media_type, file_name: file.name, mime_type: file.type })
  const headers = { authorization: authToken, accept: 'application/json', 'content-type': 'application/json' }
  void ask(address, { headers }, send, fail)
}
export const fileUploadManager = {
  uploadFile(upload: Upload): void {
    suvaroLogger.interactionStarted(interactions.START)
    // Thrown to the caller before the file is queued, so neither callback is called.
    if (!upload.authToken) throw new Error('No upload authorization token given!')
    waiting.push(upload)
    // If a file is under way, its ending callback will reach this one.
    if (!isUploading) uploadNext()
  },
}
