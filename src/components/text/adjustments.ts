// Adapts stored texts, which are formatted for the desktop, to the font sizes and colours of phones.
import { type Color, normalizeColorStr, parseColor, resolveColor, toRgba } from '../../helpers/look/colors'
import { parseFontStr, resolveFont } from '../../helpers/look/fonts'
import { convertFontSizeToMobile } from '../../helpers/look/mobileFonts'
import type { TagChange } from '../../helpers/markup/html'
import { tagChange } from '../../helpers/markup/tagChange'
import { type MobileLook, phoneTexts } from './markup'

/** The font size and colour that an element sets itself, with its style or with classes of the theme. */
interface OwnStyle {
  fontSize?: number | undefined
  color?: string | undefined
}
type Adjustment = (element: HTMLElement, own: OwnStyle) => void

export const adjustToMobile = (content: ParentNode, look: MobileLook): void =>
  content.querySelectorAll<HTMLElement>('*').forEach(mobileAdjustment(look))

/** Adapts one element, whatever is around it. */
export function mobileAdjustment(look: MobileLook): (element: HTMLElement) => void {
  const { overrideColor, brightness, scale } = look
  const factor = Number(brightness) || 1
  const adjustments: Adjustment[] = []
  if (overrideColor) adjustments.push(inColor(resolveColor(overrideColor, look.colors)))
  else if (factor !== 1) adjustments.push(brighter(factor))
  if (scale) adjustments.push(forMobile(scale))
  return element => {
    const own = ownStyleOf(element, look)
    for (const adjust of adjustments) adjust(element, own)
  }
}

/** Texts pasted from word processors have their sizes in points. */
function pixels(length = ''): number | undefined {
  const [, size, unit] = /^([\d.]+)(px|pt)$/.exec(length) ?? []
  return (unit === 'pt' ? Math.round((Number(size) * 4) / 3) : Number(size)) || undefined
}

function ownStyleOf({ className, style }: HTMLElement, { colors, fonts }: MobileLook): OwnStyle {
  const fontClass = /\bfont_\d+\b/.exec(className)?.[0]
  const font = fontClass ? parseFontStr(resolveFont(fontClass, fonts)) : undefined
  const color = style.color || /\bcolor_\d+\b/.exec(className)?.[0] || font?.color
  return { fontSize: pixels(style.fontSize || font?.size), color: color && resolveColor(color, colors) }
}

const inColor = (text: string): Adjustment => {
  const override = normalizeColorStr(text)
  return ({ style }, { color }) => {
    if (color) style.color = override
  }
}

/** Used in place of black, which a factor can't make lighter. */
const ALMOST_BLACK: Color = { red: 18, green: 18, blue: 18, alpha: 1 }

const brighter =
  (factor: number): Adjustment =>
  ({ style }, own) => {
    const color = own.color ? parseColor(own.color) : undefined
    if (!color) return
    const isBlack = !color.red && !color.green && !color.blue
    style.color = toRgba(withLightness(isBlack ? ALMOST_BLACK : color, factor))
  }

/** Changes the lightness of a colour, but not its hue and saturation. */
function withLightness({ red, green, blue, alpha }: Color, factor: number): Color {
  const middle = (Math.min(red, green, blue) + Math.max(red, green, blue)) / 2
  const next = Math.min(255, middle * factor)
  // The largest possible difference between the channels for a given lightness.
  const room = (at: number): number => 255 - Math.abs(2 * at - 255)
  const spread = room(middle) ? room(next) / room(middle) : 0
  const channel = (value: number): number => next + (value - middle) * spread
  return { red: channel(red), green: channel(green), blue: channel(blue), alpha }
}

const forMobile =
  (scale: number): Adjustment =>
  ({ style }, { fontSize }) => {
    if (!Number.isInteger(fontSize)) return
    style.fontSize = `${Math.round(convertFontSizeToMobile(fontSize!, scale))}px`
  }

/**
 * Pasted texts can have no other spaces than those that don't break. In the narrow columns of phones, nearly each line
 * would end within a word.
 */
function addBreaks({ childNodes }: HTMLElement): void {
  for (const node of childNodes) {
    const text = node.nodeType === 3 ? node.nodeValue! : ''
    const loose = text.replace(/[^ \n]{60,}/g, row => row.replace(/(\S)\u00A0(?=\S)/g, '$1 '))
    if (loose !== text) node.nodeValue = loose
  }
}
function phoneChange(look: MobileLook): TagChange['apply'] {
  const adjust = mobileAdjustment(look)
  return element => {
    adjust(element)
    addBreaks(element)
  }
}

/** The changes for the looks of the current theme. A page has few looks, and thousands of tags. */
const changes = new Map<string, TagChange>()
let theme: Pick<MobileLook, 'colors' | 'fonts'> = {}
function changeFor(look: MobileLook): TagChange {
  const { colors, fonts, ...own } = look
  if (theme.colors !== colors || theme.fonts !== fonts) changes.clear()
  theme = { colors, fonts }
  const name = JSON.stringify(own)
  const change = changes.get(name) ?? tagChange(phoneChange(look))
  changes.set(name, change)
  return change
}

/** From now on, texts are adapted where they ask for it. */
export const addPhoneTexts = (): void => void (phoneTexts.changeFor = changeFor)
