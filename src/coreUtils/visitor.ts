// The visitor: signed in to the hosting service or not, and in which language.
import type { ParsedUrl } from '../page/records'
import { parseCookieString } from './cookies'

export const viewerLanguages = ['de', 'en', 'es', 'fr', 'it', 'ja', 'ko', 'pl', 'ru', 'nl', 'tr', 'sv', 'pt', 'no', 'da', 'hi', 'zh', 'cs', 'th'] as const

const identityFields = ['userName', 'email', 'mailStatus', 'permissions', 'isSessionNew', 'isSessionValid', 'userID'] as const
type Identity = Record<(typeof identityFields)[number], string>

export function visitorIdentity(cookies: string | undefined): Identity | undefined {
  const text = parseCookieString(cookies)['quvClient']
  if (text === undefined) return undefined
  const values = text.split('|')
  return Object.fromEntries(identityFields.map((field, index) => [field, values[index] ?? ''])) as Identity
}
export const isSessionValid = (cookies: string | undefined): boolean => visitorIdentity(cookies) !== undefined

interface LanguageSources {
  cookies?: string | undefined
  currentUrl: Pick<ParsedUrl, 'host' | 'query'>
  navigator?: Pick<Navigator, 'languages' | 'language'> | undefined
  userLanguage?: string | undefined
}

/** The first source that names a language of ours; English where none does. */
export function visitorLanguage({ cookies, currentUrl, navigator, userLanguage }: LanguageSources): string {
  const label = currentUrl.host.split('.')[0]!
  // "go.example.com" is no language.
  const ofHost = label.length === 2 && isViewerLanguage(label) ? label : undefined
  const wanted =
    currentUrl.query['lang'] || ofHost || parseCookieString(cookies)['quvLanguage'] || navigator?.languages?.[0] || navigator?.language || userLanguage
  const code = wanted?.slice(0, 2).toLowerCase() ?? ''
  return isViewerLanguage(code) ? code : 'en'
}
const isViewerLanguage = (code: string): boolean => (viewerLanguages as readonly string[]).includes(code)

export const languageDirection = (code: string): 'rtl' | 'ltr' => (code === 'he' ? 'rtl' : 'ltr')

export const isFacebookApp = ({ userAgent }: Pick<Navigator, 'userAgent'>): boolean => /FBAN|FBAV/.test(userAgent)
export const isIOS = ({ platform }: { platform?: string }): boolean => /iPad|iPhone|iPod/.test(platform ?? '')
