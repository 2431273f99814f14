// Reads font texts like "normal normal 700 20px/1.4em lora {color_11}" and writes them as CSS. Also handles uploaded
// fonts.
import { joinURL } from '../addresses/address'
import { settings } from '../settings'
import { cssText } from './css'
import { fallbackOf } from './fontFallbacks'

export interface ParsedFont {
  style: string
  variant: string
  weight: string
  size: string
  lineHeight: string
  family: string
  /** "{color_11}", or a colour. */
  color?: string
}

const shorthand = new RegExp(
  [
    /^\s*(?:(normal|italic|oblique)\s+)?(?:(normal|small-caps)\s+)?(?:(normal|bold|bolder|lighter|\d+)\s+)?/,
    /([\d.]+[a-z%]*)(?:\s*\/\s*([\d.]+[a-z%]*|normal))?\s+(.+?)\s*$/,
  ]
    .map(({ source }) => source)
    .join(''),
  'i',
)

const colorPart = /\{[^}]*\}|#.*$/s

/** Takes a font text apart. Other texts give `undefined`. */
export function parseFontStr(text: string | undefined): ParsedFont | undefined {
  const found = shorthand.exec((text ?? '').replace(colorPart, '').replace(/\s+/g, ' '))
  if (!found) return undefined
  const color = colorPart.exec(text!)?.[0].trim()
  const [, style = 'normal', variant = 'normal', weight = 'normal', size = '', lineHeight = 'normal', family = ''] =
    found
  return { style, variant, weight, size, lineHeight, family, ...(color && { color }) }
}

export const getFontFamily = (text: string | undefined): string => parseFontStr(text)?.family ?? ''

/** Looks up a reference like "font_7" in the theme. */
export const resolveFont = (text: string, themeFonts: readonly string[] = []): string => {
  const slot = /^font_(\d+)$/.exec(text)?.[1]
  return slot === undefined ? text : (themeFonts[Number(slot)] ?? '')
}

/**
 * The family with its fallbacks, as CSS. Names with blanks are quoted. Signs that could end the declaration are
 * removed.
 */
export function getFullFontFamily(family: string): string {
  const names = family.includes(',') ? family : `${family},${fallbackOf(family)}`
  return names
    .split(',')
    .map(name => quoted(isUploadedFontFamily(name) ? getShortUploadedFontFamily(name) : name))
    .join(',')
}

const quoted = (name: string): string => {
  const bare = name
    .trim()
    .replace(/^["']|["']$/g, '')
    .replace(/[+\s]/g, ' ')
    .replace(/["'\\;{}<>]/g, '')
  return /[^\w-]/.test(bare) ? `'${bare}'` : bare
}

/** The value for a "font:" declaration. Only known parts of the text are written. */
export function fontToCSSWithoutColor(text: string, themeFonts?: readonly string[]): string {
  const font = resolveFont(text, themeFonts)
  const parts = parseFontStr(font)
  return `${parts ? fontCss(parts) : cssText(font.replace(colorPart, '').trim())};`
}

export const fontCss = ({ style, variant, weight, size, lineHeight, family }: ParsedFont): string =>
  `${style} ${variant} ${weight} ${size}/${lineHeight} ${getFullFontFamily(family)}`

/** The address of a static file of the viewer. */
export const getMediaUrl = (scriptsDomainUrl: string | undefined, path: string): string =>
  joinURL(scriptsDomainUrl || settings.staticFiles, 'services', 'dorvo-resources', 'resources', 'viewer', path)

/** The family name of a font that the site's owner uploaded. It contains the name of the file. */
const uploaded = /^quvfont_([0-9a-z]+_[0-9a-f]{32})$/

export const isUploadedFontFamily = (family: string): boolean => uploaded.test(family)
/** The short name of an uploaded family, for style sheets. Formatted texts use the whole name. */
export const getShortUploadedFontFamily = (family: string): string =>
  isUploadedFontFamily(family) ? `quvf${family.slice(-10)}` : family

export const getUploadedFontFaceStyles = (families: readonly string[], mediaRootUrl: string): string =>
  families
    .flatMap(family => {
      const file = uploaded.exec(family)?.[1]
      if (!file) return []
      const at = (format: string): string =>
        `url("${joinURL(mediaRootUrl, 'ufonts', file, format, `file.${format}`)}") format("${format}")`
      return [getShortUploadedFontFamily(family), family].map(
        name => `@font-face {font-family:${name};src:${at('woff2')},${at('woff')};font-display:swap;}`,
      )
    })
    .join('\n')
