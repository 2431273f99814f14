// Writes the site's fonts into the page's head. The letters of the page's texts are embedded, so the page is drawn in
// its fonts at once and nothing moves later. The whole font files are for texts that come later: from visitors, site
// code and other pages.
import { createHash } from 'node:crypto'
import { existsSync, readdirSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { basename, join } from 'node:path'
import { memoize } from 'es-toolkit'
import subsetFont from 'subset-font'
import { kept, keptWith } from './kept'
import type { Site } from './siteFolder'

/** The font features that browsers use by default. Others, like small capitals, need the whole file. */
const keepFeatures = [
  'kern liga clig calt rclt ccmp locl rlig mark mkmk',
  // These join the letters of Arabic, and those of Indian scripts.
  'isol init medi med2 fina fin2 fin3 curs mset stch',
  'nukt akhn rphf rkrf pref blwf abvf half pstf vatu cjct pres abvs blws psts haln dist abvm blwm',
].flatMap(names => names.split(' '))
const options = { targetFormat: 'woff2', keepFeatures } as const
/** The letters for pages that the browser draws, whose texts the server doesn't know. */
const everyday = Array.from({ length: 95 }, (_, index) => String.fromCharCode(32 + index)).join('')

export async function fontFaces({ folder, pages }: Site, base: string, markup?: string): Promise<string> {
  const fonts = join(folder, 'fonts')
  const files = existsSync(fonts) ? readdirSync(fonts).filter(file => file.endsWith('.woff2')) : []
  const letters = markup === undefined ? lettersOfSite(pages) : lettersOf(markup)
  const families = await Promise.all(
    files.map(async file => ({
      name: basename(file, '.woff2').replaceAll('-', ' '),
      file,
      early: await withLetters(join(fonts, file), letters),
    })),
  )
  const faces = families.map(
    ({ name, file }) => `@font-face {
  font-family: '${name}';
  src: url("${base}fonts/${file}") format("woff2");
  font-weight: 100 900;
  font-display: swap;
}`,
  )
  const early = families.flatMap(({ name, early }) => (early ? [[name, early]] : []))
  const letterFonts = JSON.stringify({ fonts: early, unicodeRange: rangeOf(letters) }).replaceAll('<', '\\u003c')
  return `<style>${faces.join('\n')}</style>
<script type="application/json" id="quv-letters">${letterFonts}</script>
<script>(${addFonts})()</script>`
}

/**
 * Runs in the page. A script adds the embedded fonts, because those in a style sheet only count after the first paint.
 * The font files load after the page, or when a text needs one of their letters.
 */
const addFonts = `() => {
  const { fonts, unicodeRange } = JSON.parse(document.getElementById('quv-letters').text)
  // Older browsers have no function for this. There, a plain loop takes half the time of \`Uint8Array.from\`.
  const bytesOf = file => {
    if (Uint8Array.fromBase64) return Uint8Array.fromBase64(file)
    const letters = atob(file)
    const bytes = new Uint8Array(letters.length)
    for (let at = 0; at < letters.length; at++) bytes[at] = letters.charCodeAt(at)
    return bytes
  }
  for (const [family, file] of fonts) {
    document.fonts.add(new FontFace(family, bytesOf(file), { weight: '100 900', unicodeRange }))
  }
  // Browsers ask for fonts before everything else, so these wait until the page's own code and documents are there.
  addEventListener('quvCodeLoaded', () => document.fonts.forEach(face => face.load().catch(() => {})))
}`

/** Returns nothing for a broken font file, so that the page still works. */
async function withLetters(path: string, letters: string): Promise<string | undefined> {
  try {
    const file = await readFile(path)
    const name = createHash('md5').update(file).update(letters).update(keepFeatures.join()).digest('hex')
    const small = await kept('fonts', `${name}.woff2`, () => subsetFont(file, letters, options))
    return small.toString('base64')
  } catch (error) {
    console.warn(`The font "${path}" can't be read, so texts may move when it arrives.`, error)
    return undefined
  }
}

/** A site has a million letters, so they are looked through only once, also where several hosts serve the same pages. */
const lettersOfSite = keptWith((pages: Site['pages']) => lettersOfPages(JSON.stringify(pages)))
const lettersOfPages = memoize((pages: string) => lettersOf(everyday + pages), {
  // The texts themselves would stay in memory.
  getCacheKey: pages => createHash('md5').update(pages).digest('hex'),
})

/**
 * What style sheets add to texts: the sign of required fields, and the dots where a text is cut off. Without them, the
 * browser would ask for whole font files before the first pictures.
 */
const added = '*…'

/** The letters of a page's texts. They are sorted, so that pages with the same letters share a font. */
function lettersOf(markup: string): string {
  const texts = markup
    .replace(/<(style|script)\b[^]*?<\/\1>/g, '')
    .replace(/<[^>]*>/g, '')
    .replace(/&#(x?)([\da-f]+);/gi, (_, hex, code) => String.fromCodePoint(parseInt(code, hex ? 16 : 10)))
  // A line that ends at a soft hyphen gets a real one. Browsers draw the Thai and Lao "am" as two letters.
  const parts = [...new Set(texts.match(/[\u0e33\u0eb3]/g))].join('').normalize('NFKD')
  const letters = [...new Set(texts + added + parts + (texts.includes('\u00ad') ? '‐' : ''))].join('')
  return [...new Set(letters + letters.toUpperCase())]
    .filter(letter => letter >= ' ')
    .sort()
    .join('')
}

const rangeOf = (letters: string): string =>
  [...letters].map(letter => `U+${letter.codePointAt(0)!.toString(16)}`).join(',')
