// The site's own families in the page's head. Until one is there, a font of the device stands in for it and takes the same room:
// so texts stay where they are when it arrives.
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { basename, join } from 'node:path'
import { memoize } from 'es-toolkit'
import { metadataOf } from '../src/helpers/look/fonts'
import { fontRoom, type FontRoom } from './fontTables'
import type { Site } from './siteFolder'

/** Fonts of devices that take the same room, and how wide their average letter is. */
const standIns = {
  serif: [{ names: ['Times New Roman', 'Liberation Serif', 'Tinos'], width: 0.3979 }],
  sans: [{ names: ['Arial', 'Liberation Sans', 'Arimo'], width: 0.4353 }],
}

/** Read once for all pages. One broken file must not take them with it. */
const roomOf = memoize((path: string): FontRoom | undefined => {
  try {
    return fontRoom(readFileSync(path))
  } catch (error) {
    console.warn(`The font "${path}" can't be read, so texts may move when it arrives.`, error)
    return undefined
  }
})

/** On their way before any text asks for them, where the page stands already. */
export function fontFaces({ folder }: Site, base: string, isDrawn: boolean): string {
  const fonts = join(folder, 'fonts')
  const files = existsSync(fonts) ? readdirSync(fonts).filter(file => file.endsWith('.woff2')) : []
  const faces = files.map(file => {
    const family = basename(file, '.woff2').replaceAll('-', ' ')
    const room = roomOf(join(fonts, file))
    // Of two faces that have a letter the later one draws it, once it is there.
    return `${room ? standInFaces(family, room) : ''}@font-face {
  font-family: '${family}';
  src: url("${base}fonts/${file}") format("woff2");
  font-weight: 100 900;
  font-display: swap;
}`
  })
  const preloads = files.map(file => `<link rel="preload" as="font" type="font/woff2" crossorigin href="${base}fonts/${file}">`)
  return `${isDrawn ? preloads.join('\n') : ''}\n<style>${faces.join('\n')}</style>`
}

function standInFaces(family: string, { width, ascent, descent, lineGap }: FontRoom): string {
  const isSerif = metadataOf(family)?.fallback === 'serif'
  return standIns[isSerif ? 'serif' : 'sans'].map(standIn => {
    const size = width / standIn.width
    const percent = (part: number): string => `${(part * 100).toFixed(2)}%`
    return `@font-face {
  font-family: '${family}';
  src: ${standIn.names.map(name => `local("${name}")`).join(', ')};
  font-weight: 100 900;
  size-adjust: ${percent(size)};
  ascent-override: ${percent(ascent / size)};
  descent-override: ${percent(descent / size)};
  line-gap-override: ${percent(lineGap / size)};
}
`
  }).join('')
}
