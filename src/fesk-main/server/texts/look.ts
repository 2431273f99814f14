// Computes the styles of an element in a text: font, margins and padding.
import { detectBrowser } from '../../../helpers/visitor/browser'
import { type Font, NotMeasurable } from './fonts'
import type { Declarations } from './sheets'

/** The styles that an element's content inherits. */
export interface Look extends Font {
  /** In pixels, or as a factor for each element's font size. By default, the font's own line height. */
  lineHeight?: { pixels: number } | { factor: number } | undefined
  letterSpacing: number
  isUppercase: boolean
  /** How far above the line's baseline the letters stand. */
  raised: number
  /** Whether a line that should be 22.4 pixels high has only 22. */
  hasWholeLines?: boolean | undefined
}
interface Edges {
  marginTop: number
  marginBottom: number
  /** With the border, like that below. */
  paddingTop: number
  paddingBottom: number
  /** The sum of margins, borders and padding on both sides. */
  sides: number
  indent: number
}

/** The initial styles of the page. Each text sets its own font. */
export const pageLook: Look = {
  family: '',
  weight: 400,
  size: 10,
  lineHeight: { factor: 1.25 },
  letterSpacing: 0,
  isUppercase: false,
  raised: 0,
}
/** Safari draws lines with whole pixels, and so do all browsers of iPhones and iPads. */
export function pageLookIn(userAgent: string): Look {
  const { os, browser } = detectBrowser(userAgent)
  return { ...pageLook, hasWholeLines: os.ios || browser.safari }
}

const harmless: Readonly<Record<string, RegExp>> = {
  display: /^(?:block|inline|list-item|flex|grid|-webkit-box)$/,
  float: /^none$/,
  position: /^(?:static|relative)$/,
  'white-space': /^normal$/,
  'font-variant-caps': /^normal$/,
  'vertical-align': /^(?:baseline|super|sub)$/,
  'list-style-position': /^outside$/,
  'writing-mode': /^horizontal-tb$/,
  hyphens: /^(?:manual|none)$/,
  'word-break': /^(?:normal|break-word)$/,
  'word-spacing': /^(?:normal|0|0px)$/,
  'text-transform': /^(?:none|uppercase)$/,
  ...Object.fromEntries(['width', 'min-width', 'min-height'].map(name => [name, /^(?:auto|0|0px|100%)$/])),
  height: /^(?:auto|100%|[\d.]+px|0)$/,
  ...Object.fromEntries(['max-width', 'max-height'].map(name => [name, /^(?:none|100%)$/])),
  'column-count': /^auto$/,
  'column-width': /^auto$/,
}
const keywords = ['inherit', 'initial', 'unset', 'revert']

export function lookOf(own: Declarations, parent: Look, isBold: boolean): Look {
  for (const [name, allowed] of Object.entries(harmless)) {
    const value = own[name]
    if (value && !allowed.test(value) && value !== 'inherit') throw new NotMeasurable(`${name}: ${value}`)
  }
  const value = (name: string): string | undefined => {
    const text = own[name]
    if (text && text !== 'inherit' && keywords.includes(text)) throw new NotMeasurable(`${name}: ${text}`)
    return text === 'inherit' ? undefined : text
  }
  const size = lengthOf(value('font-size'), parent.size, parent.size)
  const spacing = value('letter-spacing')
  const transform = value('text-transform')
  return {
    size,
    family: familyOf(value('font-family')) ?? parent.family,
    weight: weightOf(value('font-weight') ?? (isBold ? 'bold' : undefined), parent.weight),
    lineHeight: lineHeightOf(value('line-height'), size, parent.lineHeight),
    letterSpacing: spacing === 'normal' ? 0 : lengthOf(spacing, size, parent.letterSpacing),
    isUppercase: transform ? transform === 'uppercase' : parent.isUppercase,
    raised: parent.raised + raisedBy(own['vertical-align'], parent.size),
    hasWholeLines: parent.hasWholeLines,
  }
}

const sides = [
  ...['left', 'right'].flatMap(side => [`margin-${side}`, `border-${side}-width`, `padding-${side}`]),
  'padding-inline-start',
]
export function edgesOf(own: Declarations, { size }: Look, width: number): Edges {
  const length = (name: string): number => lengthOf(own[name], size, 0, width)
  return {
    marginTop: length('margin-top'),
    marginBottom: length('margin-bottom'),
    paddingTop: length('padding-top') + length('border-top-width'),
    paddingBottom: length('padding-bottom') + length('border-bottom-width'),
    sides: sides.reduce((sum, side) => sum + length(side), 0),
    indent: length('text-indent'),
  }
}

/** Browsers do it by these numbers. */
const raisedBy = (align: string | undefined, size: number): number =>
  align === 'super' ? size / 3 + 1 : align === 'sub' ? -(size / 5 + 1) : 0

/** Word processors write margins in centimetres or inches. */
const units: Readonly<Record<string, number>> = { px: 1, pt: 4 / 3, cm: 96 / 2.54, in: 96 }

function lengthOf(text: string | undefined, size: number, usual: number, whole = size): number {
  if (!text) return usual
  const [, number, unit = ''] = /^(-?[\d.]+)(px|pt|cm|in|em|%)?$/.exec(text) ?? []
  if (number === undefined || (!unit && Number(number))) throw new NotMeasurable(`A length of "${text}"`)
  return Number(number) * (unit === 'em' ? size : unit === '%' ? whole / 100 : (units[unit] ?? 1))
}

const familyOf = (text: string | undefined): string | undefined =>
  text
    ?.split(',')[0]!
    .trim()
    .replace(/^["']|["']$/g, '')
    .toLowerCase()

function weightOf(text: string | undefined, parent: number): number {
  if (text === 'bolder') return parent < 350 ? 400 : parent < 550 ? 700 : 900
  if (text === 'lighter') return parent < 550 ? 100 : parent < 750 ? 400 : 700
  return text === 'normal' ? 400 : text === 'bold' ? 700 : Number(text) || parent
}

/** The designed height of a line. Undefined if its font decides. */
export function designedLine({ lineHeight, size, hasWholeLines }: Look): number | undefined {
  const height = lineHeight && ('pixels' in lineHeight ? lineHeight.pixels : lineHeight.factor * size)
  return height && hasWholeLines ? Math.floor(height) : height
}

function lineHeightOf(text: string | undefined, size: number, parent: Look['lineHeight']): Look['lineHeight'] {
  if (!text) return parent
  if (text === 'normal') return undefined
  return /^[\d.]+$/.test(text) ? { factor: Number(text) } : { pixels: lengthOf(text, size, size) }
}
