// The visitor's language, and whether the visitor is signed in to the hosting service.
import type { ParsedUrl } from '../../page/records'
import { parseCookieString } from './cookies'

export const viewerLanguages: readonly string[] = 'de en es fr it ja ko pl ru nl tr sv pt no da hi zh cs th'.split(' ')
/** The languages of the viewer's own texts. */
export const textLanguages: readonly string[] = [...viewerLanguages, 'he']

export const IDENTITY_COOKIE = 'quvClient'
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

export interface LanguageSources {
  cookies?: string | undefined
  currentUrl: Pick<ParsedUrl, 'host' | 'query'>
  navigator?: { languages?: readonly string[]; language?: string | null } | undefined
  userLanguage?: string | undefined
}

/** The two-letter code from the first source that names a language. */
export function wantedLanguage({ cookies, currentUrl, navigator, userLanguage }: LanguageSources): string {
  const label = currentUrl.host.split('.')[0]!
  // The first part of the host may be a language, as in "fr.example.com", or something else, as in "go.example.com".
  const ofHost = textLanguages.includes(label) ? label : undefined
  const chosen = currentUrl.query['lang'] || ofHost || parseCookieString(cookies)['quvLanguage']
  const wanted = chosen || navigator?.languages?.[0] || navigator?.language || userLanguage || 'en'
  return wanted.slice(0, 2).toLowerCase()
}

export const languageDirection = (code: string): 'rtl' | 'ltr' => (code === 'he' ? 'rtl' : 'ltr')
