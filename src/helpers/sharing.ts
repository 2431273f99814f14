// Sharing a post at an outside service or by mail, and the counts of shares and likes.
import { decoded, encoded, isExternalUrl } from './addresses/address'
import { countersService, shareServices } from './outsideServices'
import { isRecord, own, parseJson } from './records'

type ShareService = keyof typeof shareServices
export interface ShareRequest {
  service: ShareService
  url: string
  title?: string
  description?: string
  /** A whole address, or a file of the site's media. */
  imageUrl?: string
  /** Each begins with "#". */
  hashTags?: string
  /** Whether the address tells the page where its reader comes from. */
  addDeepLinkParam?: boolean
  /** The blog's entry in the site's table of applications. */
  storeId?: { datastoreId?: string | undefined }
  postId?: string
}

const entities: Readonly<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" }
const plainText = (text = ''): string =>
  encoded(text.replace(/&(amp|lt|gt|quot|#39);/g, (_, name: string) => entities[name]!))
/** The part after "#!" may be encoded already. */
const pageAddress = (url: string): string => {
  const [before, hashBang, ...rest] = url.split('#!')
  return encoded(hashBang === undefined ? url : [before, decoded(hashBang), ...rest].join('#!'))
}

interface Encoded {
  page: string
  title: string
  description: string
  image: string
  /** As they are written in a message of this service. */
  hashTags: string
}
const queries: Readonly<Record<ShareService, (share: Encoded) => string>> = {
  google: ({ page }) => `?url=${page}`,
  fancy: ({ page, title, image }) => `?ItemURL=${page}&Title=${title}&ImageURL=${image}`,
  pinterest: ({ page, title, image }) => `?url=${page}&media=${image}&description=${title}`,
  twitter: ({ page, title, hashTags }) => `?url=${page}&text=${title}${hashTags}`,
  facebook: ({ page, title, description }) => `?u=${page}&title=${title}&description=${description}`,
  whatsapp: ({ page, title }) => `?text=${title} - ${page}`,
  linkedin: ({ page, title }) => `?mini=true&url=${page}&title=${title}`,
  email: ({ title, description }) => `?&subject=${title}&body=${description}`,
}

function withReferrer(address: string, service: string): string {
  const [before = '', ...rest] = address.split('#')
  const sign = address.includes('?') ? '&' : '?'
  return [`${before}${sign}deeplink_referrer=socialB_${service}`, ...rest].join('#')
}

/** The address that shares the page. Undefined for an unknown service. */
export function shareAddress(request: ShareRequest, mediaAddress: (path: string) => string): string | undefined {
  const { service, url, title, description, imageUrl, hashTags, addDeepLinkParam } = request
  const place = own(shareServices, service)
  if (!place) return undefined
  const image = imageUrl && !isExternalUrl(imageUrl) ? mediaAddress(imageUrl) : imageUrl
  const address =
    place +
    queries[service]({
      page: pageAddress(url),
      title: plainText(title),
      description: plainText(description),
      image: encoded(image ?? ''),
      hashTags: hashTags ? ` ${hashTags.replaceAll('#', '%23')}${encoded('\n')}` : '',
    })
  return addDeepLinkParam ? withReferrer(address, service) : address
}

/** The window in which the visitor shares. It is opened without access to the page. */
export const shareWindow = {
  name: 'quvapps_share',
  features: 'width=635,height=346,scrollbars=no,status=no,toolbar=no,menubar=no,location=no',
} as const

// ---- Counts

export interface CounterChange {
  storeId: string | undefined
  postId: string | undefined
  counterType: string
  counterName?: string | undefined
  counterValue: number
}
const LONGEST_NAME = 1400
/** Asks for all counters of a post. The answer is a list of changes, each with its sum. */
export const countersAddress = (storeId: string, postId: string, base: string = countersService): string =>
  `${base}query-post/?${new URLSearchParams({ storeId, postId })}`
export const counterRequest = (change: CounterChange, base: string = countersService) => ({
  url: `${base}collector/`,
  options: {
    method: 'POST',
    mode: 'cors',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ ...change, counterName: change.counterName?.slice(0, LONGEST_NAME) }),
  } as const,
})

const LIKED = 'likedBlogPosts'
type Keeper = Pick<Window, 'localStorage'> | undefined
function likedIn(window: Keeper): Record<string, unknown> {
  try {
    const liked = parseJson(window?.localStorage.getItem(LIKED))
    return isRecord(liked) ? liked : {}
  } catch {
    // Browsers refuse the storage to some pages.
    return {}
  }
}
export const isLiked = (window: Keeper, postId: string): boolean => Boolean(own(likedIn(window), postId) ?? false)
/** Remembers that the visitor likes a post, or that he doesn't any more. */
export function toggleUserLike(window: Keeper, postId: string, wasLiked = isLiked(window, postId)): boolean {
  const isNowLiked = !wasLiked
  try {
    window?.localStorage.setItem(LIKED, JSON.stringify({ ...likedIn(window), [postId]: isNowLiked }))
  } catch {
    // Without a storage, the visitor's choice lasts as long as the page.
  }
  return isNowLiked
}
