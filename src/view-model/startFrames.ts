// Sets the addresses of iframes after the page was laid out. Those outside the window load when the visitor comes near.
import { encoded } from '../helpers/addresses/address'
import { safeFrameAddress } from '../helpers/addresses/safeAddress'
import { own } from '../helpers/records'
import type { ConsentPolicyManager } from '../page/globals'
import { windowObject } from './input/browser'
import { isOpen } from './input/experiments'
import { input, type ViewerSite } from './input/inputModel'
import { applications } from './site/applications'
import { isPreview } from './site/site'

interface Surroundings {
  document: Document
  isLazy: boolean
  /** The consent manager, whose policy is added to some addresses. */
  consent: ConsentPolicyManager | undefined
  /** The id of this page view, and what all programs on the page share. Only the browser knows them. */
  vsi: string | undefined
  commonConfig: object | undefined
  /**
   * The application table, for pages drawn by the server. Their addresses have placeholders for data that differs for
   * each visitor.
   */
  applications: object | undefined
}

const LONGEST_WAIT = 19_000
/** "&consent-policy={{consentPolicy}}" leaves room for what is known only now. */
const room = /&([\w-]+)=%7B%7B(\w+)%7D%7D/g
/** Iframes with consent banners must load at once, wherever they are. */
const asksForConsent = /cookie|GDPR|CCPA/i

/** Empty where the visitor allows everything. */
function consentText(consent: Surroundings['consent']): string {
  const current = consent?.getCurrentConsentPolicy()
  if (!current || (current.defaultPolicy && Object.values(current.policy).every(Boolean))) return ''
  return consent!._getConsentPolicyHeader()['consent-policy']
}

const fieldAt = (record: object, path: string): unknown =>
  path.split('.').reduce<unknown>((at, key) => own(at as Record<string, unknown> | undefined, key), record)

/** "${7.url}?instance=${7.instance}" names two fields of the application table. */
const fillGaps = (address: string, applications: object): string =>
  address.replace(/\$\{([^}]*)\}/g, (_, path: string) => String(fieldAt(applications, path) ?? ''))

export function frameAddress(
  text: string,
  { consent, vsi = '', commonConfig = {}, applications }: Omit<Surroundings, 'document' | 'isLazy'>,
): string | undefined {
  const known = {
    consentPolicy: consentText(consent),
    vsi: encoded(vsi),
    commonConfig: encoded(JSON.stringify(commonConfig)),
  }
  const address = text.replace(room, (whole, name: string, fact: string) => {
    const value = own<string>(known, fact)
    return value === undefined ? whole : value && `&${name}=${value}`
  })
  return safeFrameAddress(applications ? fillGaps(address, applications) : address)
}

const surroundingsOf = ({ $read }: ViewerSite, document: Document): Surroundings => ({
  document,
  isLazy: Boolean($read(isOpen, 'bv_lazyTPAs')) && !$read(isPreview),
  consent: ($read(windowObject) as Window | undefined)?.consentPolicyManager,
  vsi: $read(input('quvBiSession'))?.viewerSessionId,
  commonConfig: $read(input('commonConfig')),
  applications: $read(input('ssrModel')).isClientAfterSSR ? $read(applications) : undefined,
})

/** Starts the iframes that `waiting` finds. What is reported of their start stands in their data. */
export function startFrames(site: ViewerSite, document: Document, waiting: string): void {
  const surroundings = surroundingsOf(site, document)
  const found = [...document.querySelectorAll<HTMLIFrameElement>(waiting)].flatMap(frame => {
    const address = frameAddress(frame.dataset['src']!, surroundings)
    if (!address) return []
    if (surroundings.applications && frame.dataset['src']!.includes('${')) frame.dataset['hadGaps'] = 'true'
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
  delete frame.dataset['next']
  frame.src = address
  parentNode?.insertBefore(frame, nextSibling)
}

/** Frames near the window start after the next paint. The others follow when the visitor comes near, or the page rests. */
function startNear(waiting: Map<HTMLIFrameElement, string>, { document, isLazy }: Surroundings): void {
  const start = (frames: Iterable<HTMLIFrameElement>): void => {
    for (const frame of frames) {
      const address = waiting.get(frame)
      if (address) openIn(frame, address)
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
      for (const entry of entries) if (!isNeeded(entry)) entry.target.setAttribute('data-has-waited', 'true')
      // This is called right before the browser paints.
      if (near.length) setTimeout(() => start(near.filter(frame => waiting.has(frame))))
    },
    { rootMargin: '50% 0px' },
  )
  const timer = setTimeout(startAll, LONGEST_WAIT)
  if (!isLazy) whenAtRest(startAll)
  for (const [frame, address] of waiting) {
    // So the frame's component, which may come later, knows where it will lead.
    frame.dataset['next'] = address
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
