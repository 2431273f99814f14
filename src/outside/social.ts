// What buttons of external packages do with other services: share a page, count likes, upload a visitor's file, or load
// a service's script.
import { scripts } from '../features/outsideScripts/descriptions'
import { encoded, isExternalUrl, setUrlParams } from '../helpers/addresses/address'
import {
  countersService,
  outsideScripts,
  shareServices,
  shorteningService,
  uploadService,
} from '../helpers/outsideServices'
import { own, parseJson } from '../helpers/records'
import { visitorLanguage } from '../helpers/visitor/visitorLanguage'
import type { ParsedUrl } from '../page/records'

type Callback = (answer?: any) => unknown
const nothing = (): void => {}

/** Sends a request and gives its JSON answer to one of the callbacks. */
async function ask(
  address: string,
  options: RequestInit,
  onSuccess: Callback = nothing,
  onError: Callback = nothing,
): Promise<void> {
  try {
    const response = await fetch(address, options)
    const text = await response.text()
    const answer = parseJson(text)
    if (response.ok && answer !== undefined) onSuccess(answer)
    else onError(answer)
  } catch {
    onError()
  }
}
const asJson = (body: unknown): RequestInit => ({
  method: 'POST',
  headers: { 'content-type': 'application/json' },
  body: JSON.stringify(body),
})

// ---- Sharing

interface ShareRequest {
  service: string
  url: string
  title?: string
  description?: string
  imageUrl?: string
  hashTags?: string
  addDeepLinkParam?: boolean
  storeId?: Store
  postId?: string
}
interface SiteApi {
  openPopup(address: string, name: string, features: string): unknown
  getSiteData(): { getMediaFullStaticUrl(path: string): string }
}

