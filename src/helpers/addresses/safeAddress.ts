// Where an address from outside may lead.
import { toUrl } from './address'

/** Browsers skip these signs inside a scheme. */
const ignored = /[\u0000-\u0020\u007f-\u009f\u00ad\u200b-\u200f\u2028-\u202f\u2060\ufeff]/g
const linkSchemes = ['http:', 'https:', 'mailto:', 'tel:']
/** Marks a link to a popup. It leads nowhere by itself. */
export const POPUP_HREF = 'javascript:void()'

/** The address, or nothing when it could run a script: for links, windows and popups. Relative addresses pass. */
export function safeAddress(
  address: string | undefined | null,
  schemes: readonly string[] = linkSchemes,
): string | undefined {
  if (!address) return undefined
  const scheme = /^([a-z][a-z0-9+.-]*:)/i.exec(address.replace(ignored, ''))?.[1]
  return !scheme || schemes.includes(scheme.toLowerCase()) || address === POPUP_HREF ? address : undefined
}

/** The same for frames: only pages, and those that a script of ours has made. */
export const safeFrameAddress = (address: string | undefined | null): string | undefined =>
  address === POPUP_HREF ? undefined : safeAddress(address, ['http:', 'https:', 'blob:'])

/** Whether following a link opens another window. */
export const opensWindow = (target: string | undefined | null): boolean => Boolean(target) && !/^_(?:self|parent|top)$/i.test(target!)

/** Opens a safe address. A foreign page gets no hold on ours: it could lead it elsewhere while nobody looks. */
export function openWindow(window: Window, address: string, target = '_blank', features = ''): Window | null {
  const safe = safeAddress(address)
  if (safe === undefined) return null
  const isOurs = toUrl(safe, window.location?.href)?.origin === window.location?.origin
  return window.open(safe, target, isOurs || !opensWindow(target) ? features : [...features.split(',').filter(Boolean), 'noopener'].join())
}

type Message = Pick<MessageEvent, 'source' | 'origin'>
type Frame = Pick<HTMLIFrameElement, 'contentWindow' | 'src'>

/** A message counts only from the window and the origin of the frame that it names. */
export function fromFrame(event: Message, frame: Frame | null | undefined): boolean {
  if (!frame?.contentWindow) return false
  return event.source === frame.contentWindow && event.origin === toUrl(frame.src)?.origin
}
