// Starts iframes whose address stands in `data-src`. Those outside the window load when the visitor comes near.
import { safeFrameAddress } from '../helpers/addresses/safeAddress'
import { own } from '../helpers/records'
import type { ConsentPolicyManager } from '../page/globals'

export interface FrameSurroundings {
  document: Document
  isLazy: boolean
  /** The consent manager, whose policy is added to some addresses. */
  consent: ConsentPolicyManager | undefined
  /**
   * The application table, for pages drawn by the server. Their addresses have placeholders for data that differs for
   * each visitor.
   */
  applications: object | undefined
  /** Hears of each frame that starts. */
  tell?(frame: HTMLIFrameElement): void
}

const LONGEST_WAIT = 19_000
const CONSENT = '&consent-policy=%7B%7BconsentPolicy%7D%7D'
/** Iframes with consent banners must load at once, wherever they are. */
const asksForConsent = /cookie|GDPR|CCPA/i

function consentPart(consent: FrameSurroundings['consent']): string {
  const current = consent?.getCurrentConsentPolicy()
  if (!current || (current.defaultPolicy && Object.values(current.policy).every(Boolean))) return ''
  return `&consent-policy=${consent!._getConsentPolicyHeader()['consent-policy']}`
}

const fieldAt = (record: object, path: string): unknown =>
  path.split('.').reduce<unknown>((at, key) => own(at as Record<string, unknown> | undefined, key), record)

/** "${7.url}?instance=${7.instance}" names two fields of the application table. */
const fillGaps = (address: string, applications: object): string =>
  address.replace(/\$\{([^}]*)\}/g, (_, path: string) => String(fieldAt(applications, path) ?? ''))

export function frameAddress(
  text: string,
  { consent, applications }: Pick<FrameSurroundings, 'consent' | 'applications'>,
): string | undefined {
  const address = text.replace(CONSENT, () => consentPart(consent))
  return safeFrameAddress(applications ? fillGaps(address, applications) : address)
}

export function startFrames(frames: Iterable<HTMLIFrameElement>, surroundings: FrameSurroundings): void {
  const found = [...frames].flatMap(frame => {
    const address = frameAddress(frame.dataset['src']!, surroundings)
    if (!address) return []
    delete frame.dataset['src']
    return address === frame.getAttribute('src') ? [] : [[frame, address] as const]
  })
  if (found.length) startNear(new Map(found), surroundings)
}

/**
 * After Back, browsers load in a frame what it showed then. Another address would add an entry to the history, and the
 * way forward would be lost. A frame that is put into the page anew has no history.
 */
function openIn(frame: HTMLIFrameElement, address: string): void {
  const { parentNode, nextSibling } = frame
  frame.remove()
  frame.src = address
  parentNode?.insertBefore(frame, nextSibling)
}

/** Frames near the window start after the next paint. The others follow when the visitor comes near, or the page rests. */
function startNear(waiting: Map<HTMLIFrameElement, string>, { document, isLazy, tell }: FrameSurroundings): void {
  const start = (frames: Iterable<HTMLIFrameElement>): void => {
    for (const frame of frames) {
      const address = waiting.get(frame)
      if (address) {
        openIn(frame, address)
        tell?.(frame)
      }
      waiting.delete(frame)
      observer.unobserve(frame)
    }
    if (waiting.size) return
    observer.disconnect()
    clearTimeout(timer)
  }
  const startAll = (): void => start([...waiting.keys()])
  const observer = new IntersectionObserver(
    entries => {
      const near = entries.filter(isNeeded).map(({ target }) => target as HTMLIFrameElement)
      // This is called right before the browser paints.
      if (near.length) setTimeout(() => start(near.filter(frame => waiting.has(frame))))
    },
    { rootMargin: '50% 0px' },
  )
  const timer = setTimeout(startAll, LONGEST_WAIT)
  if (!isLazy) whenAtRest(startAll)
  for (const [frame, address] of waiting) {
    observer.observe(frame)
    if (isLazy) document.head.append(Object.assign(document.createElement('link'), { rel: 'prefetch', href: address }))
  }
}

/** Hidden frames have no size, and may be needed at once. */
const isNeeded = ({ target, isIntersecting, boundingClientRect: { width, height } }: IntersectionObserverEntry) =>
  isIntersecting ||
  width < 2 ||
  height < 2 ||
  asksForConsent.test(`${target.ariaLabel} ${(target as HTMLElement).title}`)

/** Once everything else has loaded, and the browser has nothing to do. */
function whenAtRest(act: () => void): void {
  const wait = (): void => void (window.requestIdleCallback ?? setTimeout)(act)
  if (document.readyState === 'complete') wait()
  else window.addEventListener('load', wait, { once: true })
}