const entities: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" }
const plain = (text = ''): string => text.replace(/&(amp|lt|gt|quot|#39);/g, (_, name: string) => entities[name]!)
/** In the older address format, the part that names the page may be encoded already. */
function pageAddress(url: string): string {
  const [place = '', page, ...more] = url.split('#!')
  return page === undefined ? url : [place, decodeURIComponent(page), ...more].join('#!')
}

function shareAddress(request: ShareRequest, site: SiteApi): string | undefined {
  const place = own(shareServices, request.service) as string | undefined
  const { imageUrl: picture = '', hashTags } = request
  const [url, title, description] = [pageAddress(request.url), plain(request.title), plain(request.description)]
  const image = !picture || isExternalUrl(picture) ? picture : site.getSiteData().getMediaFullStaticUrl(picture)
  const queries: Record<string, Record<string, string>> = {
    google: { url },
    fancy: { ItemURL: url, Title: title, ImageURL: image },
    pinterest: { url, media: image, description: title },
    twitter: { url, text: `${title}${hashTags ? ` ${hashTags}` : ''}\n` },
    facebook: { u: url, title, description },
    whatsapp: { text: `${title} - ${url}` },
    linkedin: { mini: 'true', url, title },
    email: { subject: title, body: description },
  }
  const query = own(queries, request.service)
  if (!place || !query) return undefined
  const pairs = Object.entries(query).map(([name, value]) => `${name}=${encoded(value)}`)
  return `${place}?${pairs.join('&')}`
}

export const socialShareHandler = {
  handleShareRequest(site: SiteApi, request: ShareRequest, isUncounted = false): void {
    const { service, addDeepLinkParam, storeId, postId = '' } = request
    const place = shareAddress(request, site)
    if (!place) return
    const address = addDeepLinkParam ? `${place}&deeplink_referrer=socialB_${service}` : place
    if (service === 'email') return void (window.location.href = address)
    if (!isUncounted) socialCounterDatabaseAPI.updateCounter('shares', service, 1, storeId, postId)
    site.openPopup(
      address,
      'quvapps_share',
      'width=635,height=346,scrollbars=no,status=no,toolbar=no,menubar=no,location=no',
    )
  },
  /** Without a service for it, the address stays as it is. */
  shortenURL(longUrl: string, timeout: number, onSuccess: Callback, onError?: Callback): void {
    const { address, key } = shorteningService
    if (!address) return void onSuccess(longUrl)
    const signal = timeout ? { signal: AbortSignal.timeout(timeout) } : {}
    void ask(setUrlParams(address, { key }), { ...asJson({ longUrl }), ...signal }, ({ id }) => onSuccess(id), onError)
  },
}

interface Visitor {
  cookie?: string
  currentUrl?: ParsedUrl
  userLanguage?: string
}
export const externalScriptRegistery = {
  getScriptDescription(name: string, { cookie: cookies, currentUrl, userLanguage }: Visitor): object | undefined {
    const language = visitorLanguage({ cookies, currentUrl, userLanguage, navigator } as Parameters<
      typeof visitorLanguage
    >[0])
    return own(scripts, name)?.(script => outsideScripts[script], language, window)
  },
}

// ---- Counters of posts

interface Store {
  datastoreId?: string
}
const LIKED = 'likedBlogPosts'
const LONGEST_NAME = 1400

export const socialCounterDatabaseAPI = {
  getAllCountersForPost: (storeId: string, postId: string, onSuccess?: Callback, onError?: Callback): void =>
    void ask(setUrlParams(`${countersService}query-post/`, { storeId, postId }), {}, onSuccess, onError),
  updateCounter(
    counterType: string,
    counterName: string | undefined,
    counterValue: unknown,
    store: Store | undefined,
    postId: string,
    onSuccess?: Callback,
    onError?: Callback,
  ): void {
    if (counterType === 'likes') socialCounterDatabaseAPI.toggleUserLike(postId)
    const name = counterName && { counterName: counterName.slice(0, LONGEST_NAME) }
    const change = { storeId: store?.datastoreId, postId, counterType, ...name, counterValue }
    void ask(`${countersService}collector/`, asJson(change), onSuccess, onError)
  },
  /** The visitor's own likes stay in his browser. */
  toggleUserLike(postId: string): void {
    try {
      const liked = (parseJson(localStorage.getItem(LIKED) ?? '{}') ?? {}) as Record<string, boolean>
      const isLiked = Object.hasOwn(liked, postId) && liked[postId] !== false
      localStorage.setItem(LIKED, JSON.stringify({ ...liked, [postId]: !isLiked }))
    } catch {
      // In sandboxed frames there is no storage.
    }
  },
  updateCategoryTagSearchesCounter: (counterType: string, counterName: string, counterValue: unknown): void =>
    socialCounterDatabaseAPI.updateCounter(counterType, counterName, counterValue, undefined, ''),
}

// ---- Files of visitors

interface Upload {
  file: File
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
const waiting: Upload[] = []
let isUploading = false

/** Uploads one file after the other. After a failure, the others wait for the next one that is added. */
function uploadNext(): void {
  const upload = waiting.shift()
  isUploading = upload !== undefined
  if (!upload) return
  const { file, authToken = '', fileType, uploadCompleteCB, uploadFailedCB } = upload
  const media_type = own(mediaTypes, fileType) ?? ''
  const fail: Callback = answer => {
    isUploading = false
    uploadFailedCB(answer ?? { error_code: -1, error_description: 'Unknown Error' })
  }
  const send: Callback = ({ upload_token, upload_url }) => {
    const body = new FormData()
    for (const [name, value] of Object.entries({ upload_token, media_type, file, parent_folder_id: 'visitor-uploads' }))
      body.append(name, value)
    const done: Callback = answer => {
      const isLast = !waiting.length
      if (isLast) isUploading = false
      uploadCompleteCB(answer)
      if (!isLast) uploadNext()
    }
    void ask(upload_url, { method: 'POST', body }, done, fail)
  }
  const place = setUrlParams(uploadService, { media_type, file_name: file.name, mime_type: file.type })
  void ask(place, { headers: { authorization: authToken, accept: 'application/json' } }, send, fail)
}
export const fileUploadManager = {
  uploadFile(upload: Upload): void {
    if (!upload.authToken) throw new Error('No upload authorization token given!')
    waiting.push(upload)
    if (!isUploading) uploadNext()
  },
}
