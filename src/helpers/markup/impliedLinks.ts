// Turns phone numbers and mail addresses in texts into links, if the site's owner hasn't done so.
export type ImpliedLink = Record<'href' | 'data-content' | 'data-type', string>

export interface Pattern {
  /** A quick test. Most texts fail it, and needn't be searched with the slow pattern. */
  hint: RegExp
  /** The sign before the link, and the link. Safari before 16.4 can't look behind. */
  text: RegExp
  /** Undefined if what was found only looks like it. */
  link(found: string): ImpliedLink | undefined
}

const mail: Pattern = {
  hint: /@/,
  // We only search at the start of a word. In a very long word, every letter would read the rest again.
  text: /(^|[^\w.+-])([\w.+-]+@[\w-]+(?:\.[\w-]+)+)/,
  link: found => ({ href: `mailto:${found}`, 'data-content': found, 'data-type': 'mail' }),
}
/** Finds phone numbers. Only phones load the code for it. */
export const phoneLinks: { pattern?: Pattern } = {}

/** What to look for. Phone numbers become links only on phones, which can dial them. */
export const getIncludedPatterns = (isMobile: boolean): readonly Pattern[] =>
  isMobile && phoneLinks.pattern ? [mail, phoneLinks.pattern] : [mail]

export function findDataForAnchors(text: string, patterns: readonly Pattern[]): ImpliedLink | undefined {
  for (const pattern of patterns) {
    const found = pattern.hint.test(text) && pattern.text.exec(text)
    const link = found && pattern.link(found[2]!)
    if (link) return link
  }
  return undefined
}

const escaped = (text: string): string => text.replace(/[&"<>]/g, sign => `&#${sign.charCodeAt(0)};`)

/** Adds the links to markup, which must be clean already. Text in tags and existing links isn't changed. */
export function generateAnchorsInHtml(markup: string, patterns: readonly Pattern[]): string {
  const wanted = patterns.filter(({ hint }) => hint.test(markup))
  if (!wanted.length) return markup
  const all = new RegExp(wanted.map(({ text }) => text.source).join('|'), 'g')
  const withAnchors = (piece: string): string =>
    // Browser and server write a space that doesn't break as an entity, which would tear a number apart.
    piece.replace(/&(?:nbsp|#160);/g, '\u00a0').replace(all, (_, ...groups: string[]) => {
      const at = groups.findIndex(group => group !== undefined)
      return groups[at] + anchor(groups[at + 1]!, wanted[at / 2]!)
    })
  let openLinks = 0
  return markup
    .split(/(<(?:[^">]|"[^"]*")*>)/)
    .map((piece, index) => {
      if (index % 2) {
        if (/^<a[\s>]/i.test(piece)) openLinks++
        else if (/^<\/a\s*>/i.test(piece)) openLinks--
        return piece
      }
      return openLinks > 0 ? piece : withAnchors(piece)
    })
    .join('')
}

const anchor = (found: string, pattern: Pattern): string => {
  const link = pattern.link(found)
  if (!link) return found
  const attributes = Object.entries(link).map(([name, value]) => `${name}="${escaped(value)}"`)
  return `<a ${attributes.join(' ')}>${found}</a>`
}
