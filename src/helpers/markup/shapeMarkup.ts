// What a cleaned shape gets before a component shows it. Its markup stays text: little more than the first tag changes.
import { getColor, parseColor, toHex } from '../look/colors'
import { escapeText } from './escape'
import type { SvgShape } from './svg'

const rootTag = /<svg\b[^>]*/i

/** On the shape's own element, in place of what stood there. */
export const withAttributes = (markup: string, attributes: Readonly<Record<string, string>>): string =>
  markup.replace(rootTag, tag => {
    const names = Object.keys(attributes).join('|')
    const others = tag.slice(4).replace(new RegExp(`\\s(?:${names})=("[^"]*"|'[^']*')`, 'gi'), '')
    return `<svg${Object.entries(attributes).map(([name, value]) => ` ${name}="${escapeText(value)}"`).join('')}${others}`
  })

/** With a name for those who can't see it. */
export function withTitle(markup: string, id: string, title: unknown): string {
  const root = { id: `${id}svgcontent`, role: 'img' }
  if (typeof title !== 'string') return withAttributes(markup, root)
  const named = withAttributes(markup, { ...root, 'aria-labelledby': `${id}-svgtitle` })
  return named.replace(/<svg\b[^>]*>/i, tag => `${tag}<title id="${escapeText(id)}-svgtitle">${escapeText(title)}</title>`)
}

/** Black becomes the tint, greys lighter shades of it. White and colours stay. */
export function tinted(markup: string, tint: string, themeColors: readonly string[]): string {
  const target = parseColor(getColor(themeColors, tint))
  if (!target) return markup
  return markup.replace(/\bfill="([^"]*)"/gi, (whole, fill: string) => {
    const { red: grey, green, blue } = parseColor(fill) ?? {}
    if (grey === undefined || grey !== green || grey !== blue || grey === 255) return whole
    const shade = (channel: number): number => Math.floor(channel + (255 - channel) * (grey / 255))
    return `fill="${toHex({ red: shade(target.red), green: shade(target.green), blue: shade(target.blue), alpha: 1 })}"`
  })
}

interface Frame {
  width?: number
  height?: number
  /** In pixels: the drawing becomes smaller by as much. */
  strokeWidth?: number
  isStretched?: boolean
  preserveViewBox?: boolean
}
const numbersIn = (box: string): number[] | undefined => {
  const numbers = box.trim().split(/\s+/).map(Number)
  return numbers.length === 4 && numbers.every(Number.isFinite) ? numbers : undefined
}

/** The part of the drawing to show. Those of owners are shown as they came, all others close around what is drawn. */
export function viewBoxOf({ svgType, viewBox, bbox }: SvgShape['info'], frame: Frame): string | undefined {
  const { width = 0, height = 0, strokeWidth = 0, isStretched, preserveViewBox } = frame
  const box = numbersIn(bbox)
  if (svgType === 'ugc' || preserveViewBox || !box) return undefined
  const [x, y, drawnWidth, drawnHeight] = box as [number, number, number, number]
  const across = (width - strokeWidth) / drawnWidth
  const down = (height - strokeWidth) / drawnHeight
  // A stroke that fills the whole component leaves no room to fit anything into.
  if (!strokeWidth || !(across > 0 && down > 0)) return box.join(' ')
  const scale = Math.min(across, down)
  const [shownWidth, shownHeight] = [width / (isStretched ? across : scale), height / (isStretched ? down : scale)]
  return [x - (shownWidth - drawnWidth) / 2, y - (shownHeight - drawnHeight) / 2, shownWidth, shownHeight].join(' ')
}

/** Fills the frame, or stands in its middle. */
export function fitted(markup: string, info: SvgShape['info'], frame: Frame): string {
  const ownBox = /\sviewBox=/i.test(markup) ? undefined : info.svgType === 'ugc' ? info.viewBox : info.bbox
  const viewBox = viewBoxOf(info, frame) ?? ownBox
  return withAttributes(markup, {
    preserveAspectRatio: frame.isStretched ? 'none' : 'xMidYMid meet', ...(viewBox && { viewBox }),
  })
}
