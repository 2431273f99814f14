// What a WOFF2 file tells about the room that its texts take. Only the few tables that say so are read.
import { brotliDecompressSync } from 'node:zlib'

/** All in parts of the font's size. */
export interface FontRoom {
  /** Of an average letter. */
  width: number
  ascent: number
  descent: number
  lineGap: number
}

/** The order in which the format numbers them. */
const tableNames =
  'cmap head hhea hmtx maxp name OS/2 post cvt  fpgm glyf loca prep CFF  VORG EBDT EBLC gasp hdmx kern LTSH PCLT VDMX vhea ' +
  'vmtx BASE GDEF GPOS GSUB EBSC JSTF MATH CBDT CBLC COLR CPAL SVG  sbix acnt avar bdat bloc bsln cvar fdsc feat fmtx fvar ' +
  'gvar hsty just lcar mort morx opbd prop trak Zapf Silf Glat Gloc Feat Sill'
const HEADER = 48
/** Letters as often as texts have them. */
const sample = 'the rain in spain stays mainly on the plain, and our old friends come for tea at noon. What would you like?'

interface Tables {
  [name: string]: { data: Buffer; isTransformed: boolean }
}

/** Nothing for a file that has no such tables: its texts then have a plain stand-in. */
export function fontRoom(file: Buffer): FontRoom | undefined {
  const { head, hhea, hmtx, cmap, 'OS/2': os2 } = tablesOf(file)
  const glyphOf = cmap && glyphFinder(cmap.data)
  if (!head || !hhea || !hmtx || !os2 || !glyphOf) return undefined
  const unitsPerEm = head.data.readUInt16BE(18)
  const count = hhea.data.readUInt16BE(34)
  // A transformed table has all widths first, after one byte of flags.
  const widthOf = (glyph: number): number => {
    const index = Math.min(glyph, count - 1)
    return hmtx.data.readUInt16BE(hmtx.isTransformed ? 1 + index * 2 : index * 4)
  }
  const widths = [...sample].map(letter => widthOf(glyphOf(letter.charCodeAt(0))))
  // The font itself says which of its two line heights counts.
  const [lines, at] = os2.data.readUInt16BE(62) & 128 ? [os2.data, 68] : [hhea.data, 4]
  return {
    width: widths.reduce((sum, width) => sum + width, 0) / widths.length / unitsPerEm,
    ascent: lines.readInt16BE(at) / unitsPerEm,
    descent: -lines.readInt16BE(at + 2) / unitsPerEm,
    lineGap: lines.readInt16BE(at + 4) / unitsPerEm,
  }
}

function tablesOf(file: Buffer): Tables {
  if (file.toString('latin1', 0, 4) !== 'wOF2') return {}
  let at = HEADER
  /** Seven bits in each byte, and the eighth says that more follow. */
  const readLength = (): number => {
    let length = 0
    let byte: number
    do {
      byte = file.readUInt8(at++)
      length = length * 128 + (byte & 127)
    } while (byte & 128)
    return length
  }
  const entries = Array.from({ length: file.readUInt16BE(12) }, () => {
    const flags = file.readUInt8(at++)
    const number = flags & 63
    const name = number === 63 ? file.toString('latin1', at, (at += 4)) : tableNames.slice(number * 5, number * 5 + 4)
    const version = flags >> 6
    const isTransformed = name === 'glyf' || name === 'loca' ? version !== 3 : version !== 0
    const length = readLength()
    return { name: name.trim(), isTransformed, length: isTransformed ? readLength() : length }
  })
  const content = brotliDecompressSync(file.subarray(at, at + file.readUInt32BE(20)))
  let start = 0
  return Object.fromEntries(entries.map(({ name, isTransformed, length }) =>
    [name, { isTransformed, data: content.subarray(start, (start += length)) }]))
}

/** By the table of segments, which every font for the web has. */
function glyphFinder(cmap: Buffer): ((code: number) => number) | undefined {
  const starts = Array.from({ length: cmap.readUInt16BE(2) }, (_, index) => cmap.readUInt32BE(8 + index * 8))
  const start = starts.find(offset => cmap.readUInt16BE(offset) === 4)
  if (start === undefined) return undefined
  const size = cmap.readUInt16BE(start + 6)
  const [ends, begins, deltas, offsets] = [14, 16 + size, 16 + size * 2, 16 + size * 3].map(offset => start + offset) as
    [number, number, number, number]
  return code => {
    for (let at = 0; at < size; at += 2) {
      if (cmap.readUInt16BE(ends + at) < code) continue
      const first = cmap.readUInt16BE(begins + at)
      if (first > code) return 0
      const delta = cmap.readUInt16BE(deltas + at)
      const offset = cmap.readUInt16BE(offsets + at)
      if (!offset) return (code + delta) & 0xffff
      const glyph = cmap.readUInt16BE(offsets + at + offset + (code - first) * 2)
      return glyph && (glyph + delta) & 0xffff
    }
    return 0
  }
}
