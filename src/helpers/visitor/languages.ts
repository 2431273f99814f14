// The visitor: signed in to the hosting service or not, and in which language.
import type { ParsedUrl } from '../../page/records'
import { deleteCookie, parseCookieString } from './cookies'

export const viewerLanguages: readonly string[] = 'de en es fr it ja ko pl ru nl tr sv pt no da hi zh cs th'.split(' ')
/** The viewer's own texts have one more. */
export const textLanguages: readonly string[] = [...viewerLanguages, 'he']

const IDENTITY_COOKIE = 'quvClient'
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
  navigator?: { languages?: readonly string[]; language?: string | null } | undefined
  userLanguage?: string | undefined
}

/** Two letters, from the first source that names a language. */
export function wantedLanguage({ cookies, currentUrl, navigator, userLanguage }: LanguageSources): string {
  const label = currentUrl.host.split('.')[0]!
  // "go.example.com" is no language.
  const ofHost = textLanguages.includes(label) ? label : undefined
  const chosen = currentUrl.query['lang'] || ofHost || parseCookieString(cookies)['quvLanguage']
  const wanted = chosen || navigator?.languages?.[0] || navigator?.language || userLanguage || 'en'
  return wanted.slice(0, 2).toLowerCase()
}
/** The same, or English where we don't speak it. */
export function visitorLanguage(sources: LanguageSources): string {
  const code = wantedLanguage(sources)
  return viewerLanguages.includes(code) ? code : 'en'
}

export const languageDirection = (code: string): 'rtl' | 'ltr' => (code === 'he' ? 'rtl' : 'ltr')

export const isFacebookApp = ({ userAgent }: Pick<Navigator, 'userAgent'>): boolean => /FBAN|FBAV/.test(userAgent)
export const isIOS = ({ platform }: { platform?: string }): boolean => /iPad|iPhone|iPod/.test(platform ?? '')
