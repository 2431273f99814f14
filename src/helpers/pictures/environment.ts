// Finds out which kinds of WebP pictures the visitor's browser can show. They are smaller than JPEG and PNG.
import { once } from 'es-toolkit'
import { detectBrowser } from '../visitor/browser'

type WebpSupport = Readonly<Record<'lossy' | 'lossless' | 'alpha' | 'animation', boolean>>

/** Only on a server that names the browser for which it builds addresses. */
let named: WebpSupport | undefined

/** Sets the browser for which a server builds addresses from now on. */
export function populateGlobalFeatureSupport(userAgent = ''): void {
  if (import.meta.env.SSR && userAgent) named = webpSupportOf(userAgent)
}

export function webpSupportOf(userAgent: string): WebpSupport {
  const { os, browser } = detectBrowser(userAgent)
  const webkit = /AppleWebKit\/([\d.]+)/.exec(userAgent)?.[1]
  const isSince = (first: number, version = browser.version) => Number.parseFloat(version ?? '') >= first

  const isOther = (browser.edge && isSince(18)) || (browser.firefox && !webkit && isSince(65))
  const isDesktopChrome = browser.chrome && !os.phone && !os.tablet
  const isAndroidChrome = browser.chrome && os.android && isSince(25)
  const isOldAndroid = os.android && webkit && !isSince(535, webkit)

  const isNew = isOther || isAndroidChrome
  const isFull = Boolean(isNew || (isDesktopChrome && isSince(23)) || (isOldAndroid && isSince(4.2, os.version)))
  return {
    lossy: Boolean(isNew || (isDesktopChrome && isSince(17)) || (isOldAndroid && isSince(4, os.version))),
    lossless: isFull,
    alpha: isFull,
    animation: Boolean(isOther || (browser.chrome && !os.ios && isSince(32))),
  }
}

/**
 * Browsers that can run our code know WebP, so the pages that the server draws for them have it too. Only Safari 15 lacks
 * it on an older macOS. It has no container queries, and unlike phones with the same Safari, no touch screen.
 */
const isKnown = once(
  (): boolean => import.meta.env.SSR || navigator.maxTouchPoints > 0 || CSS.supports('container-type', 'size'),
)

/**
 * Whether the browser shows a picture as WebP. Photos need lossy WebP, pictures with transparent parts lossless WebP
 * with alpha.
 */
export function isWebpShown(type: 'jpg' | 'png'): boolean {
  if (!import.meta.env.SSR || !named) return isKnown()
  return type === 'jpg' ? named.lossy : named.lossless && named.alpha
}
