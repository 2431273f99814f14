// The visitor's language as other services are told of it, and what else they ask of him.
import { deleteCookie } from './cookies'
import { IDENTITY_COOKIE, viewerLanguages, wantedLanguage, type LanguageSources } from './languages'

/** The same, or English where we don't speak it. */
export function visitorLanguage(sources: LanguageSources): string {
  const code = wantedLanguage(sources)
  return viewerLanguages.includes(code) ? code : 'en'
}

export const isFacebookApp = ({ userAgent }: Pick<Navigator, 'userAgent'>): boolean => /FBAN|FBAV/.test(userAgent)
export const isIOS = ({ platform }: { platform?: string }): boolean => /iPad|iPhone|iPod/.test(platform ?? '')

/** Tells whether it worked. Whoever keeps the cookie text must read it anew. */
export const logout = (document: Pick<Document, 'cookie' | 'location'>): boolean =>
  deleteCookie(document, IDENTITY_COOKIE, document.location.hostname)
