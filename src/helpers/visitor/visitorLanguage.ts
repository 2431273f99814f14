// Answers questions of external packages about the visitor: the language, the app that shows the page, signing out.
import { deleteCookie } from './cookies'
import { IDENTITY_COOKIE, type LanguageSources, viewerLanguages, wantedLanguage } from './languages'

/** The visitor's language, or English if the viewer doesn't have it. */
export function visitorLanguage(sources: LanguageSources): string {
  const code = wantedLanguage(sources)
  return viewerLanguages.includes(code) ? code : 'en'
}

export const isFacebookApp = ({ userAgent }: Pick<Navigator, 'userAgent'>): boolean => /FBAN|FBAV/.test(userAgent)
export const isIOS = ({ platform }: { platform?: string }): boolean => /iPad|iPhone|iPod/.test(platform ?? '')

/**
 * Signs the visitor out, and returns whether that worked. A stored copy of the cookies must be read again afterwards.
 */
export const logout = (document: Pick<Document, 'cookie' | 'location'>): boolean =>
  deleteCookie(document, IDENTITY_COOKIE, document.location.hostname)
