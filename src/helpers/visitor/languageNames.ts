// The names of languages, in English and in the language itself. Browsers know them too, but the first call takes some
// of them up to a fifth of a second while the page starts. So the common ones are listed here.
import { own } from '../records'

const names: Readonly<Record<string, readonly [english: string, own: string]>> = {
  ar: ['Arabic', 'العربية'],
  bg: ['Bulgarian', 'български'],
  ca: ['Catalan', 'català'],
  cs: ['Czech', 'čeština'],
  da: ['Danish', 'dansk'],
  de: ['German', 'Deutsch'],
  el: ['Greek', 'Ελληνικά'],
  en: ['English', 'English'],
  es: ['Spanish', 'español'],
  et: ['Estonian', 'eesti'],
  fa: ['Persian', 'فارسی'],
  fi: ['Finnish', 'suomi'],
  fr: ['French', 'français'],
  he: ['Hebrew', 'עברית'],
  hi: ['Hindi', 'हिन्दी'],
  hr: ['Croatian', 'hrvatski'],
  hu: ['Hungarian', 'magyar'],
  id: ['Indonesian', 'Indonesia'],
  is: ['Icelandic', 'íslenska'],
  it: ['Italian', 'italiano'],
  ja: ['Japanese', '日本語'],
  ka: ['Georgian', 'ქართული'],
  ko: ['Korean', '한국어'],
  lt: ['Lithuanian', 'lietuvių'],
  lv: ['Latvian', 'latviešu'],
  ms: ['Malay', 'Melayu'],
  nl: ['Dutch', 'Nederlands'],
  no: ['Norwegian', 'norsk'],
  pl: ['Polish', 'polski'],
  pt: ['Portuguese', 'português'],
  ro: ['Romanian', 'română'],
  ru: ['Russian', 'русский'],
  sk: ['Slovak', 'slovenčina'],
  sl: ['Slovenian', 'slovenščina'],
  sr: ['Serbian', 'српски'],
  sv: ['Swedish', 'svenska'],
  th: ['Thai', 'ไทย'],
  tl: ['Filipino', 'Filipino'],
  tr: ['Turkish', 'Türkçe'],
  uk: ['Ukrainian', 'українська'],
  vi: ['Vietnamese', 'Tiếng Việt'],
  zh: ['Chinese', '中文'],
}

/** The name of a language in the language `locale`. Empty if the code is unknown. */
export function languageName(code: string, locale: string): string {
  const [english, ownName] = own(names, code) ?? []
  if (english && locale === 'en') return english
  if (ownName && locale === code) return ownName
  try {
    return new Intl.DisplayNames([locale], { type: 'language', fallback: 'none' }).of(code) ?? ''
  } catch {
    return ''
  }
}
