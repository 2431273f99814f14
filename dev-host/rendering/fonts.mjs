// What the server knows of the site's own fonts: how wide their letters are, and how high. The files are read with the
// library that browsers use too, so both find the same numbers.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { convert } from 'fontverter'
import { Blob, Buffer, Face, Font, Variation, shape } from 'harfbuzzjs'

/** Its units for each pixel. */
const PRECISION = 64

/** @param {string} folder with one file for each family, named after it */
export async function openFonts(folder) {
  const files = existsSync(folder) ? readdirSync(folder).filter(file => file.endsWith('.woff2')) : []
  const faces = new Map()
  for (const file of files) {
    try {
      // One after the other: two at once would write over each other.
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
    // Browsers set the second by themselves, where a font has it.
    font.setVariations([new Variation('wght', weight), new Variation('opsz', size)])
    fonts.set(name, font)
    return font
  }

  return {
    advances(text, look) {
      const font = fontOf(look)
      if (!font) return undefined
      const buffer = new Buffer()
      buffer.addText(text)
      buffer.guessSegmentProperties()
      shape(font, buffer)
      const advances = Array(text.length).fill(0)
      for (const { codepoint: glyph, cluster, xAdvance } of buffer.getGlyphInfosAndPositions()) {
        if (!glyph) return undefined
        advances[cluster] += xAdvance / PRECISION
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
