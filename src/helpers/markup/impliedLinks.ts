// Turns phone numbers and mail addresses in texts into links, if the site's owner hasn't done so.
export type ImpliedLink = Record<'href' | 'data-content' | 'data-type', string>

export type TextPiece = string | ImpliedLink

/** Takes a text apart: its links, and what stands between them. */
export type Pattern = (text: string) => TextPiece[]

/**
 * A mail address, and the sign before it. Names have accents, also as signs of their own. Letters of other scripts may be
 * words around an address: Japanese has no blanks between them.
 */
const address = /(^|[^\wÀ-\u036fḀ-ỿ.+-])([\wÀ-\u036fḀ-ỿ.+-]+@[\wÀ-\u036fḀ-ỿ-]+(?:\.[\wÀ-\u036fḀ-ỿ-]+)+)/

const mail: Pattern = text =>
  text
    // We only search at the start of a word. In a very long word, every letter would read the rest again.
    // Safari before 16.4 can't look behind, so the sign before an address is a piece, too.
    .split(address)
    .map((piece, index) =>
      index % 3 === 2 ? { href: `mailto:${piece}`, 'data-content': piece, 'data-type': 'mail' } : piece,
    )

/** Finds phone numbers. Only phones load the code for it. */
export const phoneLinks: { pattern?: Pattern } = {}

/** What to look for. Phone numbers become links only on phones, which can dial them. */
export const getIncludedPatterns = (isMobile: boolean): readonly Pattern[] =>
  isMobile && phoneLinks.pattern ? [mail, phoneLinks.pattern] : [mail]

const piecesOf = (text: string, patterns: readonly Pattern[]): TextPiece[] =>
  patterns.reduce<TextPiece[]>(
    (pieces, pattern) => pieces.flatMap(piece => (typeof piece === 'string' ? pattern(piece) : piece)),
    [text],
  )

export const findDataForAnchors = (text: string, patterns: readonly Pattern[]): ImpliedLink | undefined =>
  piecesOf(text, patterns).find(piece => typeof piece !== 'string')

const escaped = (text: string): string => text.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`)

/** Adds the links to markup, which must be clean already. Text in tags and existing links isn't changed. */
export function generateAnchorsInHtml(markup: string, patterns: readonly Pattern[]): string {
  // Most texts on desktops needn't be taken apart.
  if (patterns.length < 2 && !markup.includes('@')) return markup
  let openLinks = 0
  return markup
    .split(/(<(?:[^">]|"[^"]*")*>)/)
    .map((piece, index) => {
      if (index % 2) {
        if (/^<a[\s>]/i.test(piece)) openLinks++
        else if (/^<\/a\s*>/i.test(piece)) openLinks--
        return piece
      }
      return openLinks > 0 ? piece : piecesOf(piece, patterns).map(withAnchor).join('')
    })
    .join('')
}

const withAnchor = (piece: TextPiece): string => {
  if (typeof piece === 'string') return piece
  const attributes = Object.entries(piece).map(([name, value]) => `${name}="${escaped(value)}"`)
  return `<a ${attributes.join(' ')}>${piece['data-content']}</a>`
}
