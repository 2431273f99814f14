// Changes the first tag of a cleaned shape: its attributes and the part of the drawing to show. The markup stays text.
import { escapeText } from './escape'
import type { SvgShape } from './svg'

const rootTag = /<svg\b[^>]*/i

/** Sets attributes of the shape's root element. */
export const withAttributes = (markup: string, attributes: Readonly<Record<string, string>>): string =>
  markup.replace(rootTag, tag => {
    const names = Object.keys(attributes).join('|')
    const others = tag.slice(4).replace(new RegExp(`\\s(?:${names})=("[^"]*"|'[^']*')`, 'gi'), '')
    const added = Object.entries(attributes).map(([name, value]) => ` ${name}="${escapeText(value)}"`)
    return `<svg${added.join('')}${others}`
  })

/**
 * Gives one of several copies of a drawing its own ids and style rules. Else all copies would take the gradients of the
 * first one, which browsers don't draw while that one is hidden, and the colours of its parts.
 */
export function asOwnCopy(markup: string, id: string): string {
  const [, mark] = /^<svg\b[^>]*\sdata-rules="([\w-]+)"/.exec(markup) ?? []
  const name = id.replace(/[^\w-]/g, sign => `_${sign.charCodeAt(0)}`)
  return mark ? markup.replaceAll(mark, `${mark}-${name}`) : markup
}

export interface Frame {
  width?: number
  height?: number
  /** In pixels. The drawing becomes smaller by as much, so that the stroke fits into the frame. */
  strokeWidth?: number
  isStretched?: boolean
  preserveViewBox?: boolean
}
const numbersIn = (box: string): number[] | undefined => {
  const numbers = box.trim().split(/\s+/).map(Number)
  return numbers.length === 4 && numbers.every(Number.isFinite) ? numbers : undefined
}

/** The `viewBox` that shows only the drawn part. Uploaded shapes keep their own one, and `undefined` is returned. */
export function viewBoxOf({ svgType, bbox }: SvgShape['info'], frame: Frame): string | undefined {
  const { width = 0, height = 0, strokeWidth = 0, isStretched, preserveViewBox } = frame
  const box = numbersIn(bbox)
  if (svgType === 'ugc' || preserveViewBox || !box) return undefined
  const [x, y, drawnWidth, drawnHeight] = box as [number, number, number, number]
  const across = (width - strokeWidth) / drawnWidth
  const down = (height - strokeWidth) / drawnHeight
  // Without a stroke, or if the stroke fills the whole frame, there is nothing to fit.
  if (!strokeWidth || !(across > 0 && down > 0)) return box.join(' ')
  const scale = Math.min(across, down)
  const [shownWidth, shownHeight] = [width / (isStretched ? across : scale), height / (isStretched ? down : scale)]
  return [x - (shownWidth - drawnWidth) / 2, y - (shownHeight - drawnHeight) / 2, shownWidth, shownHeight].join(' ')
}

/** Shows the part of a drawing that fits the frame. Without a `viewBox`, it wouldn't grow or shrink with that. */
export function withViewBox(markup: string, info: SvgShape['info'], frame: Frame): string {
  const ownBox = /\sviewBox=/i.test(markup) ? undefined : info.svgType === 'ugc' ? info.viewBox : info.bbox
  const viewBox = viewBoxOf(info, frame) ?? ownBox
  return viewBox ? withAttributes(markup, { viewBox }) : markup
}
