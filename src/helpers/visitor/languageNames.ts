// The names of languages, as the browser knows them. The first call takes some browsers up to a fifth of a second, so what
// is drawn while the page starts has the common ones in a list: see `ownNames.ts` and `englishNames.ts`.

/** The name of a language in the language `locale`, from the browser. */
export function nameIn(locale: string, code: string): string {
  try {
    return new Intl.DisplayNames([locale], { type: 'language', fallback: 'none' }).of(code) ?? ''
  } catch {
    return ''
  }
}
