// Prepares a cleaned shape for the component that shows it: with a title, a tint, and its place in the frame.
import { getColor, parseColor, toHex } from '../look/colors'
import { escapeText } from './escape'
import { asOwnCopy, type Frame, withAttributes, withViewBox } from './shapeMarkup'
import type { SvgShape } from './svg'

/** Makes the component's own copy of a drawing, with a title. Screen readers pass over one without a title. */
export function withTitle(drawing: string, id: string, title: unknown): string {
  const markup = asOwnCopy(drawing, id)
  const root = { id: `${id}svgcontent`, role: 'img' }
  if (typeof title !== 'string' || !title.trim()) {
    const hasOwnTitle = /<title\b/i.test(markup)
    return withAttributes(markup, { ...root, ...(!hasOwnTitle && { 'aria-hidden': 'true' }) })
  }
  const named = withAttributes(markup, { ...root, 'aria-labelledby': `${id}-svgtitle` })
  return named.replace(
    /<svg\b[^>]*>/i,
    tag => `${tag}<title id="${escapeText(id)}-svgtitle">${escapeText(title)}</title>`,
  )
}

/** Tints a drawing: black becomes the tint, and greys become lighter shades of it. White and colours stay. */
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

/** Fits a drawing into its frame: stretched, or in the middle. */
export const fitted = (markup: string, info: SvgShape['info'], frame: Frame): string =>
  withAttributes(withViewBox(markup, info, frame), {
    preserveAspectRatio: frame.isStretched ? 'none' : 'xMidYMid meet',
  })
