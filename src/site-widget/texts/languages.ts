// The languages that the chat speaks.
export const languages = 'ar bg cs da de el en es fi fr he hi hu id it ja ko lt ms nl no pl pt ro ru sv th tl tr uk zh'
  .split(' ')
  .filter(Boolean)

/** The language with this code, or English. "pt-BR" counts as "pt". */
export function languageOf(code: string): string {
  const short = code.toLowerCase().split(/[-_]/)[0]!
  return languages.includes(short) ? short : 'en'
}

export const directionOf = (language: string): 'rtl' | 'ltr' => (language === 'ar' || language === 'he' ? 'rtl' : 'ltr')
