// Reads the widths and heights of letters from the site's font files. It uses the same library as browsers, so the
// numbers are the same.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { convert } from 'fontverter'
import { Blob, Buffer, Face, Font, shape, Variation } from 'harfbuzzjs'

/** The number of the library's units in a pixel. */
const PRECISION = 64
/** Arabic letters are joined, but only if no others stand among them. */
const ofOneKind = /\p{Script=Arabic}[\p{Script=Arabic}\p{M}]*|\P{Script=Arabic}+/gu

/** @param {string} folder with one file for each font family, named after it */
export async function openFonts(folder) {
  const files = existsSync(folder) ? readdirSync(folder).filter(file => file.endsWith('.woff2')) : []
  const faces = new Map()
  for (const file of files) {
    try {
      // The files are converted one after the other, because two conversions at once would disturb each other.
      const plain = await convert(readFileSync(join(folder, file)), 'sfnt')
      faces.set(basename(file, '.woff2').replaceAll('-', ' '), new Face(new Blob(plain)))
    } catch (error) {
      console.warn(`The font "${file}" can't be read, so its texts keep their designed height on the server.`, error)
    }
  }
  const fonts = new Map()
  const fontOf = ({ family, weight, size }) => {
    const name = `${family} ${weight} ${size}`
    const face = faces.get(family)
    if (!face || fonts.has(name)) return fonts.get(name)
    const font = new Font(face)
    font.setScale(size * PRECISION, size * PRECISION)
    // Browsers set the optical size ("opsz") automatically.
    font.setVariations([new Variation('wght', weight), new Variation('opsz', size)])
    fonts.set(name, font)
    return font
  }

  return {
    advances(text, look) {
      const font = fontOf(look)
      if (!font) return undefined
      const advances = Array(text.length).fill(0)
      for (const { 0: part, index } of text.matchAll(ofOneKind)) {
        const buffer = new Buffer()
        buffer.addText(part)
        buffer.guessSegmentProperties()
        shape(font, buffer)
        for (const { codepoint: glyph, cluster, xAdvance } of buffer.getGlyphInfosAndPositions()) {
          const at = index + cluster
          advances[at] = glyph ? (advances[at] ?? 0) + xAdvance / PRECISION : undefined
        }
      }
      return advances
    },
    extents(look) {
      const extents = fontOf(look)?.hExtents()
      if (!extents) return undefined
      const { ascender, descender, lineGap } = extents
      return { ascent: ascender / PRECISION, descent: -descender / PRECISION, gap: lineGap / PRECISION }
    },
  }
}
