// The visitor: signed in to the hosting service or not, and in which language.
import type { ParsedUrl } from '../page/records'
import { deleteCookie, parseCookieString } from './cookies'

/**
 * Codes must stay two lower-case letters, because visitorLanguage cuts what it finds to that form
 * before it looks here.
 */
export const viewerLanguages: readonly string[] = 'de en es fr it ja ko pl ru nl tr sv pt no da hi zh cs th'.split(' ')

const IDENTITY_COOKIE = 'quvClient'
/**
 * The order is the cookie's format: values carry no names and are matched by position.
 */
const identityFields = [
  'userName',
  'email',
  'mailStatus',
  'permissions',
  'isSessionNew',
  'isSessionValid',
  'userID',
] as const
type Identity = Record<(typeof identityFields)[number], string>

export function visitorIdentity(cookies: string | undefined): Identity | undefined {
  const text = parseCookieString(cookies)[IDENTITY_COOKIE]
  if (text === undefined) return undefined
  // "ann|a@b" gives userName "ann", email "a@b" and an empty text for the five others; values past
  // the seventh are dropped.
  const values = text.split('|')
  return Object.fromEntries(identityFields.map((field, index) => [field, values[index] ?? ''])) as Identity
}
export const isSessionValid = (cookies: string | undefined): boolean => visitorIdentity(cookies) !== undefined

/** Tells whether it worked. Whoever keeps the cookie text must read it anew. */
export const logout = (document: Pick<Document, 'cookie' | 'location'>): boolean =>
  deleteCookie(document, IDENTITY_COOKIE, document.location.hostname)

interface LanguageSources {
  cookies?: string | undefined
  currentUrl: Pick<ParsedUrl, 'host' | 'query'>
  navigator?: Pick<Navigator, 'languages' | 'language'> | undefined
  userLanguage?: string | undefined
}

/** The first source that names a language of ours; English where none does. */
export function visitorLanguage({ cookies, currentUrl, navigator, userLanguage }: LanguageSources): string {
  // Splitting a text gives at least one part, so the assertion holds even for an empty host.
  const label = currentUrl.host.split('.')[0]!
  // "go.example.com" is no language.
  const ofHost = label.length === 2 && isViewerLanguage(label) ? label : undefined
  // `||` and not `??`, so that an empty `?lang=` falls through to the host and then to the cookie.
  const chosen = currentUrl.query['lang'] || ofHost || parseCookieString(cookies)['quvLanguage']
  const wanted = chosen || navigator?.languages?.[0] || navigator?.language || userLanguage
  // Region and case are cut away, so "de-AT" and "DE" both become "de". With no source at all the
  // code is empty, and the answer is English.
  const code = wanted?.slice(0, 2).toLowerCase() ?? ''
  return isViewerLanguage(code) ? code : 'en'
}
const isViewerLanguage = (code: string): boolean => viewerLanguages.includes(code)

export const languageDirection = (code: string): 'rtl' | 'ltr' => (code === 'he' ? 'rtl' : 'ltr')

export const isFacebookApp = ({ userAgent }: Pick<Navigator, 'userAgent'>): boolean => /FBAN|FBAV/.test(userAgent)
/**
 * A missing platform counts as not iOS.
 */
export const isIOS = ({ platform }: { platform?: string }): boolean => /iPad|iPhone|iPod/.test(platform ?? '')
