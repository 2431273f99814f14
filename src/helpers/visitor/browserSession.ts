// The cookie with the browser session: an id that joins the reports of a visitor's pages and of the frames in them.
import { parseCookieString } from './cookies'

const COOKIE = 'bSession'
const DURATION = 30 * 60_000

type CookieJar = Pick<Document, 'cookie' | 'URL'>

/** In a sandboxed frame, access to cookies throws. The session lasts as long as the page then. */
export function readSession(document: CookieJar): string | undefined {
  try {
    return parseCookieString(document.cookie)[COOKIE]
  } catch {
    return undefined
  }
}

/** Keeps the session for half an hour, but not over midnight, and returns when it ends. Without an id it is removed. */
export function writeSession(document: CookieJar, id: string | null | undefined): number {
  const end = id ? Math.min(Date.now() + DURATION, new Date().setHours(24, 0, 0, 0)) : 0
  // By plain http, browsers drop cookies that ask for a secure connection, and each page would start a session.
  const sharing = /^http:/.test(document.URL) ? '' : '; SameSite=None; Secure'
  try {
    document.cookie = `${COOKIE}=${id ?? ''}; expires=${new Date(end).toUTCString()}; path=/${sharing}`
  } catch {
    // See above.
  }
  return end
}
