// The names of languages in the language itself. Browsers know them too, but the first call takes some of them up to a
// fifth of a second while the page starts. So the common ones are listed here.
import { own } from '../records'

const names: Readonly<Record<string, string>> = {
  ar: 'العربية',
  bg: 'български',
  ca: 'català',
  cs: 'čeština',
  da: 'dansk',
  de: 'Deutsch',
  el: 'Ελληνικά',
  en: 'English',
  es: 'español',
  et: 'eesti',
  fa: 'فارسی',
  fi: 'suomi',
  fr: 'français',
  he: 'עברית',
  hi: 'हिन्दी',
  hr: 'hrvatski',
  hu: 'magyar',
  id: 'Indonesia',
  is: 'íslenska',
  it: 'italiano',
  ja: '日本語',
  ka: 'ქართული',
  ko: '한국어',
  lt: 'lietuvių',
  lv: 'latviešu',
  ms: 'Melayu',
  nl: 'Nederlands',
  no: 'norsk',
  pl: 'polski',
  pt: 'português',
  ro: 'română',
  ru: 'русский',
  sk: 'slovenčina',
  sl: 'slovenščina',
  sr: 'српски',
  sv: 'svenska',
  th: 'ไทย',
  tl: 'Filipino',
  tr: 'Türkçe',
  uk: 'українська',
  vi: 'Tiếng Việt',
  zh: '中文',
}

/** Empty if the code is unknown. */
export const ownNameOf = (code: string): string => own(names, code) ?? nameIn(code, code)

/** The name of a language in the language `locale`, from the browser. */
export function nameIn(locale: string, code: string): string {
  try {
    return new Intl.DisplayNames([locale], { type: 'language', fallback: 'none' }).of(code) ?? ''
  } catch {
    return ''
  }
}
