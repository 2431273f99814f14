// Sets the addresses of iframes after the page was laid out. Those outside the window load when the visitor comes near.
import { safeFrameAddress } from '../../helpers/addresses/safeAddress'
import { own } from '../../helpers/records'
import type { ConsentPolicyManager } from '../../page/globals'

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
function fillGaps(address: string, applications: object): string {
  const names = [...address.matchAll(/\$\{([^}]*)\}/g)].map(([, name]) => name!)
  if (!names.length) return address
  const [base = '', value = ''] = names.map(name => String(fieldAt(applications, name) ?? ''))
  const query = address.slice(address.indexOf('?') + 1)
  return `${base}?${names[1] === undefined ? query : query.replace(`\${${names[1]}}`, () => value)}`
}

export function frameAddress(
  text: string,
  { consent, applications }: Omit<FrameSurroundings, 'document' | 'isLazy'>,
): string | undefined {
  const address = text.replace(CONSENT, () => consentPart(consent))
  return safeFrameAddress(applications ? fillGaps(address, applications) : address)
}

export function startFrames(frames: Iterable<HTMLIFrameElement>, surroundings: FrameSurroundings): void {
  const { document, isLazy } = surroundings
  const found = [...frames].flatMap(frame => {
    const address = frameAddress(frame.dataset['src']!, surroundings)
    if (!address) return []
    delete frame.dataset['src']
    return address === frame.getAttribute('src') ? [] : [[frame, address] as const]
  })
  if (!found.length) return
  if (isLazy && 'IntersectionObserver' in window) startNear(new Map(found), document)
  else setTimeout(() => found.forEach(([frame, address]) => (frame.src = address)))
}

function startNear(waiting: Map<HTMLIFrameElement, string>, document: Document): void {
  const start = (frame: HTMLIFrameElement): void => {
    frame.src = waiting.get(frame) ?? frame.src
    waiting.delete(frame)
    observer.unobserve(frame)
    if (waiting.size) return
    observer.disconnect()
    clearTimeout(timer)
  }
  const observer = new IntersectionObserver(
    entries => {
      for (const {
        target,
        isIntersecting,
        boundingClientRect: { width, height },
      } of entries) {
        const frame = target as HTMLIFrameElement
        const isNeeded =
          isIntersecting || width < 2 || height < 2 || asksForConsent.test(`${frame.ariaLabel} ${frame.title}`)
        if (isNeeded && waiting.has(frame)) start(frame)
      }
    },
    { rootMargin: '50% 0px' },
  )
  const timer = setTimeout(() => [...waiting.keys()].forEach(start), LONGEST_WAIT)
  for (const [frame, address] of waiting) {
    observer.observe(frame)
    document.head.append(Object.assign(document.createElement('link'), { rel: 'prefetch', href: address }))
  }
}
