// Checks addresses that come from outside, so that none of them can run a script.
import { toUrl } from './address'

/** Browsers skip these signs inside a scheme. */
const ignored = /[\u0000-\u0020\u007f-\u009f\u00ad\u200b-\u200f\u2028-\u202f\u2060\ufeff]/g
/** They run in the page, or show somebody's file as one. All others lead to pages, or start programs as "sms:" does. */
const refused = ['javascript:', 'vbscript:', 'data:', 'blob:', 'file:', 'filesystem:']
/** The `href` of links to popups. It leads nowhere by itself. */
export const POPUP_HREF = 'javascript:void()'

/**
 * For links and windows: the address, or `undefined` if it could run a script. Relative addresses are safe. Owners write
 * "www.example.com" for a site, which would be a page of this one. What the page itself loads or shows needs `schemes`:
 * only those may pass then.
 */
export function safeAddress(address: string | undefined | null, schemes?: readonly string[]): string | undefined {
  if (!address) return undefined
  const scheme = /^([a-z][a-z0-9+.-]*:)/i.exec(address.replace(ignored, ''))?.[1]?.toLowerCase()
  const isSafe = !scheme || (schemes ? schemes.includes(scheme) : !refused.includes(scheme))
  return isSafe || address === POPUP_HREF ? address.replace(/^www\./i, 'http://$&') : undefined
}

/** For frames: the address if it is a web page or a page that our own scripts made ("blob:"), else `undefined`. */
export const safeFrameAddress = (address: string | undefined | null): string | undefined =>
  address === POPUP_HREF ? undefined : safeAddress(address, ['http:', 'https:', 'blob:'])

/** Whether following a link opens another window. */
export const opensWindow = (target: string | undefined | null): boolean =>
  Boolean(target) && !/^_(?:self|parent|top)$/i.test(target!)

/** Opens a safe address. Pages of others are opened without `opener`, or they could replace our page by another one. */
export function openWindow(window: Window, address: string, target = '_blank', features = ''): Window | null {
  const safe = safeAddress(address)
  if (safe === undefined) return null
  const isOurs = toUrl(safe, window.location?.href)?.origin === window.location?.origin
  return window.open(
    safe,
    target,
    isOurs || !opensWindow(target) ? features : [...features.split(',').filter(Boolean), 'noopener'].join(),
  )
}

/** Opens a safe address in place of this page, also in the history: a redirect would catch the visitor who goes back. */
export function redirectTo({ location }: Window, address: string): void {
  const safe = safeAddress(address)
  if (safe !== undefined) location.replace(safe)
}
