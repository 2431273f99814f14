// Asks again for fonts that a busy server has refused. The browser itself asks once.
import { fewTries } from './fewTries'

/** What tells a font from the others. Browsers leave out or quote some of it. */
const nameOf = (family: string, weight: string, style: string, letters: string): string =>
  [family.replace(/["']/g, ''), weight || 'normal', style || 'normal', letters || 'U+0-10FFFF'].join().toLowerCase()
const nameOfRule = ({ style }: CSSFontFaceRule): string => {
  const read = (property: string): string => style.getPropertyValue(property)
  return nameOf(read('font-family'), read('font-weight'), read('font-style'), read('unicode-range'))
}
const failedFonts = (): string[] =>
  [...document.fonts]
    .filter(({ status }) => status === 'error')
    .map(({ family, weight, style, unicodeRange }) => nameOf(family, weight, style, unicodeRange))

/** A rule that is written anew is a new font for the browser. Its texts stay visible meanwhile. */
function renewFailed(): void {
  const failed = failedFonts()
  for (const sheet of failed.length ? document.styleSheets : []) {
    try {
      for (const [index, rule] of [...sheet.cssRules].entries()) {
        if (!(rule instanceof CSSFontFaceRule) || !failed.includes(nameOfRule(rule))) continue
        sheet.deleteRule(index)
        sheet.insertRule(rule.cssText.replace(/}$/, 'font-display:swap}'), index)
      }
    } catch {
      // Nobody may read the style sheets of other hosts.
    }
  }
}

export function askForFailedFonts(): void {
  if (!document.fonts) return
  const askLater = fewTries(renewFailed)
  document.fonts.addEventListener?.('loadingerror', askLater)
  if (failedFonts().length) askLater()
  addEventListener('online', renewFailed)
}
